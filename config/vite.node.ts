import { join } from 'node:path';
import { defineConfig } from 'vite';
import { momentAlias } from './momentAlias.ts';

/** Builds the main process and the local service. Packages with native code can't be bundled. */
export default defineConfig({
  resolve: { alias: momentAlias },
  ssr: {
    noExternal: true,
    external: ['libsql', '@napi-rs/keyring', 'x11', '@homebridge/dbus-native', 'koffi'],
  },
  build: {
    ssr: true,
    outDir: 'dist/node',
    emptyOutDir: true,
    target: 'node20',
    rollupOptions: {
      input: {
        main: join(import.meta.dirname, '../src/main/index.ts'),
        service: join(import.meta.dirname, '../src/service/index.ts'),
        messageLoop: join(import.meta.dirname, '../src/platform/native/windows/messageLoop.ts'),
        correctTitles: join(import.meta.dirname, '../src/platform/native/linux/x11/correctTitles.ts'),
      },
    },
  },
});
