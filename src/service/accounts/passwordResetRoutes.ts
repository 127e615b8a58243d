import { randomBytes } from 'node:crypto';
import { html } from 'hono/html';
import { z } from 'zod';
import { sendPage } from '../content/sendPage';
import { ErrorCode } from '../http/ErrorCode';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { hash } from '../storage/hash';
import { findUser } from './findUser';
import { hashPassword } from './passwords';

const PATH = '/web/reset-password';
const TITLE = 'Your Velmo password';
const LIFETIME_MS = 60 * 60_000;

interface ResetLink {
  /** The hash of the link's token. */
  readonly id: string;
  readonly email: string;
  readonly expiresAt: number;
}

const Link = z.object({ token: z.string().default('') });

/** The same as when signing up. */
const PASSWORD_MIN_LENGTH = 6;

const FORM = html`<form method="post">
  <div class="field">
    <label for="password">New password</label>
    <input
      id="password"
      name="password"
      type="password"
      autocomplete="new-password"
      aria-describedby="hint"
      minlength="${PASSWORD_MIN_LENGTH}"
      required
      autofocus
    />
    <small id="hint">At least ${PASSWORD_MIN_LENGTH} characters</small>
    <label class="choice">
      <input type="checkbox" onchange="password.type = checked ? 'text' : 'password'" />
      Show the password
    </label>
  </div>
  <button>Save</button>
</form>`;
const INVALID_LINK = html`<p>This link has expired or was already used. Ask for a new one in Velmo.</p>`;

/** Routes that e-mail a link for a forgotten password and serve the page that it opens. */
export function addPasswordResetRoutes(service: Service): void {
  const { routes, database, records, sessions, passwordAttempts, mailbox } = service;
  const links = new DocumentStore<ResetLink>(database, 'passwordReset');

  function findUserOfLink(token: string): string | null {
    const link = links.find(hash(token));
    if (!link || link.data.expiresAt <= records.clock.now()) return null;
    // A link stops working when the address that it was sent to no longer belongs to the account.
    return findUser(database, link.data.email) === link.owner ? link.owner : null;
  }

  routes.open('POST', '/user/forgot-password', z.object({ email: z.string() }), ({ email }) => {
    const user = findUser(database, email);
    if (!user) return;
    for (const { id } of links.list(user)) links.delete(id);
    const token = randomBytes(32).toString('base64url');
    const id = hash(token);
    links.save(user, id, { id, email, expiresAt: records.clock.now() + LIFETIME_MS });
    const text = `Choose a new password within an hour: ${service.origin}${PATH}?token=${token}`;
    mailbox.send({ to: email, subject: 'Your Velmo password', text });
  });

  routes.open('GET', PATH, Link, ({ token }, context) =>
    findUserOfLink(token) ? sendPage(context, 200, TITLE, FORM) : sendPage(context, 404, TITLE, INVALID_LINK),
  );

  routes.form(PATH, Link.extend({ password: z.string() }), async ({ token, password }, context) => {
    // Hash first, so that no other request can use the link between its check and its deletion.
    const passwordHash = await hashPassword(password);
    const user = findUserOfLink(token);
    if (!user) return sendPage(context, 404, TITLE, INVALID_LINK);
    if (password.trim().length < PASSWORD_MIN_LENGTH)
      return sendPage(
        context,
        400,
        TITLE,
        html`<p class="problem" role="alert">This password is too short.</p>${FORM}`,
      );
    database.transact(() => {
      links.delete(hash(token));
      database.run('UPDATE account SET passwordHash = ? WHERE id = ?', passwordHash, user);
      sessions.endAllOf(user, ErrorCode.PASSWORD_CHANGED);
    });
    passwordAttempts.clear(user);
    return sendPage(
      context,
      200,
      TITLE,
      html`<p>Your password has been changed. Go back to Velmo and sign in with the new one.</p>`,
    );
  });
}
