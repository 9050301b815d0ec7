const { getDefaultConfig } = require('expo/metro-config')
const config = getDefaultConfig(__dirname)
// zxing_reader.wasm is served from our own bundle
config.resolver.assetExts.push('wasm')
const { getTransformOptions } = config.transformer
// Browsers run a module when it is first used, not every one before the first picture
config.transformer.getTransformOptions = async (entries, options, ...rest) => {
  const { transform } = await getTransformOptions(entries, options, ...rest)
  return { transform: { ...transform, inlineRequires: options.platform === 'web' } }
}
module.exports = config
