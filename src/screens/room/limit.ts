/** The room's rating limit: the host's proposals, and the vote on them. */

import { inRect, type Point } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost, mpRealPlayers } from '../../drive/seats';
import { _L } from '../../i18n/text';
import { roomZqrLim } from '../../multiplayer/ratingLimit';
import { MPV } from '../../multiplayer/state';
import { mpVoteResolve, mpVoteTally } from '../../multiplayer/votes/limit';
import { ZQR_LIMS } from '../../rules/rating';
import { fading, framed } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { myZQR, zqrLimStr } from '../../vehicle/rating';
import { rmLimRect, rmVoteBanner, rmVoteBtn, rmVoteNo, rmVoteYes } from './layout';

/** The limit that the host is about to propose. */
const proposal = (): number | null => (MPV.pick === null || MPV.on ? null : ZQR_LIMS[MPV.pick]);

function limitText(over: boolean): string {
  const text = `${_L('⚖ ODA SINIRI: MAKS ZQR ')}${zqrLimStr(roomZqrLim())}${_L(' · SENİN: ')}${myZQR()}`;
  if (over) return text + _L(' ⚠ LİMİT ÜSTÜ — araç değiştir!');
  return mpIsHost() && !MPV.on ? text + _L('  (dokun → değiştir)') : text;
}

export function drawLimit(): void {
  // The vote's banner tells it meanwhile, and lies over its place.
  if (MPV.on) return;
  const r = rmLimRect();
  const proposed = proposal();
  const over = proposed === null && myZQR() > roomZqrLim();
  const colour = over ? INK.red : proposed === null ? '#aab6c8' : INK.gold;
  const text =
    proposed === null
      ? limitText(over)
      : `${_L('⚖ ÖNERİ: MAKS ZQR ')}${zqrLimStr(proposed)}${_L('  (dokun → sıradaki)')}`;
  const room = r.w - 20 - (proposed === null ? 0 : rmVoteBtn().w + 8);
  framed(r, 8, '#0b111b', over ? INK.red : proposed === null ? INK.faintLine : INK.gold, 1.3);
  writeFitted(text, r.x + 10, r.y + r.h / 2, 12, colour, 'left', room);
  if (proposed !== null) menuButton(rmVoteBtn(), _L('🗳 OYLAT'), INK.gold, 11);
}

/** The limits in turn, without the one in force; past the last there is no proposal. */
function pickNext(): void {
  const from = MPV.pick === null ? 0 : MPV.pick + 1;
  const next = ZQR_LIMS.findIndex((limit, i) => i >= from && limit !== roomZqrLim());
  MPV.pick = next < 0 ? null : next;
}

/** Puts the proposal to the vote. Alone, the host decides. */
function propose(limit: number): void {
  MPV.pick = null;
  MPL.err = '';
  MP.send(mpRealPlayers().length > 1 ? { t: 'zqrp', v: limit } : { t: 'zqrs', v: limit, ok: 1 });
}

/** True when the host has tapped the limit. */
export function tapLimit(at: Point): boolean {
  const proposed = proposal();
  if (MPV.on || !inRect(at, rmLimRect())) return false;
  if (proposed !== null && inRect(at, rmVoteBtn())) propose(proposed);
  else pickNext();
  return true;
}

const hasVoted = (): boolean => MPV.votes[MP.you] !== undefined;

/** The running vote. Its time passes while the room is on show. */
export function drawVote(): void {
  if (!MPV.on) return;
  MPV.t -= shell.FDT;
  if (MPV.t <= 0) mpVoteResolve();
  const r = rmVoteBanner();
  const { n, yes } = mpVoteTally();
  const seconds = Math.max(0, Math.ceil(MPV.t));
  const change = `${zqrLimStr(roomZqrLim())} → ${zqrLimStr(MPV.prop)}`;
  const room = r.w - (mpIsHost() ? 28 : 224);
  framed(r, 12, fading(r, '#2b2410'), INK.gold, 2);
  writeFitted(
    `${_L('⚖ ODA SINIRI: MAKS ZQR ')}${change} · ${seconds}${_L(' sn')}`,
    r.x + 14,
    r.y + 15,
    13,
    INK.gold,
    'left',
    room,
  );
  write(
    `${_L('EVET ')}${yes} / ${n}${_L(' (salt çoğunluk gerekir)')}`,
    r.x + 14,
    r.y + 33,
    boldFont(11),
    INK.white,
    'left',
    room,
  );
  if (mpIsHost()) return;
  if (hasVoted()) {
    const mine = MPV.votes[MP.you] === 1;
    const text = mine ? _L('✔ OYUN: EVET') : _L('✘ OYUN: HAYIR');
    write(text, r.x + r.w - 14, r.y + r.h / 2, boldFont(13), mine ? INK.green : INK.red, 'right');
    return;
  }
  menuButton(rmVoteYes(), _L('✔ EVET'), INK.green, 13);
  menuButton(rmVoteNo(), _L('✘ HAYIR'), INK.red, 13);
}

/** True when a guest has cast his vote. */
export function tapVote(at: Point): boolean {
  if (!MPV.on || mpIsHost() || hasVoted()) return false;
  const yes = inRect(at, rmVoteYes());
  if (!yes && !inRect(at, rmVoteNo())) return false;
  MPV.votes[MP.you] = yes ? 1 : -1;
  MP.send({ t: 'zqrv', ok: yes ? 1 : 0 });
  return true;
}
