import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { ErrorCode } from '../http/ErrorCode';
import { ServiceError } from '../http/ServiceError';
import { text } from '../kinds/texts';
import { addGoogleSignInRoutes, GOOGLE_USER } from '../outside/googleSignInRoutes';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { claimInvites } from './claimInvites';
import { createAccount, type NewAccount } from './createAccount';
import { deleteAccount } from './deleteAccount';
import { assignExperiments } from './experiments';
import { findUser } from './findUser';
import { hashPassword, verifyPassword } from './passwords';

const ExperimentNames = z.array(z.string());
const ExperimentNamesAsJson = z
  .string()
  .transform((text, context): unknown => {
    try {
      return JSON.parse(text);
    } catch {
      context.addIssue('Expected JSON');
      return z.NEVER;
    }
  })
  .pipe(ExperimentNames);
const Login = z.object({
  requested_experiments: ExperimentNames.default([]),
  client_id: z.string().default(''),
  onBoardingPending: z.boolean().default(false),
});
const Credentials = Login.extend({ email: z.string(), password: z.string() });

const SignUp = Login.extend({
  name: text.trim().min(1),
  username: z.email(),
  password: z.string().trim().min(1),
});

const WRONG_CREDENTIALS = 'The e-mail address or password is incorrect';

/** Routes for signing up, signing in and out, changing the e-mail address and deleting the account. */
export function addSessionRoutes(service: Service): void {
  const { routes, database, records, sessions, loginCodes, passwordAttempts, mailbox, settings } = service;

  /**
   * Accounts that somebody wants to create with an invited address, by that address. Each is created when a code from an
   * e-mail has proved that the address is theirs. Otherwise whoever knows it could open the invitation.
   */
  const unconfirmedAccounts = new DocumentStore<NewAccount>(database, 'unconfirmedAccount');

  function readPasswordHash(owner: string | null): string | null {
    const sql = 'SELECT passwordHash FROM account WHERE id = ?';
    const account =
      database.first<Pick<NewAccount, 'passwordHash'>>(sql, owner) ??
      unconfirmedAccounts.find(String(owner))?.data;
    return account?.passwordHash ?? null;
  }

  /** Returns `owner`, which is the ID of the account with this address unless it is given. */
  async function authenticate(
    { email, password }: { email: string; password: string },
    owner = findUser(database, email),
  ): Promise<string> {
    if (owner) passwordAttempts.add(owner);
    const passwordHash = readPasswordHash(owner);
    const isCorrect = await verifyPassword(password, passwordHash);
    // A reset during the slow check has ended all sessions, and the old password must not start another.
    if (!isCorrect || !owner || passwordHash !== readPasswordHash(owner))
      throw new ServiceError(401, WRONG_CREDENTIALS);
    passwordAttempts.clear(owner);
    return owner;
  }

  /**
   * Checks the password of the account with this address, or of an unconfirmed account. Returns the account's ID, or the
   * address of the unconfirmed account, and the address to which the code belongs: a code that was sent to the user's
   * previous address doesn't prove that they own the current one.
   */
  async function authenticateForCode(input: z.output<typeof Credentials>) {
    const address = input.email.trim().toLowerCase();
    const findOwner = () => findUser(database, address) ?? (unconfirmedAccounts.find(address) && address);
    const owner = await authenticate(input, findOwner());
    // The account may have got another address during the slow check.
    if (owner !== findOwner()) throw new ServiceError(401, WRONG_CREDENTIALS);
    return { owner, address };
  }

  function toLoginResponse(
    user: string,
    { requested_experiments, client_id }: z.output<typeof Login>,
    isNew = false,
  ) {
    return {
      auth_token: sessions.start(user, client_id),
      new_user: isNew,
      experiments: assignExperiments(requested_experiments, settings.experiments),
      client_id: client_id || randomUUID(),
    };
  }

  routes.open('POST', '/user/check-email', z.object({ email: z.string() }), ({ email }) => ({
    user_exists: findUser(database, email) !== null,
    use_captcha: settings.useCaptcha,
  }));

  routes.open('POST', '/user/login/pre-2fa', Credentials, async (input) => {
    const { address } = await authenticateForCode(input);
    const code = loginCodes.create(address);
    const text = `Your code is ${code}. It is valid for 10 minutes.`;
    mailbox.send({ to: input.email, subject: 'Your Velmo sign-in code', text, code });
  });

  routes.open('POST', '/user/login/2fa', Credentials.extend({ code: z.string() }), async (input) => {
    const { owner, address } = await authenticateForCode(input);
    if (!loginCodes.redeem(address, input.code))
      throw new ServiceError(401, 'The code is incorrect or has expired');
    const newAccount = unconfirmedAccounts.find(owner)?.data;
    const user = records.write(null, (changes) => {
      if (newAccount) {
        unconfirmedAccounts.delete(owner);
        return createAccount(service, changes, newAccount);
      }
      // The user may have changed their address to an invited one.
      claimInvites(service, changes, owner);
      return owner;
    });
    return toLoginResponse(user, input, newAccount !== undefined);
  });

  routes.open('POST', '/user/login', Credentials, async (input) =>
    toLoginResponse(await authenticate(input), input),
  );

  const isGoogleToken = addGoogleSignInRoutes(service);
  routes.open('POST', '/user/login/google', Login.extend({ access_token: z.string() }), (input) => {
    if (!isGoogleToken(input.access_token)) throw new ServiceError(401, "Google doesn't know this token");
    const existing = findUser(database, GOOGLE_USER.email);
    // The simulated Google sign-in checks no credentials, so it must not open a password-protected account.
    if (readPasswordHash(existing))
      throw new ServiceError(409, 'An account with this e-mail address already exists');
    const { onBoardingPending } = input;
    const user =
      existing ??
      records.write(null, (changes) =>
        createAccount(service, changes, { ...GOOGLE_USER, onBoardingPending }),
      );
    return toLoginResponse(user, input, !existing);
  });

  routes.open('POST', '/user/login/:provider{facebook|apple}', Login, () => {
    throw new ServiceError(401, "The local service doesn't support this sign-in provider");
  });

  routes.open('POST', '/user', SignUp, async (input) => {
    const passwordHash = await hashPassword(input.password);
    const account = {
      email: input.username,
      name: input.name,
      passwordHash,
      onBoardingPending: input.onBoardingPending,
    };
    if (findUser(database, input.username))
      throw new ServiceError(409, 'An account with this e-mail address already exists');
    const address = input.username.toLowerCase();
    const user = records.write(null, (changes) => {
      const isInvited = changes.scopesOf(address).length > 0;
      if (isInvited) unconfirmedAccounts.save(address, address, account);
      else unconfirmedAccounts.delete(address);
      return isInvited ? null : createAccount(service, changes, account);
    });
    if (!user) throw new ServiceError(403, 'This address was invited. Sign in with a code to confirm it');
    return toLoginResponse(user, input, true);
  });

  routes.open(
    'DELETE',
    '/user',
    z.object({ email: z.string(), password: z.string() }),
    async (input, context) => {
      const caller = routes.callerOf(context);
      if ((await authenticate(input)) !== caller.user) throw new ServiceError(401, WRONG_CREDENTIALS);
      records.write(caller, (changes) => deleteAccount(database, changes, caller.user));
      sessions.endAllOf(caller.user, ErrorCode.ACCOUNT_REMOVED);
    },
  );

  const ChangedEmail = z.object({ email: z.string(), new_email: z.email(), password: z.string() });
  routes.open('POST', '/user/change-email', ChangedEmail, async (input, context) => {
    const caller = routes.callerOf(context);
    if ((await authenticate(input)) !== caller.user) throw new ServiceError(401, WRONG_CREDENTIALS);
    if (findUser(database, input.new_email))
      throw new ServiceError(409, 'An account with this e-mail address already exists');
    records.write(caller, (changes) => {
      database.run('UPDATE account SET email = ? WHERE id = ?', input.new_email.toLowerCase(), caller.user);
      changes.set(changes.get('user', caller.user), { email: input.new_email });
    });
    // Clients warn the user that they will have to sign in again with the new e-mail address.
    sessions.endAllOf(caller.user, ErrorCode.EMAIL_CHANGED);
  });

  routes.open('POST', '/user/logout', z.object({}), (_, context) => {
    const token = context.req.header('X-Velmo-Auth') ?? '';
    const caller = sessions.find(token);
    // The client also signs out after the service has ended the session, and then tells the user why.
    if (!caller) throw new ServiceError(401, 'The session has ended', sessions.takeEndReason(token));
    sessions.end(caller.session);
  });

  const ExperimentsQuery = z.object({ required_experiments: ExperimentNamesAsJson, client_id: z.string() });
  routes.open('GET', '/ab/experiments', ExperimentsQuery, ({ required_experiments, client_id }) => ({
    experiments: assignExperiments(required_experiments, settings.experiments),
    client_id: client_id || randomUUID(),
  }));
}
