/** What can be asked without an account: the time, the newest build, whether the server is well. */

import { sql } from 'kysely';
import { GateHitBody, GateQuery, type GateReply } from '../../src/rules/wire/status';
import { MINUTE } from '../frame/clock';
import { Refusal } from '../frame/refusal';
import { openRoute } from '../frame/routes';
import type { Service } from '../frame/service';
import { readSwitch } from '../frame/switches';
import { lastStorageFailure } from '../frame/work';
import { storeUnproved } from '../reports/records';
import { commands } from './commands';
import { manifest } from './manifest';
import { visitKey, visitRoutes } from './visits';

const gate = openRoute({
  method: 'GET',
  path: '/api/gate-once',
  perMinute: 1200,
  query: GateQuery,
  async handle({ db, now, query }): Promise<GateReply> {
    const campaign = await readSwitch(db, 'gate');
    return campaign && campaign.expiresAt > now ? { ok: true, policy: query.policy, ...campaign } : { ok: false };
  },
});

const gateHit = openRoute({
  method: 'POST',
  path: '/api/gate-once/hit',
  body: GateHitBody,
  perMinute: 30,
  async handle(call) {
    await storeUnproved(call, 'gate', null, { apk: call.body.apk, vc: call.body.vc });
    return { ok: true };
  },
});

const health = openRoute({
  method: 'GET',
  path: '/health',
  perMinute: 1200,
  async handle({ server, db, live, now, log }) {
    await sql`select 1 from migrations limit 1`.execute(db).catch((err) => {
      log.error({ err }, 'the database does not answer');
      throw new Refusal(503, 'database');
    });
    if (now - lastStorageFailure(server) < MINUTE) throw new Refusal(503, 'disk');
    const isLive = await live.get('health').then(
      () => true,
      () => false,
    );
    return isLive ? { ok: true } : { ok: true, away: 'redis' };
  },
});

export const status: Service = {
  name: 'status',
  routes: [...visitRoutes, gate, gateHit, manifest, health],
  commands,
  erase: ({ live, afterCommit }, uid) => afterCommit(() => live.remove(visitKey(uid))),
};
