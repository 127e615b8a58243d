/*
 * Builds the service's stores and helpers around one database and keeps them together in one
 * object. The order of construction matters, because later collaborators receive earlier ones.
 * Where an early one needs a later one, it gets a callback that reads the field only when it is
 * called. `reset()` empties the same instance instead of building a new one, so references to it
 * stay valid.
 */
import { LoginCodes } from './accounts/LoginCodes';
import { PasswordAttempts } from './accounts/PasswordAttempts';
import { Sessions } from './accounts/Sessions';
import { BackgroundTasks } from './BackgroundTasks';
import { FormerMembers } from './boards/FormerMembers';
import { CalendarAccounts } from './calendars/accounts/CalendarAccounts';
import { MovedCards } from './cards/MovedCards';
import { FileStore } from './files/FileStore';
import type { HttpApp } from './http/createHttpApp';
import { ServiceRoutes } from './http/ServiceRoutes';
import { type Mail, Mailbox } from './mail/Mailbox';
import { PushService } from './push/PushService';
import { defaultSettings, type ServiceSettings } from './ServiceSettings';
import { RecordStore } from './storage/RecordStore';
import type { ServiceDatabase } from './storage/ServiceDatabase';
import { RefusedTexts } from './sync/RefusedTexts';
import { SyncExchange } from './sync/SyncExchange';
import { SyncReader } from './sync/SyncReader';
import { SyncSockets } from './sync/SyncSockets';
import { Timers } from './Timers';
import { SyncFaults } from './testing/SyncFaults';
import { TimeLog } from './time/TimeLog';
import { UpdateLog } from './updates/UpdateLog';

/** The shared state and collaborators that are passed to every module in `SERVICE_MODULES`. */
export class Service {
  /** Empty until the server is listening. */
  origin = '';
  readonly settings: ServiceSettings;
  readonly syncFaults = new SyncFaults();
  readonly timers = new Timers();
  readonly tasks = new BackgroundTasks();
  readonly mailbox: Mailbox;
  readonly records: RecordStore;
  readonly reader: SyncReader;
  readonly formerMembers: FormerMembers;
  readonly movedCards: MovedCards;
  readonly refusedTexts: RefusedTexts;
  readonly exchange: SyncExchange;
  readonly sessions: Sessions;
  readonly loginCodes: LoginCodes;
  readonly passwordAttempts: PasswordAttempts;
  readonly push: PushService;
  readonly updates: UpdateLog;
  readonly files: FileStore;
  readonly timeLog: TimeLog;
  readonly calendarAccounts: CalendarAccounts;
  readonly sockets: SyncSockets;
  readonly routes: ServiceRoutes;

  constructor(
    readonly database: ServiceDatabase,
    app: HttpApp,
    private readonly _settingOverrides: Partial<ServiceSettings>,
    onMail: (mail: Mail) => void,
  ) {
    // The merge is shallow and overrides win: `{ maxMembers: 3 }` keeps `maxSharedBoards` at 500,
    // but an override of `job` replaces that whole object.
    this.settings = { ...defaultSettings(), ..._settingOverrides };
    this.mailbox = new Mailbox(onMail);
    // `sockets` is assigned further down, so nothing may be announced before the constructor has
    // finished.
    this.records = new RecordStore(database, (announcement) => this.sockets.announce(announcement));
    this.reader = new SyncReader(database);
    // Push, login codes and password attempts share the clock of `records`, so they agree on the
    // time when a test moves it.
    this.push = new PushService(database, this.records.clock);
    this.formerMembers = new FormerMembers(database);
    this.movedCards = new MovedCards(database);
    this.updates = new UpdateLog(database, this.movedCards, (user, update) =>
      this.push.sendNotification(user, update),
    );
    this.refusedTexts = new RefusedTexts(database, this.updates, this.movedCards);
    // Gets the service while the fields below are still undefined, so the constructor of
    // `SyncExchange` must not read them.
    this.exchange = new SyncExchange(this.records, this.reader, this);
    this.sessions = new Sessions(database, (session) => this.sockets.endSession(session));
    this.loginCodes = new LoginCodes(database, this.records.clock);
    this.passwordAttempts = new PasswordAttempts(this.records.clock);
    this.files = new FileStore(database);
    this.timeLog = new TimeLog(database);
    this.calendarAccounts = new CalendarAccounts(database);
    this.sockets = new SyncSockets(this);
    this.routes = new ServiceRoutes(app, this.sessions, this.records, this.files);
  }

  /** Closes all sockets, deletes all data and restores the initial settings. */
  reset(): void {
    this.sockets.closeAll();
    this.push.closeAll();
    this.database.clear();
    this.mailbox.clear();
    this.syncFaults.set(null);
    // Assigns into the existing object, so that whoever holds a reference to `settings` sees the
    // restored values. `defaultSettings()` creates new arrays and objects each time, so changes
    // made to the old ones don't come back.
    Object.assign(this.settings, defaultSettings(), this._settingOverrides);
  }
}
