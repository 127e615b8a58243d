import { captureException } from '../../../../model/utils/captureException';

/** Detects the language of texts in a worker, because loading the language tables would block typing. */
export class LanguageGuesser {
  private _worker: Worker | null = null;
  /** The resolvers of pending requests. The worker responds in the order of the requests. */
  private readonly _pending: ((language: string) => void)[] = [];

  /** Resolves with the result of `guessLanguage`, or with "" if the worker fails. */
  guess(text: string, ownLocale: string): Promise<string> {
    this._worker ??= this._start();
    this._worker.postMessage({ text, ownLocale });
    return new Promise((resolve) => this._pending.push(resolve));
  }

  private _start(): Worker {
    const worker = new Worker(new URL('./guessLanguage.worker.ts', import.meta.url), { type: 'module' });
    worker.addEventListener('message', ({ data }) => this._pending.shift()?.(data));
    worker.addEventListener('error', ({ message }) => {
      captureException(new Error(`LanguageGuesser: ${message ?? 'the worker did not load'}`));
      worker.terminate();
      this._worker = null;
      for (const resolve of this._pending.splice(0)) resolve('');
    });
    return worker;
  }
}
