import type { HttpBindings } from '@hono/node-server';
import { type Context, Hono } from 'hono';
import { cors } from 'hono/cors';
import { HTTPException } from 'hono/http-exception';
import { logError } from '../../base/logError';
import { ErrorCode } from './ErrorCode';
import { isTrustedRequest, PAGE_ORIGINS } from './isTrustedRequest';
import { ServiceError } from './ServiceError';

type Environment = { Bindings: HttpBindings };
export type HttpApp = Hono<Environment>;
export type HttpContext = Context<Environment>;

/** Creates the app with the sender check, CORS and error handling that all routes share. */
export function createHttpApp(): HttpApp {
  const app: HttpApp = new Hono<Environment>();
  const allowPages = cors({
    origin: PAGE_ORIGINS,
    allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
    maxAge: 600,
  });
  // The same for every page, so that the browser can use its copy of an embedded picture for a download, and vice versa.
  const allowFiles = cors({ origin: '*' });
  app.use(async (context, next) => {
    if (!isTrustedRequest(context.env.incoming))
      throw new ServiceError(403, 'Websites may not use this service');
    // The test routes get no CORS headers, because they are not meant for web pages.
    if (context.req.path.startsWith('/__test')) return next();
    const isFile = context.req.method === 'GET' && context.req.path.startsWith('/files/');
    const response = await (isFile ? allowFiles : allowPages)(context, next);
    if (context.req.header('Access-Control-Request-Private-Network') && response) {
      response.headers.set('Access-Control-Allow-Private-Network', 'true');
    }
    return response;
  });
  app.notFound((context) =>
    context.json({ error_code: ErrorCode.UNSPECIFIED, message: 'No such route' }, 404),
  );
  app.onError((error, context) => {
    if (error instanceof ServiceError) {
      return context.json({ error_code: error.code, message: error.message, ...error.details }, error.status);
    }
    if (error instanceof HTTPException) {
      return context.json({ error_code: ErrorCode.UNSPECIFIED, message: error.message }, error.status);
    }
    logError(error, `${context.req.method} ${context.req.path}`);
    return context.json({ error_code: ErrorCode.UNSPECIFIED, message: 'The service failed' }, 500);
  });
  return app;
}
