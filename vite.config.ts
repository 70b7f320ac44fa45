import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import { readFileSync } from 'node:fs'
import { fileURLToPath, URL } from 'node:url'
import { parseEnv } from 'node:util'
import Components from 'unplugin-vue-components/vite'
import type { Plugin, PluginOption } from 'vite'
import { defineConfig } from 'vitest/config'
import { noCircles, sharedFile } from './scripts/files.ts'
import { localBackend } from './scripts/localBackend.ts'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** `24rpx` in a style sheet: 750 rpx are the phone's width, and 1rem is 100 of them (see theme.css). */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (!declaration.value.includes('rpx')) return
    declaration.value = declaration.value.replace(/(-?\d*\.?\d+)rpx\b/g, (_, length) => `${+length / 100}rem`)
  },
}

/** The built app runs no script but its own; what reads codes from photos is WebAssembly. */
const contentPolicy: Plugin = {
  name: 'content-policy',
  apply: 'build',
  transformIndexHtml: () => [
    {
      tag: 'meta',
      injectTo: 'head-prepend',
      attrs: {
        'http-equiv': 'Content-Security-Policy',
        content: [
          "default-src 'self'",
          "script-src 'self' 'wasm-unsafe-eval'",
          "object-src 'none'",
          "base-uri 'none'",
          "style-src 'self' 'unsafe-inline'",
          'img-src * data: blob:',
          'media-src * data: blob:',
          'font-src * data:',
          'connect-src * data: blob:',
          'frame-src http: https:',
          "worker-src 'self' blob:",
        ].join('; '),
      },
    },
  ],
}

const LICENSES = 'licenses.md'

/** While developing, Vant's styles come whole: one file instead of a reload for each new component. */
const wholeVantStyle: Plugin = {
  name: 'whole-vant-style',
  apply: 'serve',
  transform: (code, id) => (id.endsWith('/src/main.ts') ? `import 'vant/lib/index.css'\n${code}` : undefined),
}

/** Where the `van-…` tags of templates lead: to Vant's components, with their styles; its icons are drawn by our own. */
const vantParts = (importStyle: boolean) => [
  (name: string) => {
    if (name !== 'VanIcon') return undefined
    return {
      name: 'default',
      from: '@/runtime/parts/Icon',
      sideEffects: importStyle ? 'vant/es/icon/style/index' : undefined,
    }
  },
  VantResolver({ importStyle }),
]

/** Vant's icons come as a font inside its style sheet, which the first paint waits for: the font gets a file of its own. */
const iconFont: Plugin = {
  name: 'icon-font',
  apply: 'build',
  enforce: 'pre',
  transform(code, id) {
    if (!id.includes('vant/es/icon/index.css')) return
    return code.replace(/src:url\(data:font\/woff2[^,]*,([^)]+)\) format\("woff2"\)[^;}]*/, (_, font: string) => {
      const file = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(font, 'base64') })
      return `src:url(__VITE_ASSET__${file}__) format("woff2")`
    })
  },
  transformIndexHtml: (_, { bundle = {} }) =>
    Object.keys(bundle)
      .filter(file => file.endsWith('.woff2'))
      .map(href => ({
        tag: 'link',
        injectTo: 'head',
        attrs: { rel: 'preload', as: 'font', type: 'font/woff2', href: `./${href}`, crossorigin: '' },
      })),
}

/** What is built in without its license: as a binary, or by a package that has forgotten it. */
const moreLicenses: Plugin = {
  name: 'more-licenses',
  apply: 'build',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const list = bundle[LICENSES]
      if (list?.type !== 'asset') this.error(`${LICENSES} is missing`)
      list.source = `${String(list.source)}\n${readFileSync('scripts/licenses.md', 'utf8')}`
    },
  },
}

export default defineConfig(({ command, mode }) => ({
  base: './',
  resolve: {
    alias: {
      '@': here('src'),
      $ajax: here('src/components/common/reqmint-http/apiList'),
      '#backend': here('backend'),
      '#tests': here('tests'),
    },
  },
  plugins: [
    vue(),
    Components({
      dts: false,
      dirs: [],
      resolvers: vantParts(command === 'build' && mode !== 'test'),
    }),
    contentPolicy,
    iconFont,
    moreLicenses,
    noCircles,
    mode !== 'test' && wholeVantStyle,
    mode !== 'test' && localBackend(),
  ] as PluginOption[],
  css: { postcss: { plugins: [rpx] } },
  // Every page is looked through at the start: a library found only later would reload the app under the user.
  optimizeDeps: { entries: ['index.html', 'src/**/*.{ts,vue}', '!src/**/*.test.ts'], include: ['vant/es'] },
  build: {
    // what people's phones run; `src/floor.ts` adds what those engines lack
    target: ['chrome88', 'safari15'],
    license: { fileName: LICENSES },
    chunkSizeWarningLimit: 700,
    rolldownOptions: {
      checks: { ineffectiveDynamicImport: false, bundlerTimings: false },
      output: {
        // A shared file would be named after every page that uses it.
        chunkFileNames: ({ name }) => `assets/${name.split('~')[0]}-[hash].js`,
        assetFileNames: ({ names }) => `assets/${names[0]?.split(/[~.]/)[0]}-[hash][extname]`,
        codeSplitting: {
          groups: [
            // All that the first screen needs, in one file. The start itself stays out: pages import this file while
            // the start waits for them.
            { name: 'app', tags: ['$initial'], test: id => !/\/(index\.html|src\/main\.ts)$/.test(id), priority: 1 },
            // What few pages share gets a file for each set of them.
            { name: sharedFile, debugName: 'shared', minShareCount: 8, includeDependenciesRecursively: false },
          ],
        },
      },
    },
  },
  server: { port: 5173 },
  preview: { port: 4173 },
  test: {
    environment: 'happy-dom',
    isolate: false,
    pool: 'threads', // they start sooner than processes
    setupFiles: ['tests/day.ts', 'tests/setup.ts'],
    include: ['src/**/*.test.ts', 'backend/**/*.test.ts', 'tests/unit/**/*.test.ts'],
    css: false,
    testTimeout: 30_000, // a busy computer is no failure
    // An operator's own .env.local must not change what is tested.
    env: parseEnv(readFileSync('.env', 'utf8')) as Record<string, string>,
  },
}))
