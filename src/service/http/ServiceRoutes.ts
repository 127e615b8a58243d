import { setImmediate as nextTurn } from 'node:timers/promises';
import { z } from 'zod';
import type { Sessions } from '../accounts/Sessions';
import type { RecordChanges } from '../storage/RecordChanges';
import type { Caller, RecordStore } from '../storage/RecordStore';
import type { HttpApp, HttpContext } from './createHttpApp';
import { ServiceError } from './ServiceError';

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/** Registers addresses: `signedIn` for work on the caller's records, `open` for all else. */
export class ServiceRoutes {
  constructor(
    private readonly _app: HttpApp,
    private readonly _sessions: Sessions,
    private readonly _records: RecordStore,
  ) {}

  /**
   * The whole request is one transaction; what `handle` returns is the answer's JSON. A function is asked for it after
   * the end: by then the rules have done their part too.
   */
  signedIn<Input extends z.ZodType>(
    method: Method,
    path: string,
    input: Input,
    handle: (input: z.output<Input>, changes: RecordChanges, caller: Caller) => unknown,
  ): void {
    this._app.on(method, path, async (context) => {
      const caller = this.callerOf(context);
      const values = await readInput(context, input);
      await assertConnected(context);
      const answer = this._records.write(caller, (changes) => handle(values, changes, caller));
      return toResponse(context, typeof answer === 'function' ? answer() : answer);
    });
  }

  open<Input extends z.ZodType>(
    method: Method,
    path: string,
    input: Input,
    handle: (input: z.output<Input>, context: HttpContext) => unknown,
  ): void {
    this._app.on(method, path, async (context) =>
      toResponse(context, await handle(await readInput(context, input), context)),
    );
  }

  /** A posted form of texts, as the protocols of outside services send them. */
  form<Input extends z.ZodType>(
    path: string,
    input: Input,
    handle: (input: z.output<Input>) => unknown,
  ): void {
    this._app.post(path, async (context) =>
      toResponse(context, handle(check(input, await context.req.parseBody()))),
    );
  }

  /** A form whose last field is the file. */
  upload(path: string, handle: (form: { readonly key: string; readonly bytes: Buffer }) => void): void {
    this._app.post(path, async (context) => {
      const { key, file } = await context.req.parseBody();
      if (typeof key !== 'string' || !(file instanceof File))
        throw new ServiceError(400, 'No file in the form');
      handle({ key, bytes: Buffer.from(await file.arrayBuffer()) });
      return context.json({});
    });
  }

  /** Throws when the request bears no living token. */
  callerOf(context: HttpContext): Caller {
    const caller = this._sessions.find(context.req.header('X-Velmo-Auth') ?? '');
    if (!caller) throw new ServiceError(401, 'The session has ended');
    return caller;
  }
}

/** Path, query and body as one object, checked. */
export async function readInput<Input extends z.ZodType>(
  context: HttpContext,
  input: Input,
): Promise<z.output<Input>> {
  const text = context.req.method === 'GET' ? '' : await context.req.text();
  return check(input, { ...context.req.query(), ...parseBody(text), ...context.req.param() });
}

function check<Input extends z.ZodType>(input: Input, values: object): z.output<Input> {
  const result = input.safeParse(values);
  if (!result.success) throw new ServiceError(400, z.prettifyError(result.error));
  return result.data;
}

function parseBody(text: string): object {
  if (text === '') return {};
  try {
    const body: unknown = JSON.parse(text);
    if (typeof body === 'object' && body !== null) return body;
  } catch {}
  throw new ServiceError(400, 'The body must be a JSON object');
}

/**
 * While the service was busy the client may have given up and gone on: carried out late, the request would bring old
 * values back. One turn reads the end of the connection, the next closes it.
 */
export async function assertConnected(context: HttpContext): Promise<void> {
  await nextTurn();
  await nextTurn();
  if (context.env.outgoing.socket?.destroyed) throw new ServiceError(400, 'The client has gone');
}

function toResponse(context: HttpContext, answer: unknown): Response {
  return answer instanceof Response ? answer : context.json(answer ?? {});
}
