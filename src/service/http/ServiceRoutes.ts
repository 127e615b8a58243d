import { setImmediate as nextTurn } from 'node:timers/promises';
import { z } from 'zod';
import type { Sessions } from '../accounts/Sessions';
import type { FileStore } from '../files/FileStore';
import type { RecordChanges } from '../storage/RecordChanges';
import type { Caller, RecordStore } from '../storage/RecordStore';
import type { HttpApp, HttpContext } from './createHttpApp';
import { type MultipartForm, readMultipart, type UploadedFile } from './readMultipart';
import { ServiceError } from './ServiceError';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/**
 * Registers routes. Use `signedIn` for requests that work on the caller's records, and `open` for all others.
 */
export class ServiceRoutes {
  constructor(
    private readonly _app: HttpApp,
    private readonly _sessions: Sessions,
    private readonly _records: RecordStore,
    private readonly _files: FileStore,
  ) {}

  /**
   * Authenticates the caller, runs `handle` in one transaction and sends its result as JSON. If `handle`
   * returns a function, that function is called after the commit to produce the result, so it sees the
   * effects of the change rules.
   */
  signedIn<Input extends z.ZodType>(
    method: Method,
    path: string,
    input: Input,
    handle: (input: z.output<Input>, changes: RecordChanges, caller: Caller) => unknown,
  ): void {
    this._app.on(method, path, async (context) => {
      const caller = this.callerOf(context);
      context.header('Cache-Control', 'no-store');
      const values = await readInput(context, input);
      await assertConnected(context);
      const result = this._records.write(caller, (changes) => handle(values, changes, caller));
      return toResponse(context, typeof result === 'function' ? result() : result);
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

  /** Registers a POST route with a form-encoded body, for web pages and the simulated external services. */
  form<Input extends z.ZodType>(
    path: string,
    input: Input,
    handle: (input: z.output<Input>, context: HttpContext) => unknown,
  ): void {
    this._app.post(path, async (context) => {
      const values = validate(input, { ...context.req.query(), ...(await readForm(context)) });
      return toResponse(context, await handle(values, context));
    });
  }

  /** Registers a POST route whose request and response are Protocol Buffers messages. */
  protobuf(path: string, handle: (bytes: Uint8Array) => Promise<Uint8Array>): void {
    this._app.post(path, async (context) => {
      const bytes = await handle(new Uint8Array(await context.req.arrayBuffer()));
      return new Response(Buffer.from(bytes), { headers: { 'Content-Type': 'application/x-protobuf' } });
    });
  }

  /** Registers a POST route with a multipart body that has a `key` and a `file` field. */
  upload(path: string, handle: (key: string, file: UploadedFile) => void): void {
    this._app.post(path, async (context) => {
      await this._withForm(context, (form) => {
        const [key, file] = [form.get('key'), form.get('file')];
        if (typeof key !== 'string' || typeof file !== 'object')
          throw new ServiceError(400, 'No file in the form');
        handle(key, file);
      });
      return context.json({});
    });
  }

  /** Registers a POST route for a web page's multipart form, whose body can have up to `maxSize` bytes. */
  multipart<Input extends z.ZodType>(
    path: string,
    query: Input,
    maxSize: number,
    handle: (query: z.output<Input>, form: MultipartForm, context: HttpContext) => unknown,
  ): void {
    this._app.post(path, async (context) => {
      const values = validate(query, context.req.query());
      return this._withForm(context, (form) => toResponse(context, handle(values, form, context)), maxSize);
    });
  }

  /** Deletes the form's files afterwards, except for those that `handle` has stored. */
  private async _withForm<Result>(
    context: HttpContext,
    handle: (form: MultipartForm) => Result,
    maxSize?: number,
  ): Promise<Result> {
    const form = await readMultipart(context.env.incoming, this._files, maxSize);
    try {
      return handle(form);
    } finally {
      for (const { path } of form.files) await this._files.discard(path);
    }
  }

  /** Throws a 401 error if the request has no valid token. */
  callerOf(context: HttpContext): Caller {
    const caller = this._sessions.find(context.req.header('X-Velmo-Auth') ?? '');
    if (!caller) throw new ServiceError(401, 'The session has ended');
    return caller;
  }
}

/** Merges the query, the JSON body and the path parameters into one object and validates it. */
async function readInput<Input extends z.ZodType>(
  context: HttpContext,
  input: Input,
): Promise<z.output<Input>> {
  const text = context.req.method === 'GET' ? '' : await context.req.text();
  return validate(input, { ...context.req.query(), ...parseBody(text), ...context.req.param() });
}

async function readForm(context: HttpContext): Promise<Record<string, unknown>> {
  try {
    return await context.req.parseBody();
  } catch {
    throw new ServiceError(400, 'The form is malformed');
  }
}

function validate<Input extends z.ZodType>(input: Input, values: object): z.output<Input> {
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
 * Throws if the client has disconnected. A client that timed out may have sent newer changes since, and
 * running its old request late would overwrite them. It takes one turn of the event loop to read the end of
 * the connection and another to close the socket.
 */
export async function assertConnected(context: HttpContext): Promise<void> {
  await nextTurn();
  await nextTurn();
  if (context.env.outgoing.socket?.destroyed) throw new ServiceError(400, 'The client has disconnected');
}

function toResponse(context: HttpContext, result: unknown): Response {
  return result instanceof Response ? result : context.json(result ?? {});
}
