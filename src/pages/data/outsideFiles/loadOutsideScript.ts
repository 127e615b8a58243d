import { memoize } from 'es-toolkit';

interface OutsideScript {
  readonly src: string;
  /** The global variable that the script defines. */
  readonly globalName: string;
  readonly attributes?: Readonly<Record<string, string>>;
}

function insertScript({ src, attributes = {} }: OutsideScript): Promise<unknown> {
  const script = Object.assign(document.createElement('script'), { src, async: true });
  for (const [name, value] of Object.entries(attributes)) script.setAttribute(name, value);
  return new Promise((resolve, reject) => {
    script.onload = resolve;
    script.onerror = () => {
      // The window stays open for weeks, so one attempt made while offline must not be the last.
      script.remove();
      insertScriptOnce.cache.delete(src);
      reject(new Error(`Failed to load ${src}`));
    };
    document.head.append(script);
  });
}

const insertScriptOnce = memoize(insertScript, { getCacheKey: ({ src }) => src });

/** Loads a third party's script at first use, and returns the object that it defines. */
export async function loadOutsideScript<Api>(script: OutsideScript): Promise<Api> {
  await insertScriptOnce(script);
  return getOutsideGlobal(script.globalName);
}

export function getOutsideGlobal<Api>(name: string): Api {
  const api = Reflect.get(globalThis, name);
  if (!api) throw new ReferenceError(`${name} doesn't exist in the global scope`);
  return api;
}
