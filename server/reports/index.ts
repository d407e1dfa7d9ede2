/** What games and players report. */

import { DAY_MS, ZONE_MS } from '../../src/rules/day';
import type { Ok } from '../../src/rules/wire/common';
import { EventsBody, FeedbackBody, PerformanceBody } from '../../src/rules/wire/reports';
import { uidMeant, updateAccount } from '../accounts/records';
import { wholeArgument } from '../frame/commands';
import type { Db } from '../frame/database/tables';
import { blocksOf, takeSpace } from '../frame/limits';
import { Refusal } from '../frame/refusal';
import { openRoute, playerRoute } from '../frame/routes';
import type { Command, Service } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { createReports, forgetOldReports, type ReportKind, storeReport, storeUnproved } from './records';

const FEEDBACK_PER_DAY = 5;

const events = openRoute({
  method: 'POST',
  path: 'ev',
  body: EventsBody,
  // Of all players behind one address, some have just started, and some end a level.
  perMinute: 1200,
  async handle(call): Promise<Ok> {
    const { uid = null, sid, vc, taps, sec, evs } = call.body;
    await storeUnproved(call, 'events', uid, { sid, vc, taps, sec, evs });
    return { ok: 1 };
  },
});

const performance = playerRoute({
  method: 'POST',
  path: 'perflog',
  body: PerformanceBody,
  mostBytes: 16 * 1024,
  perMinute: 12,
  async handle(call): Promise<Ok> {
    const { player, body } = call;
    if (!player.perflog) return { ok: 1 };
    await takeSpace(call, 1 + blocksOf(JSON.stringify(body)));
    await storeReport(call, 'performance', player.uid, body);
    return { ok: 1 };
  },
});

const feedback = playerRoute({
  method: 'POST',
  path: 'feedback',
  body: FeedbackBody,
  evenLocked: true,
  async handle(call): Promise<Ok> {
    const { db, now, player } = call;
    const { txt, vc, apk, model } = call.body;
    const today = await db
      .selectFrom('reports')
      .select('at')
      .where('uid', '=', player.uid)
      .where('kind', '=', 'feedback')
      .where('at', '>=', now - ((now + ZONE_MS) % DAY_MS))
      .execute();
    if (today.length >= FEEDBACK_PER_DAY) throw new Refusal(429, 'rate');
    await takeSpace(call, 1);
    await storeReport(call, 'feedback', player.uid, { txt, appeal: player.locked ?? undefined, vc, apk, model });
    return { ok: 1 };
  },
});

/** One line each, the newest last. A player's text must not steer the operator's terminal. */
async function listReports(db: Db, kind: ReportKind, most: number, uid?: string): Promise<string> {
  const all = db.selectFrom('reports').selectAll().where('kind', '=', kind).orderBy('at', 'desc').limit(most);
  const rows = await (uid ? all.where('uid', '=', uid) : all).execute();
  const lines = rows.map((row) => `${new Date(row.at).toISOString()} ${row.uid} ${row.body.replace(/\p{Cc}/gu, ' ')}`);
  return lines.reverse().join('\n') || 'There is nothing.';
}

const commands: Command[] = [
  {
    usage: 'perflog <account> <on|off|show>',
    about: "has a player's game report its speed, or prints the last reports",
    async run({ db }, [account, action]) {
      const uid = await uidMeant(db, account);
      if (action === 'show') return listReports(db, 'performance', 100, uid);
      if (action !== 'on' && action !== 'off') throw new OperatorError('Say on, off or show.');
      await updateAccount(db, uid, { perflog: action === 'on' ? 1 : 0 });
      return `The performance log of ${uid} is ${action}.`;
    },
  },
  {
    usage: 'feedback [number]',
    about: 'prints the last messages and appeals of players',
    run: ({ db }, [most = '50']) => listReports(db, 'feedback', wholeArgument(most, 'The number', 100_000)),
  },
];

export const reports: Service = {
  name: 'reports',
  migrations: [createReports],
  routes: [events, performance, feedback],
  jobs: [forgetOldReports],
  commands,
};
