import { ErrorCode } from '../../http/ErrorCode';
import { forbidden, notFound, ServiceError } from '../../http/ServiceError';
import { keyOf } from '../../kinds/RecordKind';
import { DocumentStore } from '../../storage/DocumentStore';
import type { ServiceDatabase } from '../../storage/ServiceDatabase';
import { SecretBox } from './SecretBox';

export interface CalendarConfig {
  /** The IDs of the calendars that the user has hidden. */
  readonly disabledCalendars?: readonly string[] | undefined;
  readonly showBirthdays?: boolean | undefined;
}

/** An account at a calendar provider that a user has connected. */
export interface CalendarAccount {
  readonly id: string;
  readonly provider: 'google' | 'microsoft' | 'apple';
  readonly name: string;
  readonly config?: CalendarConfig | undefined;
  /** The account's address at the provider, in lower case. A user can connect it only once. */
  readonly address: string;
  /** Only for Apple: the Apple ID as the user has typed it. */
  readonly username?: string;
  /** Only for Apple: what the CalDAV server says about the user. */
  readonly caldav?: { readonly home: string; readonly addresses: readonly string[] };
  /** The encrypted `AccountSecrets`. */
  readonly secrets: string;
}

export interface AccountSecrets {
  readonly accessToken?: string;
  readonly refreshToken?: string;
  readonly password?: string;
}

/** The calendar accounts of all users. */
export class CalendarAccounts {
  private readonly _accounts: DocumentStore<CalendarAccount>;
  private readonly _secrets: SecretBox;

  constructor(database: ServiceDatabase) {
    this._accounts = new DocumentStore(database, 'calendarAccount');
    this._secrets = new SecretBox(database.folder);
  }

  list(user: string): CalendarAccount[] {
    return this._accounts.list(keyOf('user', user));
  }

  /** Returns null if the ID is unused, and throws if it belongs to another user. */
  find(user: string, id: string): CalendarAccount | null {
    const found = this._accounts.find(id);
    if (found && found.owner !== keyOf('user', user)) throw forbidden();
    return found?.data ?? null;
  }

  get(user: string, id: string): CalendarAccount {
    const account = this.find(user, id);
    if (!account) throw notFound('calendar account');
    return account;
  }

  /** Throws if the user has already connected this account. */
  add(user: string, account: Omit<CalendarAccount, 'secrets'>, secrets: AccountSecrets): CalendarAccount {
    this.assertNew(user, account);
    const added = { ...account, secrets: this._secrets.encrypt(secrets) };
    this.save(user, added);
    return added;
  }

  assertNew(user: string, { provider, address }: Pick<CalendarAccount, 'provider' | 'address'>): void {
    if (this.list(user).some((account) => account.provider === provider && account.address === address)) {
      const message = 'This calendar account is already connected';
      throw new ServiceError(409, message, ErrorCode.CALENDAR_ALREADY_CONNECTED);
    }
  }

  save(user: string, account: CalendarAccount): void {
    this._accounts.save(keyOf('user', user), account.id, account);
  }

  setSecrets(user: string, account: CalendarAccount, secrets: AccountSecrets): void {
    this.save(user, { ...account, secrets: this._secrets.encrypt(secrets) });
  }

  /** Returns an empty object if the encryption key has been lost. The user must then connect the account again. */
  getSecrets(account: CalendarAccount): AccountSecrets {
    return this._secrets.decrypt<AccountSecrets>(account.secrets) ?? {};
  }

  remove(id: string): void {
    this._accounts.delete(id);
  }
}
