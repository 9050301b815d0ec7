const { getDefaultConfig } = require('expo/metro-config')
const config = getDefaultConfig(__dirname)
// zxing_reader.wasm is served from our own bundle
config.resolver.assetExts.push('wasm')
module.exports = config
