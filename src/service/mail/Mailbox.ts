export interface Mail {
  readonly to: string;
  readonly subject: string;
  readonly text: string;
  /** The verification code in the text, if there is one. */
  readonly code?: string;
  /** The download URL in the text, if there is one. */
  readonly fileUrl?: string;
}

/** Collects the most recent outgoing e-mails in memory instead of sending them. */
export class Mailbox {
  private _mails: Mail[] = [];

  constructor(private readonly _onMail: (mail: Mail) => void) {}

  send(mail: Mail): void {
    this._mails.unshift(mail);
    this._mails.length = Math.min(this._mails.length, 1000);
    this._onMail(mail);
  }

  /** Returns the newest e-mail first. */
  listSentTo(address: string): readonly Mail[] {
    return this._mails.filter(({ to }) => to.toLowerCase() === address.toLowerCase());
  }

  clear(): void {
    this._mails = [];
  }
}
