type OnResponse = (text: string) => void;

/**
 * Brings the answers to blocking reads together with the requests that fetch them. Either may come first, and
 * between the two may come the last question of a document that is being replaced.
 */
export class BlockingReads {
  private readonly _responses = new Map<string, string>();
  private readonly _requests = new Map<string, OnResponse>();

  respond(id: string, text: string): void {
    const onResponse = this._requests.get(id);
    this._requests.delete(id);
    if (onResponse) onResponse(text);
    else this._responses.set(id, text);
  }

  fetch(id: string, onResponse: OnResponse): void {
    const text = this._responses.get(id);
    this._responses.delete(id);
    if (text === undefined) this._requests.set(id, onResponse);
    else onResponse(text);
  }
}
