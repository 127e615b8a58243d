/*
 * Hands out a workspace's invitation link and serves the page behind it, where a visitor enters an
 * e-mail address to be added. Each token is stored as a document owned by the workspace's key, so
 * a visit leads from the token to the document and on to the workspace. Getting the link takes the
 * `invite_member` permission, while the page and its form need only the token.
 */
import { randomBytes } from 'node:crypto';
import { html } from 'hono/html';
import { z } from 'zod';
import { sendPage } from '../content/sendPage';
import type { HttpContext } from '../http/createHttpApp';
import { ServiceError } from '../http/ServiceError';
import { id } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges } from '../storage/RecordChanges';
import { requireSpace } from './access';
import { inviteToSpace } from './invitations';

const PATH = '/web/invite';
const TITLE = 'Join a workspace';

const Link = z.object({ token: z.string().default('') });

/**
 * Has no `action`, so the browser posts to the current address and the token in the query is kept.
 */
const FORM = html`<form method="post">
  <div class="field">
    <label for="email">Your e-mail address</label>
    <input id="email" name="email" type="email" autocomplete="email" required autofocus />
  </div>
  <button>Join</button>
</form>`;

/**
 * Routes for a workspace's invitation link and the page that it opens. The link contains a random token instead
 * of the workspace's ID, which guests and former members know too.
 */
export function addInviteLinkRoutes(service: Service): void {
  const { routes, database, records } = service;
  const links = new DocumentStore<{ readonly token: string }>(database, 'inviteLink');

  // Gives nothing if the token is unknown or its workspace can't be found; callers answer both
  // cases with the same page.
  function findSpace(changes: RecordChanges, token: string) {
    const link = links.find(token);
    return link && changes.findByKey(link.owner);
  }

  routes.signedIn('GET', '/me/spaces/invite_url', z.object({ spaceId: id }), ({ spaceId }, changes) => {
    const { key } = requireSpace(changes, spaceId, 'invite_member');
    // Reuses the stored token, so that links already shared keep working. A new one has 16 random
    // bytes, which make 22 characters.
    const token = links.list(key)[0]?.token ?? randomBytes(16).toString('base64url');
    links.save(key, token, { token });
    return { url: `${service.origin}${PATH}?token=${token}` };
  });

  routes.open('GET', PATH, Link, ({ token }, context) => {
    const space = records.write(null, (changes) => findSpace(changes, token));
    if (!space) return sendInvalidLink(context);
    // The template escapes the workspace's name, but inserts `FORM` as markup because it is itself
    // an `html` result.
    return sendPage(context, 200, TITLE, html`<p>You are invited to “${space.data.name}”.</p>${FORM}`);
  });

  routes.form(PATH, Link.extend({ email: z.string().trim() }), ({ token, email }, context) => {
    // Checked here and not in the schema, so that a mistyped address brings the form back with a
    // message.
    if (!z.email().safeParse(email).success)
      return sendPage(
        context,
        400,
        TITLE,
        html`<p class="problem" role="alert">Enter a valid e-mail address.</p>${FORM}`,
      );
    try {
      const space = records.write(null, (changes) => {
        const found = findSpace(changes, token);
        // Passes no level, so a new user becomes a member and a former one can get their old level
        // back. Current members stay unchanged.
        if (found) inviteToSpace(service, changes, found, [{ email }]);
        return found;
      });
      if (!space) return sendInvalidLink(context);
      const text = html`<p>You have joined “${space.data.name}”. Sign in to Velmo with ${email}, or create an account with that address.</p>`;
      return sendPage(context, 200, TITLE, text);
    } catch (error) {
      // Refusals such as a full workspace become a page with their own status. The template adds
      // the full stop that the messages lack; other errors are passed on.
      if (!(error instanceof ServiceError)) throw error;
      return sendPage(
        context,
        error.status,
        TITLE,
        html`<p class="problem" role="alert">${error.message}.</p>`,
      );
    }
  });
}

function sendInvalidLink(context: HttpContext) {
  return sendPage(
    context,
    404,
    TITLE,
    html`<p>This link doesn't work. Ask the workspace's admin for a new one.</p>`,
  );
}
