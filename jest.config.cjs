const preset = require('jest-expo/jest-preset')
const js = '\\.[jt]sx?$'
const [babel, options] = preset.transform[js]
// the same clock as in `npm test`, for whoever runs Jest alone
process.env.TZ ??= 'Asia/Shanghai'
module.exports = {
  ...preset,
  roots: ['<rootDir>/test'],
  setupFiles: [...preset.setupFiles, '<rootDir>/test/setup.ts'],
  setupFilesAfterEnv: [...(preset.setupFilesAfterEnv ?? []), '<rootDir>/test/timers.ts'],
  // A first run prepares whole libraries while the tests that load them are already running
  testTimeout: 60_000,
  // import() of lazily loaded screens
  transform: {
    ...preset.transform,
    [js]: [babel, { ...options, plugins: ['@babel/plugin-transform-dynamic-import'] }],
  },
  // transform all of node_modules but the babel parts: many packages ship only ES modules
  transformIgnorePatterns: preset.transformIgnorePatterns.slice(1),
}
