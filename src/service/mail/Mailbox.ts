export interface Mail {
  readonly to: string;
  readonly subject: string;
  readonly text: string;
  /** The code that the text names. */
  readonly code?: string;
  /** Where the file that the text speaks of can be fetched. */
  readonly fileUrl?: string;
}

/** Takes what the service would mail. */
export class Mailbox {
  private _mails: Mail[] = [];

  constructor(private readonly _onMail: (mail: Mail) => void) {}

  send(mail: Mail): void {
    this._mails.unshift(mail);
    this._mails.length = Math.min(this._mails.length, 1000);
    this._onMail(mail);
  }

  /** Newest first. */
  listSentTo(address: string): readonly Mail[] {
    return this._mails.filter(({ to }) => to.toLowerCase() === address.toLowerCase());
  }

  clear(): void {
    this._mails = [];
  }
}
