/** Requests. A handler sees only a player who has proved himself, and input that has passed its schema. */

import { type Static, type TObject, type TSchema, Type } from '@sinclair/typebox';
import type { FastifyRequest } from 'fastify';
import { SIGNED_PATHS } from '../../src/rules/signature';
import { API_ROOT } from '../../src/rules/wire/common';
import type { ReplyOf } from '../../src/rules/wire/replies';
import { authenticate, lockedPlayer, refuseLocked, unknownPlayer } from '../accounts/login';
import { DAY, MINUTE } from './clock';
import { lockAccounts } from './database/transaction';
import { checkerOf, jsonOf, utf8Of } from './input';
import { limit, networkOf, onlyRefusals } from './limits';
import type { Refusal } from './refusal';
import type { Player, Route, Server, Work } from './service';
import { checkBuild, checkSignature } from './signature';
import { inTurn, LARGE_BYTES } from './turns';
import { inTransaction, withoutTransaction } from './work';

const Nothing = Type.Object({});
const USUAL_BYTES = 4096;
const USUAL_PER_MINUTE = 120;
/** So many bytes a minute an account, and all behind one address, can have read in large requests. */
const LARGE_PER_MINUTE = { account: 2 ** 23, address: 2 ** 27 };

export interface OpenCall<Body = unknown, Query = unknown> extends Work {
  body: Body;
  query: Query;
  headers: FastifyRequest['headers'];
  /** What counts as the sender's address. */
  address: string;
  /** Destroyed once he has hung up. */
  socket: FastifyRequest['socket'];
}

export interface PlayerCall<Body = unknown, Query = unknown> extends OpenCall<Body, Query> {
  player: Player;
}

interface Endpoint<Path, Body, Query> {
  method: Route['method'];
  /** Under the API's root; from the host's root if it begins with a slash. */
  path: Path;
  body?: Body;
  query?: Query;
  mostBytes?: number;
  /** The answer to input that fails its schema, where that must not be a 400. */
  malformed?(): Refusal;
  /** For each account, or without login for each address. */
  perMinute?: number;
  /** Every request but a GET is one transaction, unless this says otherwise. */
  transaction?: boolean;
}

interface OpenEndpoint<Path extends string, Body extends TSchema, Query extends TSchema>
  extends Endpoint<Path, Body, Query> {
  /** For each address, where each request leaves a record that stays. */
  perDay?: number;
  handle(call: OpenCall<Static<Body>, Static<Query>>): Promise<ReplyOf<Path>>;
}

interface PlayerEndpoint<Path extends string, Body extends TSchema, Query extends TSchema>
  extends Endpoint<Path, Body, Query> {
  /** Also answers an account that is locked. */
  evenLocked?: true;
  /** How many stored bytes the request has the server read. */
  bytesOf?(server: Server, uid: string): number;
  /** The other accounts that it changes: they are locked together with the player's. */
  touches?(body: Static<Body>): string[];
  handle(call: PlayerCall<Static<Body>, Static<Query>>): Promise<ReplyOf<Path>>;
}

export const urlOf = (path: string): string => (path.startsWith('/') ? path : `${API_ROOT}/${path}`);

const bodyText = ({ body }: FastifyRequest): string => (body instanceof Uint8Array ? utf8Of(body) : '');

function readerOf<Body extends TSchema, Query extends TSchema>(endpoint: Endpoint<string, Body, Query>) {
  const { body, query, malformed } = endpoint;
  const [checkBody, checkQuery] = [checkerOf<TSchema>(body ?? Nothing), checkerOf<TSchema>(query ?? Nothing)];
  return (request: FastifyRequest, text: string): { body: Static<Body>; query: Static<Query> } => {
    try {
      return { body: checkBody(text || body ? jsonOf(text) : {}), query: checkQuery(request.query) };
    } catch (refusal) {
      throw malformed?.() ?? refusal;
    }
  };
}

function routeOf(
  { method, path, mostBytes = USUAL_BYTES }: Endpoint<string, unknown, unknown>,
  { access, transaction }: Pick<Route, 'access' | 'transaction'>,
  answer: (server: Server, request: FastifyRequest) => Promise<object>,
  /** Before the body is read: a stranger's may be long in coming. */
  admit?: (server: Server, request: FastifyRequest) => Promise<void>,
): Route {
  const url = urlOf(path);
  const mount: Route['mount'] = (app, server) =>
    void app.route({
      ...{ method, url, bodyLimit: mostBytes },
      onRequest: admit && ((request) => admit(server, request)),
      handler: (request) => answer(server, request),
    });
  return { method, url, access, transaction, mount };
}

// Both assign to the work, which is theirs: each field that follows a spread takes 2 µs, all of them as long as a query.

/** A request that needs no login. */
export function openRoute<Path extends string, Body extends TSchema = TObject, Query extends TSchema = TObject>(
  endpoint: OpenEndpoint<Path, Body, Query>,
): Route {
  const { method, path, perMinute = USUAL_PER_MINUTE, perDay, transaction = method !== 'GET' } = endpoint;
  const read = readerOf(endpoint);
  return routeOf(endpoint, { access: 'open', transaction }, async (server, request) => {
    const { headers, socket } = request;
    const address = networkOf(request.ip);
    const counted = limit(server.live, `${path}:${address}`, perMinute);
    await (method === 'GET' ? counted.catch(onlyRefusals) : counted);
    const input = read(request, bodyText(request));
    if (perDay) await limit(server.live, `day's ${path}:${address}`, perDay, DAY);
    const run = transaction ? inTransaction : withoutTransaction;
    return run(server, (work) => endpoint.handle(Object.assign(work, input, { headers, address, socket })));
  });
}

/** A request of a player. Its transaction begins by locking his account. */
export function playerRoute<Path extends string, Body extends TSchema = TObject, Query extends TSchema = TObject>(
  endpoint: PlayerEndpoint<Path, Body, Query>,
): Route {
  const { method, path, perMinute = USUAL_PER_MINUTE, transaction = method !== 'GET', evenLocked } = endpoint;
  const read = readerOf(endpoint);
  const signed = SIGNED_PATHS.has(path);
  const admitted = new WeakMap<FastifyRequest, Player>();

  async function admit(server: Server, request: FastifyRequest): Promise<void> {
    const player = await authenticate(server, request.headers.authorization);
    if (!evenLocked) refuseLocked(player);
    await limit(server.live, `${path}:${player.uid}`, perMinute).catch(onlyRefusals);
    admitted.set(request, player);
  }

  async function answer(server: Server, request: FastifyRequest): Promise<object> {
    const player = admitted.get(request);
    if (!player) throw unknownPlayer();
    const { uid } = player;
    const text = bodyText(request);
    const bytes = Math.max(text.length, endpoint.bytesOf?.(server, uid) ?? 0);
    if (bytes <= LARGE_BYTES) return work(server, request, player, text);
    const take = (who: string, most: number) =>
      limit(server.live, `large:${who}`, most, MINUTE, 'rate', bytes).catch(onlyRefusals);
    await take(uid, LARGE_PER_MINUTE.account);
    await take(networkOf(request.ip), LARGE_PER_MINUTE.address);
    return inTurn(server, () => work(server, request, player, text));
  }

  async function work(server: Server, request: FastifyRequest, player: Player, text: string): Promise<object> {
    const { headers, socket } = request;
    const { uid } = player;
    const address = networkOf(request.ip);
    if (signed) checkSignature(server, request.query, { method, path, uid, body: text });
    const input = read(request, text);
    if (signed) await checkBuild(server, request.query, input.body);

    if (!transaction)
      return withoutTransaction(server, (work) =>
        endpoint.handle(Object.assign(work, input, { headers, address, socket, player })),
      );
    return inTransaction(server, async (work) => {
      if (endpoint.touches) await lockAccounts(work.db, [uid, ...endpoint.touches(input.body)]);
      const locked = await lockedPlayer(work.db, uid);
      return endpoint.handle(Object.assign(work, input, { headers, address, socket, player: locked }));
    });
  }
  return routeOf(endpoint, { access: 'player', transaction }, answer, admit);
}
