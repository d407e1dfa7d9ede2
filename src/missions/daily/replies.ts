/** Asking the mission server, and reading what it says. Every number is checked. */

import { askServer } from '../../account/server';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, isOneOf, listOf, textOf, type Unchecked } from '../../core/json';
import { DAY_MS } from '../../rules/day';
import type {
  Allowance,
  EntryKind,
  MissionEndReply,
  MissionStartReply,
  MissionStatusReply,
} from '../../rules/wire/missions';
import type { Address, AnswerTo } from '../../rules/wire/replies';
import { gorevTurOk } from './gates';
import type { MissionStatus, Run, Verdict } from './types';

/** Full entries in a day, unless the server says otherwise. */
export const GOREV_TAM_HAK = 3;
const GOREV_ZAMAN_MS = 20_000;
const MOST_COINS = 16_000;

/** Status 0 means that nothing came; `bozuk`, that the body could not be read. */
export interface Reply<A extends Address> {
  st: number;
  j: Unchecked<AnswerTo<A>>;
  bozuk: boolean;
}

/** One try; without a body it is a GET. Never fails. */
export async function gorevIstek<A extends Address>(yol: A, govde?: object): Promise<Reply<A>> {
  const { status, body } = await askServer(yol, { json: govde, ms: GOREV_ZAMAN_MS });
  return { st: status, j: fieldsOf<AnswerTo<A>>(body), bozuk: !body };
}

export const isRunId = (value: unknown): value is string => /^[a-z0-9]{16,32}$/.test(textOf(value));

export function gorevSayi(value: unknown, max: number): number | null {
  return typeof value === 'number' && value >= 0 && value <= max ? Math.trunc(value) : null;
}

export const coinsIn = (value: unknown): number => gorevSayi(value, MOST_COINS) ?? 0;
const flag = (value: unknown): 0 | 1 => (value === 1 ? 1 : 0);
const entryIn = (j: { tip: unknown }): EntryKind => (j.tip === 'tekrar' ? 'tekrar' : 'tam');

const gorevReklamSay = (value: number): number => (value === 1 || value === 2 ? value : 0);

/** What is left today. An older server says only whether there is an ad multiplication (`reklam_kalan`). */
export type Left = Unchecked<Allowance> & { reklam_kalan?: unknown };

/** The ad multiplications left. */
export function gorevReklamHak(j: Left): number {
  return typeof j.reklam_hak === 'number' ? gorevReklamSay(j.reklam_hak) : flag(j.reklam_kalan);
}

const gorevCarpanAl = (value: unknown): number => (isOneOf([3, 4, 5], value) ? value : 2);

export function statusIn(j: Unchecked<MissionStatusReply> & { reklam_sinirsiz?: unknown }): MissionStatus | null {
  const { on, gun, gorev } = j;
  if ((on !== 0 && on !== 1) || typeof gun !== 'string' || typeof gorev !== 'string') return null;
  const [full, replay] = [listOf(j.sev_odul), listOf(j.sev_tekrar)];
  const byLevel = (coins: unknown[]) => [0, 1, 2].map((level) => coinsIn(coins[level]));
  return {
    on,
    gun: gun.slice(0, 10),
    gorev: gorev.slice(0, 16),
    hak: gorevSayi(j.hak, 99) || GOREV_TAM_HAK,
    hak_kalan: gorevSayi(j.hak_kalan, 99) ?? 0,
    tekrar_kalan: gorevSayi(j.tekrar_kalan, 999) ?? 0,
    reklam_kalan: gorevReklamHak(j),
    reklam_on: flag(j.reklam_on),
    odul: gorevSayi(j.odul, 1e6) ?? 0,
    tekrar_odul: gorevSayi(j.tekrar_odul, 1e6) ?? 0,
    yenilenme: gorevSayi(j.yenilenme, 9e15) ?? 0,
    sevOn: full.length === 3 && replay.length === 3 ? flag(j.seviye_on) : 0,
    sevOdul: byLevel(full),
    sevTekrar: byLevel(replay),
    carpan: gorevCarpanAl(j.reklam_carpan),
    sinirsiz: flag(j.reklam_sinirsiz),
  };
}

/** How far the server's clock is ahead of the device's by this reply, or else `known`. */
export function skewIn({ serverNow }: { serverNow?: unknown }, known: number): number {
  const now = wallNow();
  return finite(serverNow, now + known) - now;
}

export function runIn(j: Unchecked<MissionStartReply>, uid: string, skew: number): Run {
  return {
    sid: textOf(j.sid),
    uid,
    gun: textOf(j.gun),
    gorev: gorevTurOk(j.gorev) ? j.gorev : 'polis',
    tip: entryIn(j),
    sev: isOneOf([0, 1, 2], j.seviye) ? j.seviye : -1,
    son: finite(j.son_ts, wallNow() + skew + DAY_MS),
    sk: skewIn(j, skew),
  };
}

export function verdictIn(j: Unchecked<MissionEndReply>): Verdict {
  const { nonce, son } = fieldsOf<NonNullable<MissionEndReply['teklif']>>(j.teklif);
  const offered = typeof nonce === 'string' && /^[a-z0-9]{16}$/.test(nonce) && typeof son === 'number';
  return {
    ok: flag(j.ok),
    odul: coinsIn(j.odul),
    tip: entryIn(j),
    hak_kalan: gorevSayi(j.hak_kalan, 99),
    reklam_kalan: gorevReklamHak(j),
    carpan: gorevCarpanAl(j.carpan),
    reklam_ek: coinsIn(j.reklam_ek),
    teklif: offered ? { nonce, son } : null,
  };
}
