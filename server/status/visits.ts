/** Visits. Anybody may name any id here, so nothing here changes an account or tells of one. */

import { type HelloReply, type PingReply, VisitBody } from '../../src/rules/wire/status';
import { newUid } from '../accounts/records';
import { SECOND } from '../frame/clock';
import { type OpenCall, openRoute } from '../frame/routes';
import type { Route } from '../frame/service';

const VISIT_MS = 120 * SECOND;

export const visitKey = (uid: string): string => `visit:${uid}`;

/** Many phones may share one address, and each pings every 45 s. */
const visitRoute = (name: string, handle: (call: OpenCall<VisitBody>) => Promise<object>): Route =>
  openRoute({ method: 'POST', path: `/api/${name}`, body: VisitBody, perMinute: 3000, transaction: false, handle });

async function hello(call: OpenCall<VisitBody>): Promise<HelloReply> {
  const { live, now, body } = call;
  const uid = body.uid ?? newUid(call);
  await live.set(visitKey(uid), body.m ?? 'sp', VISIT_MS);
  return { ok: true, uid, serverTime: now };
}

async function ping({ live, now, body: { uid, m = 'sp' } }: OpenCall<VisitBody>): Promise<PingReply> {
  if (!uid || !(await live.get(visitKey(uid)))) return { ok: false, serverTime: now };
  await live.set(visitKey(uid), m, VISIT_MS);
  return { ok: true, serverTime: now };
}

async function bye({ live, body: { uid } }: OpenCall<VisitBody>): Promise<{ ok: true }> {
  if (uid) await live.remove(visitKey(uid));
  return { ok: true };
}

export const visitRoutes = [
  visitRoute('hello', hello),
  visitRoute('ping', ping),
  visitRoute('bye', bye),
  visitRoute('delete', bye),
];
