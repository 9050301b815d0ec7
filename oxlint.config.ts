import { defineConfig } from 'oxlint'

/** Imports run one way: what stands here imports only from what stands before it. */
const layers = ['records', 'platform', 'services', 'models', 'components', 'screens', 'app']

const native = {
  regex: '^(expo|expo-.*|@react-native-async-storage/.*)$',
  message: 'Only src/platform talks to the phone: put a small file there.',
}

const bareField = {
  regex: '^react-native$',
  importNames: ['TextInput'],
  message: 'Use components/Input: in a layer the bare field breaks the typing of Chinese on phones.',
}

const layerRules = layers.map((layer, index) => {
  const later = layers.slice(index + 1)
  const patterns = later.length
    ? [
        {
          regex: `^(\\.\\./)+(${later.join('|')})(/|$)`,
          message: `src/${layer} must not know of src/${later.join(', ')}.`,
        },
      ]
    : []
  if (layer === 'platform') return { layer, patterns }
  return { layer, patterns: [...patterns, native, ...(['screens', 'app'].includes(layer) ? [bareField] : [])] }
})

const restrict = (files: string, patterns: object[]) => ({
  files: [files],
  rules: { 'no-restricted-imports': ['error', { patterns }] as ['error', object] },
})

/** An area of src/screens `depth` folders deep reaches another one by this many steps up. */
const otherArea = (depth: number) => ({
  regex: `^${'\\.\\./'.repeat(depth)}[^.]`,
  message: 'Areas do not import each other: they meet through routes, models and refresh events.',
})
const screens = layerRules.find(({ layer }) => layer === 'screens')!.patterns

/** What these find here is meant so. */
const meant = Object.fromEntries(
  [
    'no-base-to-string',
    'no-meaningless-void-operator',
    'no-misused-spread',
    'no-redundant-type-constituents',
    'no-useless-default-assignment',
    'require-array-sort-compare',
    'restrict-template-expressions',
    'unbound-method',
  ].map(rule => [`typescript/${rule}`, 'off' as const]),
)

export default defineConfig({
  plugins: ['typescript', 'react', 'unicorn', 'oxc', 'import'],
  rules: {
    // forgotten awaits; the store and Node's tests tell of failures themselves
    'typescript/no-floating-promises': [
      'error',
      {
        allowForKnownSafeCalls: [
          { from: 'file', name: 'dispatch' },
          { from: 'package', package: 'node:test', name: 'test' },
        ],
      },
    ],
    'typescript/no-misused-promises': ['error', { checksVoidReturn: false }],
    ...meant,
    'react/rules-of-hooks': 'error',
    'react/exhaustive-deps': 'error',
    'typescript/no-explicit-any': 'error',
    'no-console': 'off',
    'no-unused-vars': ['warn', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    // loading when a screen opens is no fault
    'react/set-state-in-effect': 'off',
  },
  overrides: [
    ...layerRules.map(({ layer, patterns }) => restrict(`src/${layer}/**`, patterns)),
    restrict('src/screens/*/*', [...screens, otherArea(1)]),
    restrict('src/screens/*/*/*', [...screens, otherArea(2)]),
  ],
  ignorePatterns: ['dist*', 'node_modules'],
})
