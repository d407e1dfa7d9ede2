/** The verdict on a run. It is given once; a result that is sent again gets the same. */

import { MissionEndBody, type MissionEndReply } from '../../src/rules/wire/missions';
import { addCredit } from '../coins/credits';
import { SECOND } from '../frame/clock';
import { Refusal } from '../frame/refusal';
import { type PlayerCall, playerRoute } from '../frame/routes';
import { bonusOf, newOffer } from './ads';
import { allowanceOf, changeRun, type Run, runOf, unknownRun } from './runs';
import { AD_FACTOR, isBelievableWin } from './terms';

async function judge(call: PlayerCall<MissionEndBody>, run: Run): Promise<Run> {
  const { db, now, body } = call;
  if (now > run.deadline) throw new Refusal(410, 'suresi_doldu');
  if (!isBelievableWin(run, body, (now - run.opened) / SECOND)) return changeRun(db, run, { state: 'lost' });
  if (!run.reward) return changeRun(db, run, { state: 'won' });
  await addCredit(call, { uid: run.uid, cause: `mission:${run.sid}`, kind: 'gorev', amount: run.reward });
  return changeRun(db, run, { state: 'won', ...(await newOffer(call, run)) });
}

export const end = playerRoute({
  method: 'POST',
  path: 'gorevbitir',
  body: MissionEndBody,
  mostBytes: 8192,
  // The game would keep a result that is called bad, and start no mission until it is rid of it.
  malformed: unknownRun,
  async handle(call): Promise<MissionEndReply> {
    const { uid } = call.player;
    const found = await runOf(call.db, uid, call.body.sid);
    if (found.state === 'abandoned') throw new Refusal(409, 'terk');
    const run = found.state === 'open' ? await judge(call, found) : found;
    const { nonce, offerEnds } = run;
    const won = run.state === 'won';
    return {
      ok: won ? 1 : 0,
      odul: won ? run.reward : 0,
      tip: run.entry,
      teklif: nonce && offerEnds && !run.doubledOn ? { nonce, son: offerEnds } : undefined,
      carpan: AD_FACTOR,
      reklam_ek: nonce ? bonusOf(run) : 0,
      ...(await allowanceOf(call, uid)),
    };
  },
});
