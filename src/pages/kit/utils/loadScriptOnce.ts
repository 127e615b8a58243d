interface LoadScriptOptions {
  /**
   * The name of the global function that the script calls when it is ready. The promise resolves with that
   * call's argument.
   */
  callback?: string | undefined;
}

function insertScript(src: string, callback: string | undefined): Promise<unknown> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.src = src;
    script.async = true;
    script.onerror = (event) => {
      script.remove();
      if (callback !== undefined) Reflect.deleteProperty(globalThis, callback);
      reject(event);
    };
    if (callback === undefined) {
      script.onload = () => resolve(undefined);
    } else if (callback in globalThis) {
      throw new Error(`loadScriptOnce: ${callback} already defined`);
    } else {
      Object.assign(globalThis, { [callback]: resolve });
    }
    document.head.append(script);
  });
}

/**
 * Returns a function that inserts the script on the first call and returns the same promise on every call. After
 * a failure the next call tries again, because the window can stay open for weeks.
 */
export function loadScriptOnce(src: string, { callback }: LoadScriptOptions = {}): () => Promise<unknown> {
  let loading: Promise<unknown> | undefined;
  return () => {
    loading ??= insertScript(src, callback).catch((error) => {
      loading = undefined;
      throw error;
    });
    return loading;
  };
}
