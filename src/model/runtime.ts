interface NodeProcess {
  readonly platform: string;
  readonly env: Readonly<Record<string, string | undefined>>;
  on(event: 'uncaughtExceptionMonitor', listener: (error: unknown) => void): unknown;
}

interface PageWindow {
  addEventListener(event: 'error', listener: (event: { error: unknown; message: string }) => void): void;
  addEventListener(event: 'unhandledrejection', listener: (event: { reason: unknown }) => void): void;
}

interface Runtime {
  readonly process?: NodeProcess;
  readonly window?: PageWindow;
  readonly document?: { querySelector(selector: `meta${string}`): { content: string } | null };
  readonly VelmoDesktopBridge?: { readonly platform: string };
}

/**
 * The globals that exist only in the main process or only in a page. The model runs in both, so it is compiled
 * once without DOM types and once without Node's.
 */
export const runtime = globalThis as unknown as Runtime;
