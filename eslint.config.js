/*
 * Exports ESLint's flat configuration: shared presets first, then this project's own rules, then
 * overrides for groups of files. Entries apply in order, and where two set the same rule for a
 * file, the later setting replaces the earlier one entirely. That's why the exception for tests
 * follows the import rules, and why `prettier`, which turns off rules about formatting, stands
 * last. The allowed direction of imports in src/ is computed from `layers`, so a new folder is
 * restricted only once it has a place in that list.
 */
import js from '@eslint/js'
import prettier from 'eslint-config-prettier/flat'
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript'
import importX from 'eslint-plugin-import-x'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** Folders in src/. Each may import only from those after it. */
const layers = ['pages', 'app', 'components', 'composables', 'project', 'common', 'platform']

/**
 * The first object has no key but `ignores`, which makes it apply to the whole run; with another
 * key it would limit only that object. The zones come from `layers`: `slice(1)` drops `pages`,
 * which may import from all the others, so index 0 is `app` and its forbidden sources are
 * `slice(0, 1)`, only `pages`. For `common`, at index 4, they are the five folders from `pages` to
 * `project`.
 */
export default ts.config(
  {
    ignores: [
      'dist',
      'node_modules',
      'public',
      'phone/android',
      'phone/ios',
      'phone/build',
      'src/components.d.ts',
      'test-results',
      'playwright-report',
      '.cache',
    ],
  },
  js.configs.recommended,
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    plugins: { 'import-x': importX },
    languageOptions: { parserOptions: { parser: ts.parser, extraFileExtensions: ['.vue'] } },
    settings: {
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'], 'vue-eslint-parser': ['.vue'] },
      'import-x/resolver-next': [createTypeScriptImportResolver()],
    },
    rules: {
      'import-x/no-cycle': 'error',
      'import-x/no-restricted-paths': [
        'error',
        {
          zones: [
            ...layers.slice(1).map((layer, index) => ({
              target: `./src/${layer}`,
              from: layers.slice(0, index + 1).map((higher) => `./src/${higher}`),
            })),
            { target: './src/platform', from: ['./src/pages.ts', './src/pageFiles.ts'] },
            { target: './src', from: ['./server', './src/testing'] },
            { target: './server', from: './src', except: ['./project/records'] },
          ],
        },
      ],
      // Use <ph-rich-text>, which sanitizes the HTML.
      'vue/no-v-html': 'error',
      'no-undef': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/component-definition-name-casing': 'off',
      'vue/require-default-prop': 'off',
      'vue/prop-name-casing': 'off',
      'vue/attribute-hyphenation': 'off',
      'vue/v-on-event-hyphenation': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'VariableDeclarator > ObjectPattern > Property[key.name=/^is(Open|Top|Masked)$/]',
          message: 'A copy never changes. Read it from the page each time: `page.isOpen`.',
        },
        {
          selector: 'Literal[regex.pattern=/\\(\\?<[=!]/]',
          message: 'Web views before iOS 16.4 know no lookbehind, and refuse the whole file.',
        },
      ],
    },
  },
  {
    files: ['src/{pages,components}/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          name: '@/platform',
          importNames: ['goBack'],
          message: '`goBack` closes whichever page is on top. Use `close` of `usePage()`.',
        },
      ],
    },
  },
  // Tests may start the stand-in server.
  {
    files: ['**/*.test.ts', 'src/testing/**', '**/testPage.ts'],
    rules: { 'import-x/no-restricted-paths': 'off' },
  },
  prettier,
)
