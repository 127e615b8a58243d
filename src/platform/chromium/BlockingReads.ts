import type { EncodedData } from '../../base/EncodedData';

type OnResponse = (response: EncodedData) => void;

/**
 * Matches the responses to blocking reads with the HTTP requests that fetch them. Either can arrive first.
 * They are matched by ID because a read from a document that is being unloaded can arrive in between.
 */
export class BlockingReads {
  private readonly _responses = new Map<string, EncodedData>();
  private readonly _requests = new Map<string, OnResponse>();

  /** Whether each response has met its request. */
  get isEmpty(): boolean {
    return this._responses.size === 0 && this._requests.size === 0;
  }

  /** Called when a new document has replaced the one that would have fetched them. */
  forgetResponses(): void {
    this._responses.clear();
  }

  respond(id: string, response: EncodedData): void {
    const onResponse = this._requests.get(id);
    this._requests.delete(id);
    if (onResponse) onResponse(response);
    else this._responses.set(id, response);
  }

  fetch(id: string, onResponse: OnResponse): void {
    const response = this._responses.get(id);
    this._responses.delete(id);
    if (response === undefined) this._requests.set(id, onResponse);
    else onResponse(response);
  }
}
