/**
 * Sets the lint rules, above all which folder may import from which. Folders under `src` are
 * sorted into layers, and two lists of forbidden zones are computed from them: one against imports
 * from higher layers, one against reaching into a neighbouring feature. Both feed a single import
 * rule, and the entries after it adjust rules for certain files.
 */
const { readdirSync } = require('node:fs');
const { join } = require('node:path');

const { defineConfig, globalIgnores } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

// The layers of src/, lowest first. A file imports from its own layer and from those below it.
const foundations = [
  ['store'],
  ['platform'],
  ['environment'],
  ['i18n'],
  ['session', 'services', 'loading'],
  ['ui'],
  ['tokens'],
];
/**
 * Read from the disk: a folder that is neither a foundation nor `app` counts as a feature, so a
 * new one is covered without an edit here. A new foundation must be listed above, or it would be
 * treated as a feature.
 */
const features = readdirSync(join(__dirname, 'src'), { withFileTypes: true })
  .filter((entry) => entry.isDirectory() && ![...foundations.flat(), 'app'].includes(entry.name))
  .map(({ name }) => name);
/**
 * The position is the rank. Features share one layer, so the rule for layers says nothing about
 * imports between them.
 */
const layers = [...foundations, features, ['app']];

/**
 * One zone for each folder, forbidding the layers above its own. `session`, for example, may not
 * import from `ui`, `tokens`, the features or `app`, but may use `services`, which shares its
 * layer. For `app` the list comes out empty, and that zone is filtered out below.
 */
const upwards = layers.flatMap((folders, level) =>
  folders.map((folder) => ({
    target: `./src/${folder}`,
    from: layers
      .slice(level + 1)
      .flat()
      .map((higher) => `./src/${higher}`),
    message: 'Imports run downwards; hand the function over instead (see ARCHITECTURE.md).',
  })),
);
/**
 * One zone for each ordered pair of features, so three features would give six. `except` is
 * relative to `from` and leaves the other feature's `public` open.
 */
const besides = features.flatMap((feature) =>
  features
    .filter((other) => other !== feature)
    .map((other) => ({
      target: `./src/${feature}`,
      from: `./src/${other}`,
      except: ['./public'],
      message: `Use what src/${other}/public offers.`,
    })),
);

// Order counts: where several entries match a file, a later one overrides the same rule of an
// earlier one, so the shared preset comes first and the exceptions for certain files come last.
module.exports = defineConfig([
  globalIgnores(['**/dist/**', '**/dist-*/**', 'android/**', '.expo/**']),
  expo,
  {
    settings: { 'import/resolver': { typescript: { project: './tsconfig.json' } } },
    rules: {
      'import/no-named-as-default-member': 'off', // a default export may carry what is exported too
      'import/no-cycle': ['error', { ignoreExternal: true }],
      'import/no-restricted-paths': [
        'error',
        {
          zones: [
            ...upwards.filter((zone) => zone.from.length > 0),
            ...besides,
            {
              target: './packages',
              from: ['./src', './sandbox'],
              message: 'The shared domain package stands on its own.',
            },
            {
              target: './src',
              from: ['./sandbox', './e2e', './bench', './scripts'],
              message: 'The app knows nothing of its sandbox and tools.',
            },
            {
              target: './src/**/!(*.test|*.testing).ts?(x)',
              from: './src/**/*.testing.ts',
              message: 'Only tests use the tools for tests.',
            },
          ],
        },
      ],
      'react-hooks/exhaustive-deps': [
        'warn',
        { additionalHooks: '^(useLoaded|usePages|usePolling)$' },
      ],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-restricted-properties': [
        'error',
        ...['test', 'describe'].map((object) => ({
          object,
          property: 'only',
          message: 'It would silence all other tests.',
        })),
      ],
    },
  },
  {
    files: ['**/*.ts', '**/*.tsx'],
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/no-redeclare': 'off', // a value and its type may share a name
    },
  },
  {
    files: ['src/**/*.tsx'],
    ignores: ['src/ui/Image.tsx', 'src/ui/Spinner.tsx', 'src/platform/**'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          name: 'expo-image',
          importNames: ['Image'],
          message: 'The one of src/ui/Image.tsx says what screen readers need.',
        },
        {
          name: 'react-native',
          importNames: ['ActivityIndicator'],
          message: 'The one of src/ui/Spinner.tsx says what screen readers need.',
        },
      ],
    },
  },
  {
    files: ['sandbox/**/*.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: ['@/*', '**/src/**'],
              allowTypeImports: true,
              message: 'The sandbox shares types with the app, no code.',
            },
          ],
        },
      ],
    },
  },
  {
    // A fixture's `use` is no hook, and one without dependencies still has to name its first argument.
    files: ['e2e/**/*.ts'],
    rules: { 'react-hooks/rules-of-hooks': 'off', 'no-empty-pattern': 'off' },
  },
  { files: ['scripts/jest/*.js'], languageOptions: { globals: { jest: 'readonly' } } },
  {
    files: ['**/*.mjs', '*.config.js'],
    languageOptions: { globals: { process: 'readonly', __dirname: 'readonly' } },
  },
]);
