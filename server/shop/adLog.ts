/** How ads and the store's price lists have fared, counted by day and without the account. */

import { dayAt } from '../../src/rules/day';
import type { Ok } from '../../src/rules/wire/common';
import { AdLogBody } from '../../src/rules/wire/shop';
import { playerRoute } from '../frame/routes';
import type { Command } from '../frame/service';

// Only these words are kept, so that nobody can fill the table.
const TAGS = ['x3', 'fix', 'nos', 'g2x', 'int_sp', 'int_gh', 'bill'];
// biome-ignore format: a list; a word stands before those that begin it
const FAILURES = [
  'noad_cd', 'noad_js', 'noad_ip', 'noad_bek', 'noad', 'skip', 'show', 'busy', 'err',
  'nobridge', 'noready', 'nogot', 'p0',
];

export const adLog = playerRoute({
  method: 'POST',
  path: 'adlog',
  body: AdLogBody,
  perMinute: 30,
  transaction: false,
  async handle({ db, now, body }): Promise<Ok> {
    const tag = TAGS.includes(body.tag) ? body.tag : 'other';
    const outcome = body.ok ? 'ok' : (FAILURES.find((word) => body.err?.startsWith(word)) ?? 'other');
    await db
      .insertInto('adCounts')
      .values({ day: dayAt(now), tag, outcome, n: 1 })
      .onConflict((conflict) =>
        conflict.columns(['day', 'tag', 'outcome']).doUpdateSet((row) => ({ n: row('adCounts.n', '+', 1) })),
      )
      .execute();
    return { ok: 1 };
  },
});

export const adCounts: Command = {
  usage: 'ads [day]',
  about: "counts a day's ads and price lists by their outcome",
  async run({ db, now }, [day = dayAt(now)]) {
    const rows = await db
      .selectFrom('adCounts')
      .selectAll()
      .where('day', '=', day)
      .orderBy('tag')
      .orderBy('outcome')
      .execute();
    return rows.map(({ tag, outcome, n }) => `${tag} ${outcome} ${n}`).join('\n') || `Nothing was reported on ${day}.`;
  },
};
