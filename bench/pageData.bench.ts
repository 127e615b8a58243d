import { Window } from 'happy-dom';
import type { Bench } from './Bench';

/** The benchmark is imported dynamically, because React needs a `document` when it is loaded. */
export default async function (bench: Bench): Promise<void> {
  const window = new Window();
  Object.assign(globalThis, { window, document: window.document, navigator: window.navigator });
  try {
    const { measureEdits } = await import('./measureEdits');
    await measureEdits(bench);
  } finally {
    await window.happyDOM.close();
    for (const name of ['window', 'document', 'navigator']) Reflect.deleteProperty(globalThis, name);
  }
}
