/**
 * A real server for a test, with empty stores, its clock in the test's hands, chance from a seed, and a network in front
 * of it.
 *
 *     const server = await startTestServer();        // every game of the bench has one: `game.server`
 *     const ada = await server.register({ nick: 'Ada1' });
 *     await server.operate('gift', 'Ada1', '500', 'Selam');
 *     server.network.next('save', 'lose answer');
 *     await server.pass(90);                         // seconds; timed work that falls due is done
 *
 * The game's code in Node gets it by `vi.stubGlobal('fetch', server.fetch)`, and `server.network.idle()` waits for its
 * answers; fake timers must leave the server its `setImmediate`. In a browser the server's clock follows the page's.
 */
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { connect } from 'node:net';
import type { Duplex } from 'node:stream';
import { buffer } from 'node:stream/consumers';
import { runCommand } from '../../server/frame/commands';
import { runDueJobs } from '../../server/frame/jobs';
import type { Server, Service } from '../../server/frame/service';
import { type Environment, readSettings } from '../../server/frame/settings';
import { type RunningServer, startServer } from '../../server/server';
import { SERVICES } from '../../server/services';
import { MovableClock } from '../../server/testing/clock';
import { type Answer, ask, register, type Send, type TestPlayer } from '../../server/testing/players';
import { freshStores, type Stores } from '../../server/testing/stores';
import { fieldsOf, finite, isOneOf, parseJson } from '../../src/core/json';
import { mulberry32 } from '../../src/core/random';
import { type Delivered, Network, pathOf } from './network';
import { CLOCK_HEADER, EPOCH, isForServer, TURN_URL } from './pageClock';

export interface TestServerOptions {
  /** Settings. The stand-ins are off unless `STAND_INS` is '1'. */
  env?: Environment;
  /** Services besides the game's own. */
  services?: Service[];
}

interface Sent {
  method: string;
  url: string;
  headers: Record<string, string | string[] | undefined>;
  body: Buffer;
  address: string;
}

const METHODS = ['GET', 'POST', 'DELETE', 'OPTIONS', 'HEAD', 'PUT'] as const;
/** A browser tries again when a connection just ends, but not after nonsense. */
const BROKEN_ANSWER = 'HTTP/1.1 200 OK\r\nContent-Length: 1\r\nContent-Length: 2\r\n\r\n';

/** Two servers may share their stores, and must not draw the same ids. */
let begun = 0;

export class TestServer {
  readonly clock = new MovableClock(EPOCH);
  private readonly chance = mulberry32(++begun);
  readonly network = new Network();
  /** The lines that the server has logged. */
  readonly logs: string[] = [];
  stores: Stores;
  /** Where browsers and sockets reach it, also after a restart. */
  origin = '';

  private readonly options: TestServerOptions;
  private running: RunningServer | undefined;
  private readonly front = createServer(
    (request, response) => void this.fromBrowser(request, response).catch(() => {}),
  );
  private readonly sockets = new Set<Duplex>();
  /** For each page, the server's time when that page's clock was 0. */
  private readonly pageStarts = new Map<string, number>();
  private strangers = 0;

  constructor(stores: Stores, options: TestServerOptions) {
    this.stores = stores;
    this.options = options;
  }

  /** For looking behind the scenes: its `database`, its `live` store. */
  get inside(): Server {
    if (!this.running) throw new Error('The server is stopped.');
    return this.running.server;
  }

  /** The server's own, past the network. */
  get port(): number {
    return this.running?.port ?? 0;
  }

  async start(): Promise<void> {
    const { env, services = [] } = this.options;
    this.running = await startServer(readSettings({ ...this.stores.env, HOST: '127.0.0.1', PORT: '0', ...env }), {
      clock: this.clock,
      draw: (options) => Math.floor(this.chance() * options),
      services: [...SERVICES, ...services],
      logStream: { write: (line) => this.logs.push(line) },
    });
    this.running.app.server.unref();
    if (this.origin) return;
    this.front.on('upgrade', (request, socket) => this.relaySocket(request, socket));
    await once(this.front.listen(0, '127.0.0.1').unref(), 'listening');
    this.origin = `http://127.0.0.1:${finite(fieldsOf(this.front.address()).port)}`;
  }

  /** Its records stay; on one machine, what lives for seconds goes. */
  async stop(): Promise<void> {
    const { running } = this;
    this.running = undefined;
    await running?.close();
  }

  /** With other `stores` it knows nobody whom it knew, until it is given the first again. */
  async restart(stores = this.stores): Promise<void> {
    await this.stop();
    this.stores = stores;
    await this.start();
  }

  async close(): Promise<void> {
    this.front.close().closeAllConnections();
    this.cutSockets();
    await this.stop();
    await this.stores.remove();
  }

  async pass(seconds: number): Promise<void> {
    this.clock.moveTo(this.clock.now() + Math.round(seconds * 1000));
    if (this.running) await runDueJobs(this.inside);
  }

  /** A command of `npm run operate`; gives what it prints. */
  operate(...args: string[]): Promise<string> {
    return runCommand(this.inside, args);
  }

  /** Through the network. Each request comes from another address, so only limits by account apply. */
  readonly fetch: Send = (url, init) => this.fetchFrom(this.newAddress())(url, init);

  /** Past the network, unrecorded: for a test's own questions. */
  readonly direct: Send = async (url, init) =>
    responseOf(await this.deliver(await sentBy(this.newAddress(), url, init)));

  fetchFrom(address: string): Send {
    return async (url, init) => {
      const signal = init?.signal;
      const aborted = new Promise<never>((_, fail) => signal?.addEventListener('abort', () => fail(signal.reason)));
      const answer = sentBy(address, url, init).then((sent) => this.carry(sent));
      return responseOf(await Promise.race([answer, aborted]));
    };
  }

  /** A request without a login. */
  ask(method: string, path: string, body?: unknown): Promise<Answer> {
    return ask(this.direct, method, path, body);
  }

  register(details?: Parameters<typeof register>[1]): Promise<TestPlayer> {
    return register(this.direct, details);
  }

  /** Breaks every socket, without a word to either side. */
  cutSockets(): void {
    for (const socket of this.sockets) socket.destroy();
  }

  private newAddress(): string {
    const n = ++this.strangers;
    return `10.${(n >> 16) & 255}.${(n >> 8) & 255}.${n & 255}`;
  }

  private async deliver({ method, url, headers, body, address }: Sent): Promise<Delivered | null> {
    if (!this.running || !isOneOf(METHODS, method)) return null;
    const payload = body.length ? body : undefined;
    const answer = await this.running.app.inject({ method, url, headers, payload, remoteAddress: address });
    const answered = Object.entries(answer.headers).flatMap(([name, value]) =>
      [value].flat().map((each): [string, string] => [name, String(each)]),
    );
    return { status: answer.statusCode, headers: answered, text: answer.body };
  }

  private carry(sent: Sent): Promise<Delivered | null> {
    const request = { method: sent.method, path: pathOf(sent.url), body: parseJson(String(sent.body)) };
    return this.network.carry({ ...request, at: this.clock.now() }, () => this.deliver(sent));
  }

  /** A page that is loaded again starts its clock anew, while the server's goes on. */
  private followPage(header: unknown): void {
    if (typeof header !== 'string') return;
    const [page, ms] = header.split(' ');
    const start = this.pageStarts.get(page) ?? Math.max(EPOCH, this.clock.now() - Number(ms));
    this.pageStarts.set(page, start);
    this.clock.moveTo(start + Number(ms));
  }

  private async fromBrowser(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', url = '/', headers } = request;
    if (url === TURN_URL) return void response.end();
    if (this.running && !isForServer(url)) return this.running.app.routing(request, response);
    this.followPage(headers[CLOCK_HEADER]);
    const answer = await this.carry({ method, url, headers, body: await buffer(request), address: '127.0.0.1' });
    if (answer) response.writeHead(answer.status, answer.headers.flat()).end(answer.text);
    else request.socket.end(BROKEN_ANSWER);
  }

  private relaySocket({ method = 'GET', url = '/', headers }: IncomingMessage, outer: Duplex): void {
    const request = { method, path: pathOf(url), body: null, at: this.clock.now() };
    this.network.requests.push(request);
    if (!this.running || this.network.fate(request) === 'lose request') return void outer.destroy();
    const inner = connect({ port: this.running.port, host: '127.0.0.1', noDelay: true });
    const lines = Object.entries(headers).map(([name, value]) => `${name}: ${value}\r\n`);
    inner.write(`${method} ${url} HTTP/1.1\r\n${lines.join('')}\r\n`);
    this.relay(outer, inner);
    this.relay(inner, outer);
  }

  private relay(from: Duplex, to: Duplex): void {
    let last: Promise<unknown> = Promise.resolve();
    const inTurn = (step: () => void) => {
      const ms = this.network.lag();
      const arrival = ms > 0 && new Promise<void>((resolve) => this.clock.after(ms, resolve));
      last = Promise.all([last, arrival]).then(step);
    };
    this.sockets.add(from);
    from.on('data', (bytes) => inTurn(() => to.write(bytes)));
    from.on('end', () => inTurn(() => to.end()));
    from.on('error', () => to.destroy());
    from.on('close', () => inTurn(() => this.sockets.delete(from) && to.end()));
  }
}

async function sentBy(address: string, url: string, init: RequestInit = {}): Promise<Sent> {
  const request = new Request(new URL(url, 'http://game'), { ...init, signal: null });
  const { pathname, search } = new URL(request.url);
  const body = Buffer.from(await request.arrayBuffer());
  return {
    method: request.method,
    url: pathname + search,
    headers: Object.fromEntries(request.headers),
    body,
    address,
  };
}

function responseOf(answer: Delivered | null): Response {
  if (!answer) throw new TypeError('Failed to fetch');
  return new Response(answer.text || null, answer);
}

export async function startTestServer(options: TestServerOptions = {}): Promise<TestServer> {
  const server = new TestServer(await freshStores(), options);
  await server.start();
  return server;
}
