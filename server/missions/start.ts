/** Today's mission, and the opening of a run. */

import {
  type Allowance,
  MissionStartBody,
  type MissionStartReply,
  type MissionStatusReply,
  type OpenRunRefused,
} from '../../src/rules/wire/missions';
import { DAY } from '../frame/clock';
import { limit, onlyRefusals } from '../frame/limits';
import { Refusal } from '../frame/refusal';
import { type PlayerCall, playerRoute } from '../frame/routes';
import { newId } from '../frame/secrets';
import type { Command } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { readSwitch, setSwitch } from '../frame/switches';
import { allowanceOf, changeRun, openRunOf, type Run } from './runs';
import { AD_FACTOR, EASY, FULL_REWARDS, HARD, missionDay, NORMAL, PER_DAY, REPLAY_REWARDS } from './terms';

/**
 * The switch is either true or not set, so the missions are open unless somebody closes them.
 */
declare module '../frame/switches' {
  interface Switches {
    missionsClosed: true;
  }
}

/**
 * Counted from the start and not from midnight: a run begun late in the evening can still be ended
 * the next day. After that it no longer blocks a new start either.
 */
const RESULT_ACCEPTED_FOR = DAY;
/** More than anybody can play: each leaves a row for a week. */
const MOST_A_DAY = 500;
/**
 * The levels are also the positions in the reward lists: 'zor' is 2, which pays 3000, or 1200 as a
 * replay.
 */
const LEVELS = { kolay: EASY, zor: HARD };

export const openOrClose: Command = {
  usage: 'missions <on|off>',
  about: 'opens or closes the daily mission; runs that have begun are still paid',
  async run({ db }, [setting]) {
    if (setting !== 'on' && setting !== 'off') throw new OperatorError('Say on or off.');
    // For 'on' the comparison gives false, which becomes null and clears the switch.
    await setSwitch(db, 'missionsClosed', setting === 'off' || null);
    return `The daily mission is ${setting}.`;
  },
};

export const status = playerRoute({
  method: 'GET',
  path: 'gorevdurum',
  async handle(call): Promise<MissionStatusReply> {
    const today = missionDay(call.now);
    return {
      on: (await readSwitch(call.db, 'missionsClosed')) ? 0 : 1,
      gun: today.date,
      gorev: today.mission,
      hak: PER_DAY.full,
      ...(await allowanceOf(call, call.player.uid)),
      odul: FULL_REWARDS[NORMAL],
      tekrar_odul: REPLAY_REWARDS[NORMAL],
      seviye_on: 1,
      sev_odul: FULL_REWARDS,
      sev_tekrar: REPLAY_REWARDS,
      reklam_on: call.settings.standIns ? 1 : 0,
      reklam_carpan: AD_FACTOR,
      yenilenme: today.ends,
      serverNow: call.now,
    };
  },
});

/**
 * Full entries go first, then replays. After those a run may still be opened, but with a reward of
 * 0. The allowance counts only runs that pay, so such runs never push it below zero.
 */
function nextEntry(left: Allowance, level: number): Pick<Run, 'entry' | 'reward'> {
  if (left.hak_kalan > 0) return { entry: 'tam', reward: FULL_REWARDS[level] };
  return { entry: 'tekrar', reward: left.tekrar_kalan > 0 ? REPLAY_REWARDS[level] : 0 };
}

/**
 * Every check comes before the first write to the runs, so a refused start leaves the unfinished
 * run open and takes no entry.
 */
async function openRun(call: PlayerCall<MissionStartBody>, unfinished: Run | undefined): Promise<Run> {
  const { db, now, body, player } = call;
  const { date, mission } = missionDay(now);
  if (await readSwitch(db, 'missionsClosed')) throw new Refusal(503, 'kapali');
  if (body.gun !== date || body.gorev !== mission) throw new Refusal(409, 'gun_degisti');
  // The player has to name the run that is given up. The refusal carries its sid, so the game can
  // either end that run or start again with it as `terk_sid`.
  if (unfinished && unfinished.sid !== body.terk_sid)
    throw new Refusal<OpenRunRefused>(409, 'acik_oturum', { sid: unfinished.sid });
  await limit(call.live, `missions:${player.uid}`, MOST_A_DAY, DAY).catch(onlyRefusals);
  // The row keeps its day and reward, so its entry stays used.
  if (unfinished) await changeRun(db, unfinished, { state: 'abandoned' });

  // 'konteyner' has no difficulties: a `mod` sent with it is ignored.
  const level = body.mod && mission !== 'konteyner' ? LEVELS[body.mod] : NORMAL;
  // The allowance is read before this row exists, so the first run of a day sees all three full
  // entries. The reward is fixed here, and a win pays what the row says.
  const run: Run = {
    sid: newId(call.server.draw, 24),
    uid: player.uid,
    istek: body.istek,
    day: date,
    mission,
    level,
    ...nextEntry(await allowanceOf(call, player.uid), level),
    opened: now,
    deadline: now + RESULT_ACCEPTED_FOR,
    state: 'open',
    nonce: null,
    offerEnds: null,
    doubledOn: null,
  };
  await db.insertInto('runs').values(run).execute();
  return run;
}

export const start = playerRoute({
  method: 'POST',
  path: 'gorevbasla',
  body: MissionStartBody,
  perMinute: 30,
  async handle(call): Promise<MissionStartReply> {
    const { db, now, body, player } = call;
    const open = await openRunOf(db, player.uid, now);
    // The same `istek` means that the start was repeated, perhaps because its answer got lost. It
    // gets the open run again, with no second entry taken and none of the checks in `openRun`.
    const run = open?.istek === body.istek ? open : await openRun(call, open);
    // The allowance is read again after the insert and includes the new run: the first start of a
    // day reports 2 full entries left.
    return {
      sid: run.sid,
      gun: run.day,
      gorev: run.mission,
      tip: run.entry,
      seviye: run.level,
      son_ts: run.deadline,
      serverNow: now,
      ...(await allowanceOf(call, player.uid)),
    };
  },
});
