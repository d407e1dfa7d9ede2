/** What holds for every request: what is logged, how a failure is answered, who may call. */

import Fastify, {
  type FastifyBaseLogger,
  type FastifyInstance,
  type FastifyReply,
  type FastifyRequest,
  LogController,
} from 'fastify';
import { fieldsOf } from '../../src/core/json';
import { MINUTE, SECOND } from './clock';
import { Refusal } from './refusal';
import type { Settings } from './settings';

export interface LogStream {
  write(line: string): void;
}

/** The packaged app runs from `file:`. With the `*`, no browser shows another site an answer that a cookie has brought. */
const COMMON_HEADERS = {
  'access-control-allow-origin': '*',
  'cache-control': 'no-store',
  'x-content-type-options': 'nosniff',
};
const PREFLIGHT_HEADERS = {
  'access-control-allow-methods': 'GET, POST, DELETE',
  'access-control-allow-headers': 'authorization, content-type, cache-control, pragma',
  'access-control-max-age': '86400',
};

/** Of a request only the route, and of an error none of its details: those may quote a token or a name. */
const serializers = {
  req: (request: FastifyRequest) => ({ method: request.method, route: request.routeOptions?.url }),
  err: (error: Error) => ({ type: error.name, message: error.message, stack: error.stack ?? '' }),
};

function refusalFor(error: unknown): Refusal {
  if (error instanceof Refusal) return error;
  const { statusCode } = fieldsOf(error);
  if (statusCode === 413) return new Refusal(400, 'size');
  return typeof statusCode === 'number' && statusCode < 500
    ? new Refusal(statusCode, 'bad')
    : new Refusal(500, 'server');
}

/** Anybody can have any number of requests refused. So the log gets their sums, by what was asked and answered. */
class RefusalCounts {
  private readonly counts = new Map<string, number>();

  add({ method, routeOptions }: FastifyRequest, { status, body }: Refusal): void {
    const kind = JSON.stringify({ method, route: routeOptions?.url, status, error: body.error });
    this.counts.set(kind, (this.counts.get(kind) ?? 0) + 1);
  }

  writeTo(log: FastifyBaseLogger): void {
    for (const [kind, count] of this.counts) log.info({ ...JSON.parse(kind), count }, 'refused');
    this.counts.clear();
  }
}

export function createHttp(settings: Settings, stream?: LogStream): FastifyInstance {
  const refusals = new RefusalCounts();
  function answerFailure(error: unknown, request: FastifyRequest, reply: FastifyReply): void {
    const refusal = refusalFor(error);
    const { status, body } = refusal;
    if (status === 500) request.log.error({ req: request, err: error }, 'failed');
    else refusals.add(request, refusal);
    reply.code(status).headers(COMMON_HEADERS).send(body);
  }
  const app = Fastify({
    logger: { level: settings.logLevel, serializers, stream },
    logController: new LogController({ disableRequestLogging: true }),
    childLoggerFactory: (logger) => logger,
    frameworkErrors: answerFailure,
    trustProxy: settings.trustedProxies.length > 0 && settings.trustedProxies,
    requestTimeout: 60 * SECOND,
    return503OnClosing: false,
  });
  const counting = setInterval(() => refusals.writeTo(app.log), MINUTE).unref();
  app.addHook('onClose', async () => {
    clearInterval(counting);
    refusals.writeTo(app.log);
  });
  // A body stays bytes until its sender is known and its signature checked. Beacons send JSON as plain text.
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('*', { parseAs: 'buffer' }, (_request, bytes, done) => done(null, bytes));
  app.addHook('onRequest', (_request, reply, done) => {
    reply.headers(COMMON_HEADERS);
    done();
  });
  if (settings.logLevel === 'debug') {
    app.addHook('onResponse', async (req, { statusCode: status, elapsedTime: ms }) =>
      req.log.debug({ req, status, ms }, 'answered'),
    );
  }
  app.options('*', (_request, reply) => reply.code(204).headers(PREFLIGHT_HEADERS).send());
  app.setErrorHandler(answerFailure);
  app.setNotFoundHandler((_request, reply) => reply.code(404).headers(COMMON_HEADERS).send({ error: 'unknown' }));
  return app;
}
