type Respond = (text: string) => void;

/**
 * Brings the answers to blocking reads together with the requests that fetch them. Either may come first, and
 * between the two may come the last question of a document that is being replaced.
 */
export class ReadAnswers {
  private readonly _answers = new Map<string, string>();
  private readonly _requests = new Map<string, Respond>();

  answer(id: string, text: string): void {
    const respond = this._requests.get(id);
    this._requests.delete(id);
    if (respond) respond(text);
    else this._answers.set(id, text);
  }

  fetch(id: string, respond: Respond): void {
    const text = this._answers.get(id);
    this._answers.delete(id);
    if (text === undefined) this._requests.set(id, respond);
    else respond(text);
  }
}
