/** How far the write of a change has come. If this is kept, the write can be repeated without a second effect. */
export class WriteProgress {
  /** Settles once what a failed write has left behind is removed. */
  undoing: Promise<void> | undefined;
  private _isResumed: boolean;
  private _hasBegun = false;

  constructor(
    /** A UUID for what the write creates. */
    readonly id: string = crypto.randomUUID(),
    private _replaced?: string,
    private readonly _onChange: (replaced: string | undefined) => void = () => {},
  ) {
    this._isResumed = _replaced !== undefined;
  }

  /** Whether the last request was sent by an earlier page, so that it may never have arrived. */
  get isResumed(): boolean {
    return this._isResumed;
  }

  /** Whether a request that changes an existing event may have been sent. */
  get hasBegun(): boolean {
    return this._hasBegun;
  }

  begin(): void {
    this._hasBegun = true;
  }

  /** Identifies the provider's copy that a request may have replaced. Undefined before the first request. */
  get replaced(): string | undefined {
    return this._replaced;
  }

  set replaced(value: string | undefined) {
    this._replaced = value;
    this._isResumed = false;
    if (value !== undefined) this.begin();
    this._onChange(value);
  }
}
