/** Taking in a save. Nothing else on the server changes an account's coins or its revision. */

import { Type } from '@sinclair/typebox';
import { parseRecord } from '../../src/core/json';
import { dayAt } from '../../src/rules/day';
import { wholeCoins } from '../../src/rules/money';
import { zqSaveMerge } from '../../src/rules/save/merge';
import {
  type SaveBody,
  type SaveConflict,
  SavedProfile,
  type SaveReply,
  type SpendProof,
  type Sums,
} from '../../src/rules/wire/saves';
import { moveAnchor } from '../accounts/keys';
import { collectCredits } from '../coins/credits';
import { checkerOf } from '../frame/input';
import { blocksOf, takeSpace } from '../frame/limits';
import { Refusal } from '../frame/refusal';
import type { PlayerCall } from '../frame/routes';
import type { Player, Work } from '../frame/service';
import { readSwitch } from '../frame/switches';
import { bonusesAmong, isBonus, reachMilestone } from '../referral/rewards';
import { settleRefunds } from '../shop/refunds';
import { garageAdditions, summaryOf } from './garage';
import { savedProfile, spendProof } from './profile';
import { settleClaims } from './replays';
import { noteSize } from './sizes';
import { sumsOf, sumsWith } from './sums';
import { type SaveRow, storedSave, storeSave } from './tables';

/** Of a save, as it is sent and as it is merged. */
export const MOST_SAVE_BYTES = 128 * 1024;
const checkMerged = checkerOf(Type.Object({ save: SavedProfile }));
const FURTHEST_AHEAD = 1_000_000;
const SPENDS_KEPT = 32;
/** The replay table knows every chapter's levels up to this version of it. */
const REPLAY_TABLE = 5;

function conflictWith(stored: SaveRow, player: Player, sent: Sums | undefined): Refusal {
  const { rev, money, sid } = stored;
  const save = savedProfile(stored, player);
  const sums = sent && sumsOf(stored, sent.d);
  const hjs = spendProof(stored);
  return new Refusal<SaveConflict>(409, 'conflict', { rev, money, save, sid, revSrc: 'save', hjs, sums });
}

/** More saves than any device has made since the oldest backup that is still restored. */
const LEAP = 100_000;

/**
 * When a backup was restored that this save is the first to meet; 0 if it meets none. Only a restored backup leaves a
 * device ahead of the server; where nobody has noted the restoring, the start of this process stands in for it.
 */
async function restoredBefore({ db, server }: Work, stored: SaveRow | undefined, ahead: number): Promise<number> {
  // The server is stopped for a restoring: what has been saved since its start spares the question.
  if (ahead === 0 && (!stored || stored.at >= server.startedAt)) return 0;
  const restored = await readSwitch(db, 'restored');
  if (ahead > 0) return restored ?? server.startedAt;
  return stored && restored && stored.at < restored ? restored : 0;
}

/** A spend is known by its time and kind, and may have grown since it was last sent. */
function lastSpends(stored: SaveRow | undefined, sent: SaveBody['hj'] = []): string {
  if (!sent.length) return stored?.spends ?? '[]';
  const spends: SpendProof['l'] = stored ? spendProof(stored).l : [];
  for (const { t, a, k } of sent) {
    const known = spends.find(([time, , kind]) => time === t && kind === k);
    if (known) known[1] = Math.max(known[1], a);
    else spends.push([t, a, k]);
  }
  return JSON.stringify(spends.slice(-SPENDS_KEPT));
}

export async function acceptSave(call: PlayerCall<SaveBody>): Promise<SaveReply> {
  const { db, now, player, body } = call;
  const { uid } = player;
  const stored = await storedSave(db, uid);
  noteSize(call.server, uid, stored);
  const ahead = (body.rev ?? 0) - (stored?.rev ?? 0);
  if (stored && ahead < 0) throw conflictWith(stored, player, body.sums);
  if (ahead > FURTHEST_AHEAD) throw new Refusal(400, 'bad', { at: '/rev' });
  const restored = await restoredBefore(call, stored, ahead);
  // A device that is ahead has had what the backup still owed it.
  const hadUntil = ahead > 0 ? restored : 0;
  // Others may be further ahead: they must not replace this save, but meet a conflict.
  const rev = (body.rev ?? 0) + (restored ? LEAP : 1);

  const sent = body.save;
  const base = stored && parseRecord(stored.save);
  const merged = zqSaveMerge(base, { ...sent, nick: undefined, _rvk: { r: rev, k: 'c' } });
  const { save, rvDone } = await settleRefunds(db, uid, body, merged);
  const text = JSON.stringify(save);
  // Two that are each small enough may have nothing in common.
  if (Buffer.byteLength(text) > MOST_SAVE_BYTES) throw new Refusal(400, 'size');
  checkMerged({ save });
  noteSize(call.server, uid, { save: text });
  await takeSpace(call, blocksOf(text) - blocksOf(stored?.save ?? ''));

  const claimant = { uid, done: save.done, savedAt: stored?.at ?? now };
  const replays = await settleClaims(call, claimant, sent.sprClaims ?? []);
  await reachMilestone(call, { uid, money: body.money, done: save.done, hadUntil });
  const { money, paid, feeOpen } = await collectCredits(db, { uid, rev, money: wholeCoins(body.money), hadUntil });

  const spends = lastSpends(stored, body.hj);
  const sums = sumsWith(stored, body.sums);
  const row = { uid, rev, money, sid: body.sid ?? null, at: now, ...summaryOf(save), spends, sums, save: text };
  await storeSave(db, row, stored);
  if (body.anchor) await moveAnchor(call, body.anchor, uid);

  return {
    ok: 1,
    rev,
    money,
    credits: paid.filter((credit) => !isBonus(credit)).map(({ kind, amount }) => ({ k: kind, a: amount })),
    tahsilHata: feeOpen ? 1 : undefined,
    st: now,
    sg: dayAt(now),
    gpg: player.gpg ? 1 : 0,
    spReplayExtraOk: 1,
    spRxV: REPLAY_TABLE,
    // Nothing is owed for older levels, but the game pushes until it hears so.
    retroAck: sent.retro?.c,
    rvDone,
    ...replays,
    ...(await bonusesAmong(db, paid)),
    ...garageAdditions(save.gar, sent.gar),
  };
}
