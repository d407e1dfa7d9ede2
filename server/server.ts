/** A server's life: its stores opened, its services mounted, and an end that finishes what runs. */

import { Server as Listener } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import fastifyWebsocket from '@fastify/websocket';
import type { FastifyInstance } from 'fastify';
import { fieldsOf, finite } from '../src/core/json';
import { type Clock, realClock, SECOND } from './frame/clock';
import { commandNamed, runCommand } from './frame/commands';
import { migrate } from './frame/database/migrate';
import { openDatabase } from './frame/database/open';
import { makeDataDir } from './frame/dataDir';
import { createHttp, type LogStream } from './frame/http';
import { startJobs } from './frame/jobs';
import { memoryLive } from './frame/live/memory';
import { Refusal } from './frame/refusal';
import { type Draw, loadSecret, unguessable } from './frame/secrets';
import type { Server, Service } from './frame/service';
import { OperatorError, type Settings } from './frame/settings';
import { watchSockets } from './frame/sockets';
import { logFailure } from './frame/work';
import { SERVICES } from './services';

/** A socket that sends more at once is closed. */
const MOST_FRAME_BYTES = 64 * 1024;
/** How long the end waits for requests that are still running. */
const GRACE = 15 * SECOND;
/** A proxy keeps connections, and loses what it sends on one that is just being closed. So it gets the time to use them up. */
const FAREWELL = 2 * SECOND;

interface ServerOptions {
  clock?: Clock;
  draw?: Draw;
  services?: readonly Service[];
  logStream?: LogStream;
}

interface OpenServer {
  server: Server;
  app: FastifyInstance;
  close(): Promise<void>;
}

/** The stores alone, as the operator's commands need them. */
export async function openServer(settings: Settings, options: ServerOptions = {}): Promise<OpenServer> {
  const { clock = realClock, draw = unguessable, services = SERVICES } = options;
  const app = createHttp(settings, options.logStream);
  const { log } = app;
  makeDataDir(settings);
  const secret = loadSecret(settings);
  const database = await openDatabase(settings, log);
  await migrate(database, services);
  const live = settings.redisUrl
    ? await (await import('./frame/live/redis')).redisLive(settings, clock, log)
    : memoryLive(clock);
  const server = {
    ...{ settings, services, database, live, clock, draw, log, secret },
    ...{ startedAt: clock.now(), stopping: false },
  };
  return { server, app, close: () => live.close().then(() => database.destroy()) };
}

/** Runs an operator's command on the stores, and gives what it prints. */
export async function operate(settings: Settings, args: string[]): Promise<string> {
  const { live } = commandNamed(SERVICES, args[0]) ?? {};
  const { server, close } = await openServer(live === false ? { ...settings, redisUrl: '' } : settings);
  try {
    return await runCommand(server, args);
  } finally {
    await close();
  }
}

/** Takes no new connection, but lets go of none: Node's own way would first close all that are idle just now. */
async function stopListening(app: FastifyInstance): Promise<void> {
  // By then those that have come so far are taken.
  await new Promise(setImmediate);
  Listener.prototype.close.call(app.server);
}

async function closeHttp(app: FastifyInstance, { trustedProxies }: Settings): Promise<void> {
  if (trustedProxies.length) {
    await stopListening(app);
    await pause(FAREWELL);
  }
  // A connection that was busy when the closing began would else stay open for its next request.
  const sweeping = setInterval(() => app.server.closeIdleConnections(), 50);
  const impatience = setTimeout(() => {
    app.server.closeAllConnections();
    for (const socket of app.websocketServer.clients) socket.terminate();
  }, GRACE);
  await app.close();
  clearInterval(sweeping);
  clearTimeout(impatience);
}

async function listen(app: FastifyInstance, { port, host }: Settings): Promise<number> {
  try {
    await app.listen({ port, host });
    return finite(fieldsOf(app.server.address()).port);
  } catch (error) {
    // Another port would be another origin, where a browser's game would seem to have lost its save.
    if (fieldsOf(error).code === 'EADDRINUSE')
      throw new OperatorError(`Port ${port} is busy. End what uses it, and start again.`);
    throw new OperatorError(`The server cannot listen on HOST ${host}, PORT ${port}: ${fieldsOf(error).code}.`);
  }
}

/** Fails at once where the server's own start would, for a program that has much to do before it. */
export async function checkStart(settings: Settings): Promise<void> {
  const quiet: Settings = { ...settings, logLevel: 'silent' };
  const app = createHttp(quiet);
  // The port comes first: the server that has it may run on the same records.
  await listen(app, settings).finally(() => app.close());
  const { close } = await openServer(quiet);
  await close();
}

export interface RunningServer extends OpenServer {
  port: number;
}

export async function startServer(settings: Settings, options?: ServerOptions): Promise<RunningServer> {
  const { server, app, close: closeStores } = await openServer(settings, options);
  const { services } = server;
  app.addHook('onRequest', (_request, reply, done) => {
    if (server.stopping) reply.header('connection', 'close');
    done();
  });
  await app.register(fastifyWebsocket, {
    options: { maxPayload: MOST_FRAME_BYTES },
    errorHandler: (_error, socket) => socket.terminate(),
  });
  // The plug-in would open a socket at any address, and log that with the token in its query.
  const socketUrls = new Set(
    services.flatMap(({ routes = [] }) => routes).flatMap(({ access, url }) => (access === 'socket' ? url : [])),
  );
  app.addHook('onRequest', (request, _reply, done) => {
    if (request.ws && !socketUrls.has(request.routeOptions.url ?? '')) throw new Refusal(404, 'unknown');
    done();
  });
  for (const service of services) {
    await service.start?.(server);
    app.register(async (scope) => {
      for (const route of service.routes ?? []) route.mount(scope, server);
    });
  }
  await app.ready();
  const stopWatching = await watchSockets(server);
  const stopJobs = await startJobs(server);

  async function close(): Promise<void> {
    server.stopping = true;
    await Promise.all(services.map(({ drain }) => logFailure(server, 'draining', () => drain?.(server))));
    await closeHttp(app, settings);
    await stopJobs();
    stopWatching();
    await closeStores();
  }
  const port = await listen(app, settings).catch((error) => close().then(() => Promise.reject(error)));
  return { server, app, port, close };
}

/** Runs a server as this process's purpose. A first signal lets it finish; a second ends it at once. */
export async function serveUntilSignal(settings: Settings, options?: ServerOptions): Promise<RunningServer> {
  const running = await startServer(settings, options);
  const { server } = running;
  if (settings.standIns) server.log.warn('stand-ins are on: purchases are free, and anybody can sign in as anybody');
  for (const signal of ['SIGTERM', 'SIGINT']) {
    process.on(signal, () => {
      if (server.stopping) process.exit(1);
      server.log.info('stopping');
      void running.close().then(() => process.exit(0));
    });
  }
  return running;
}
