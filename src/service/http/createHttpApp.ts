import type { HttpBindings } from '@hono/node-server';
import { type Context, Hono } from 'hono';
import { cors } from 'hono/cors';
import { HTTPException } from 'hono/http-exception';
import { ErrorCode } from './ErrorCode';
import { ServiceError } from './ServiceError';

type Environment = { Bindings: HttpBindings };
export type HttpApp = Hono<Environment>;
export type HttpContext = Context<Environment>;

/** The origins of the client's own pages. */
const PAGE_ORIGINS = ['https://localhost', 'velmo://localhost'];

/** Answers in the way that every address of the service has in common. */
export function createHttpApp(): HttpApp {
  const app: HttpApp = new Hono<Environment>();
  const allowPages = cors({
    origin: PAGE_ORIGINS,
    allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
    maxAge: 600,
  });
  app.use(async (context, next) => {
    // Web pages must never steer what tests steer.
    if (context.req.path.startsWith('/__test')) return next();
    const answer = await allowPages(context, next);
    if (context.req.header('Access-Control-Request-Private-Network') && answer) {
      answer.headers.set('Access-Control-Allow-Private-Network', 'true');
    }
    return answer;
  });
  app.notFound((context) =>
    context.json({ error_code: ErrorCode.UNSPECIFIED, message: 'No such address' }, 404),
  );
  app.onError((error, context) => {
    if (error instanceof ServiceError) {
      return context.json({ error_code: error.code, message: error.message, ...error.details }, error.status);
    }
    if (error instanceof HTTPException) {
      return context.json({ error_code: ErrorCode.UNSPECIFIED, message: error.message }, error.status);
    }
    console.error(`${context.req.method} ${context.req.path} failed`, error);
    return context.json({ error_code: ErrorCode.UNSPECIFIED, message: 'The service failed' }, 500);
  });
  return app;
}
