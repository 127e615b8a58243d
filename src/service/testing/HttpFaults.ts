import { setTimeout as wait } from 'node:timers/promises';
import type { MiddlewareHandler } from 'hono';
import { z } from 'zod';
import type { HttpContext } from '../http/createHttpApp';

export const HttpFault = z.object({
  path: z.string(),
  method: z.string().optional(),
  times: z.number().int().positive(),
  /** If `status` or `body` is set, the route's handler does not run. */
  status: z.number().int().min(200).max(599).optional(),
  body: z.unknown().optional(),
  contentType: z.string().optional(),
  /** Delays the response. The handler still runs immediately. */
  delayMs: z.number().nonnegative().optional(),
  /** Closes the connection instead of responding, which simulates a lost response. */
  drop: z.boolean().optional(),
});
export type HttpFault = z.output<typeof HttpFault>;

export interface RecordedRequest {
  readonly method: string;
  readonly path: string;
  readonly query: Readonly<Record<string, string>>;
  readonly headers: Readonly<Record<string, string>>;
  /** The parsed JSON, or the raw text if it is not JSON. Null for binary and empty bodies. */
  readonly body: unknown;
}

/** Test middleware that records all requests and injects the failures that a test has configured. */
export class HttpFaults {
  private _faults: { readonly fault: HttpFault; remaining: number }[] = [];
  private _requests: RecordedRequest[] = [];

  add(fault: HttpFault): void {
    this._faults.push({ fault, remaining: fault.times });
  }

  requestsTo(path: string | undefined): readonly RecordedRequest[] {
    return this._requests.filter((request) => path === undefined || request.path === path);
  }

  clear(): void {
    this._faults = [];
    this._requests = [];
  }

  readonly middleware: MiddlewareHandler = async (context, next) => {
    if (context.req.path.startsWith('/__test') || context.req.method === 'OPTIONS') return next();
    this._requests.push(await recordRequest(context));
    const fault = this._take(context.req.method, context.req.path);
    if (!fault) return next();
    const isStubbed = fault.status !== undefined || fault.body !== undefined;
    if (!isStubbed) await next();
    await wait(fault.delayMs ?? 0);
    if (fault.drop) (context as HttpContext).env.outgoing.socket?.destroy();
    if (!isStubbed) return;
    const text = typeof fault.body === 'string' ? fault.body : JSON.stringify(fault.body ?? {});
    return new Response(text, {
      status: fault.status ?? 200,
      headers: { 'Content-Type': fault.contentType ?? 'application/json' },
    });
  };

  private _take(method: string, path: string): HttpFault | null {
    const found = this._faults.find(
      ({ fault, remaining }) => remaining > 0 && fault.path === path && (fault.method ?? method) === method,
    );
    if (!found) return null;
    found.remaining--;
    return found.fault;
  }
}

async function recordRequest({ req }: Pick<HttpContext, 'req'>): Promise<RecordedRequest> {
  // Reading a binary body as text would damage it for the route.
  const isBinary = /^(multipart\/|application\/x-protobuf)/.test(req.header('Content-Type') ?? '');
  const text = isBinary || req.method === 'GET' ? '' : await req.text();
  let body: unknown = text || null;
  try {
    body = JSON.parse(text);
  } catch {}
  return { method: req.method, path: req.path, query: req.query(), headers: req.header(), body };
}
