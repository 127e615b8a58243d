type OnResponse = (text: string) => void;

/**
 * Matches the responses to blocking reads with the HTTP requests that fetch them. Either can arrive first.
 * They are matched by ID because a read from a document that is being unloaded can arrive in between.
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
