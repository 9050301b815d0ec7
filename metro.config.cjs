const path = require('path')
const { getDefaultConfig } = require('expo/metro-config')
const config = getDefaultConfig(__dirname)
// zxing_reader.wasm is served from our own bundle
config.resolver.assetExts.push('wasm')
// echarts takes tslib's «import» entry, whose default import is undefined under Metro
const tslib = path.join(path.dirname(require.resolve('tslib')), 'tslib.es6.js')
config.resolver.resolveRequest = (context, name, platform) =>
  name === 'tslib' ? { type: 'sourceFile', filePath: tslib } : context.resolveRequest(context, name, platform)
module.exports = config
