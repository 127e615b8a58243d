import { captureException } from '../../../../model/utils/captureException';

/** Tells the language of texts on a thread of its own: loading its tables would freeze the field that is typed in. */
export class LanguageGuesser {
  private _worker: Worker | null = null;
  /** The answers come in the order of the questions. */
  private readonly _waiting: ((language: string) => void)[] = [];

  /** A language code, or "" when it can't be told. */
  guess(text: string): Promise<string> {
    this._worker ??= this._start();
    this._worker.postMessage(text);
    return new Promise((resolve) => this._waiting.push(resolve));
  }

  private _start(): Worker {
    const worker = new Worker(new URL('./guessLanguage.worker.ts', import.meta.url), { type: 'module' });
    worker.addEventListener('message', ({ data }) => this._waiting.shift()?.(data));
    worker.addEventListener('error', ({ message }) => {
      captureException(new Error(`LanguageGuesser: ${message ?? 'the worker did not load'}`));
      worker.terminate();
      this._worker = null;
      for (const resolve of this._waiting.splice(0)) resolve('');
    });
    return worker;
  }
}
