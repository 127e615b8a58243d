import type { BackgroundTasks } from '../BackgroundTasks';

/** How long the user has to finish, in seconds. */
const LIFETIME = 600;

interface SignIn {
  readonly user: string;
  readonly endsAt: number;
  /** 0 means success and 1 means failure. Undefined until the third party has responded. */
  status?: 0 | 1;
}

/**
 * Sign-ins to third-party services, which users finish in their browser. The browser has no session, so the
 * sign-in's secret ID tells whose account is being connected.
 */
export class ThirdPartySignIns {
  private readonly _pending = new Map<string, SignIn>();

  constructor(private readonly _tasks: BackgroundTasks) {}

  /** Returns the sign-in's ID, with which the client also polls the result. */
  start(user: string): string {
    const now = Date.now();
    for (const [id, { endsAt }] of this._pending) if (endsAt < now) this._pending.delete(id);
    const signIn: SignIn = { user, endsAt: now + LIFETIME * 1000 };
    const id = this._tasks.start(user, LIFETIME, () =>
      signIn.status === undefined ? undefined : { status: signIn.status },
    );
    this._pending.set(id, signIn);
    return id;
  }

  /** Returns the user who started the sign-in, or null if the ID is unknown, expired or already used. */
  finish(id: string, isSuccess: boolean): string | null {
    const signIn = this._pending.get(id);
    this._pending.delete(id);
    if (!signIn || signIn.endsAt < Date.now()) return null;
    signIn.status = isSuccess ? 0 : 1;
    return signIn.user;
  }
}
