/*
 * Lets a parent process call a `DesktopDriver` that lives in its child process. The proxy turns
 * each method call into a message with a new id, the child runs the method, and its answer carries
 * the same id back to settle the promise. Calls may overlap, because each one waits for its own
 * id.
 */
import type { ChildProcess } from 'node:child_process';
import type { DesktopDriver } from './DesktopDriver';

/** Sent over Node's parent-child IPC channel, which also carries unrelated messages. */
interface RemoteCall {
  desktopCall: { id: number; name: keyof DesktopDriver; parameters: unknown[] };
}

interface RemoteResponse {
  desktopResponse: { id: number; error?: string; value?: unknown };
}

/**
 * `Awaited` keeps a method that is already asynchronous from getting a nested promise.
 */
type Remote<Type> = {
  [Name in keyof Type]: Type[Name] extends (...parameters: infer Parameters) => infer Result
    ? (...parameters: Parameters) => Promise<Awaited<Result>>
    : never;
};

/** An asynchronous proxy for the `DesktopDriver` of an application that runs as a child process. */
export type RemoteDesktopDriver = Remote<DesktopDriver>;

export function createRemoteDesktopDriver(application: ChildProcess): RemoteDesktopDriver {
  let lastId = 0;
  const call = (name: string, parameters: unknown[]): Promise<unknown> =>
    new Promise((resolve, reject) => {
      const id = ++lastId;
      // Removes both listeners before settling; otherwise every call would leave two behind on the
      // process.
      const finish = (settle: () => void) => {
        application.off('message', receive);
        application.off('exit', fail);
        settle();
      };
      const fail = () => finish(() => reject(new Error('The application has exited')));
      // Other messages have no `desktopResponse`, and answers to other calls have a different id.
      // Both are ignored.
      const receive = ({ desktopResponse: response }: Partial<RemoteResponse>) => {
        if (response?.id !== id) return;
        const { error, value } = response;
        // A method without a result sends no value, so success is recognised by the missing error.
        finish(() => (error === undefined ? resolve(value) : reject(new Error(error))));
      };
      application.on('message', receive);
      application.on('exit', fail);
      application.send({
        desktopCall: { id, name: name as keyof DesktopDriver, parameters },
      } satisfies RemoteCall);
    });
  return new Proxy({} as RemoteDesktopDriver, {
    // With a function as `then`, awaiting the proxy would treat it as a promise and send a call
    // named "then".
    get: (_target, name: string) =>
      name === 'then' ? undefined : (...parameters: unknown[]) => call(name, parameters),
  });
}

/** Exposes the driver to the parent process over Node's IPC channel, which no other process can access. */
export function serveRemoteDesktopDriver(driver: DesktopDriver): void {
  // Node defines `process.send` only in a process that was started with an IPC channel.
  if (!process.send) return;
  process.on('message', async ({ desktopCall: call }: Partial<RemoteCall>) => {
    if (!call) return;
    const { id, name, parameters } = call;
    let desktopResponse: RemoteResponse['desktopResponse'];
    try {
      const method = driver[name] as (...parameters: unknown[]) => unknown;
      // `apply` is needed because the methods use `this`. Awaiting inside the `try` also turns
      // rejections into error responses.
      desktopResponse = { id, value: await method.apply(driver, parameters) };
    } catch (error) {
      desktopResponse = { id, error: error instanceof Error ? error.message : String(error) };
    }
    process.send?.({ desktopResponse } satisfies RemoteResponse);
  });
}
