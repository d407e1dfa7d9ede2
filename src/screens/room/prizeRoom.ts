/** The room of a prize race: the two who race for the pot, the countdown, and the rules. */

import { drawAvatar } from '../../account/avatars';
import { AVA } from '../../account/state';
import { hexA } from '../../core/color';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { clamp01, TAU } from '../../core/math';
import { MPL, type RoomPlayer } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { crewScene } from '../../league/crew/scene';
import { crewTap, crewTick } from '../../league/crew/speech';
import { leavePrizeRoom, prizeRoomDist, prizeRoomTick } from '../../league/prizes/room';
import { PRIZE_ALONE_S, PRIZE_AUTO_S } from '../../league/prizes/terms';
import { CREW, PRIZE, PRIZE_WIN } from '../../league/state';
import { ligDistanceText } from '../../league/texts';
import { MPB_BACK } from '../../multiplayer/state';
import { framed } from '../../shell/draw/panels';
import { arc } from '../../shell/draw/shapes';
import { write, writeFitted } from '../../shell/draw/text';
import { textLine } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { TOAST } from '../../shell/toast';
import { menuButton, screenBg } from '../../shell/widgets/buttons';
import { myZQR } from '../../vehicle/rating';
import { sayRules } from '../lobby/prizePanel';

/**
 * Both cards and the gap are centred together. At a width of 1000 the first starts at 500 - 30 -
 * 300 = 170 and the second at 170 + 360 = 530.
 */
const CARD = { w: 300, h: 64, y: 70, gap: 60 };
const LONGEST_NAME = 14;

function drawCard(player: RoomPlayer | undefined, seat: 0 | 1): void {
  const left = shell.DW / 2 - CARD.gap / 2 - CARD.w;
  const r: Rect = { x: left + seat * (CARD.w + CARD.gap), y: CARD.y, w: CARD.w, h: CARD.h };
  const mine = player?.uid === MP.you;
  const colour = !player ? INK.line : mine ? INK.teal : INK.orange;
  framed(r, 12, player ? hexA(colour, 0.08) : INK.well, colour, 2);
  if (!player) {
    write(_L('rakip bekleniyor…'), r.x + r.w / 2, r.y + r.h / 2, font(14), INK.grey, 'center');
    return;
  }
  // A missing or zero `pd` falls back to the own rating on the own card, and to a question mark on
  // the rival's.
  const rating = player.pd || (mine ? myZQR() : '?');
  drawAvatar(r.x + 36, r.y + 32, 23, mine ? AVA.i : player.av, colour);
  // Spreading the name cuts it by whole code points, so a simple emoji at the limit is not split
  // in half.
  write(
    [...player.name].slice(0, LONGEST_NAME).join(''),
    r.x + 70,
    r.y + 23,
    boldFont(18),
    INK.white,
    'left',
    r.w - 82,
  );
  write(`${mine ? _L('SEN · ') : _L('RAKİP · ')}ZQR ${rating}`, r.x + 70, r.y + 45, boldFont(12), colour);
}

/**
 * Rounds up, so 0.2 s still reads 1, and a time that has run past its end reads 0.
 */
const secondsOf = (left: number): number => Math.max(0, Math.ceil(left));

function drawStatus(full: boolean): void {
  // `PRIZE.autoT` holds the time left, while `PRIZE.aloneT` holds the time already waited and must
  // be subtracted from its limit.
  const left = secondsOf(full ? PRIZE.autoT : PRIZE_ALONE_S - PRIZE.aloneT);
  const text = full
    ? `${_L('Yarış ')}${left}${_L(' sn içinde başlıyor — kuralları oku')}`
    : `${_L('Rakip odaya bağlanıyor… (')}${left}${_L(' sn içinde gelmezse iade)')}`;
  writeFitted(text, shell.DW / 2, 160, 16, full ? INK.green : INK.grey, 'center', shell.DW - 60);
  const road = ligDistanceText(_T('{km} km · 3 şerit · Gece trafiği · Nitro çantandan düşer'), prizeRoomDist());
  textLine(road, shell.DW / 2, 184, shell.DW - 60, 13, INK.grey, 'center');
}

/** The pot, in a ring that empties until the start. */
function drawPot(full: boolean): void {
  // The ring is centred in the space to the right of `bubbleEnd`. At a width of 1000 that edge is
  // 182 + 440 = 622, which puts the centre at (636 + 1000) / 2 = 818. From about 1068 on, the cap
  // of 470 holds the edge still.
  const bubbleEnd = 182 + Math.min(0.44 * shell.DW, 470);
  const x = (bubbleEnd + 14 + shell.DW) / 2;
  const y = 350;
  const share = full ? clamp01(PRIZE.autoT / PRIZE_AUTO_S) : 1;
  const colour = full ? INK.gold : INK.line;
  arc('rgba(255,255,255,0.07)', 10, x, y, 92, 0, TAU);
  // Starts at the top, a quarter turn before angle 0. A share of 1 ends at 0.75 of a turn and
  // closes the ring; 0.5 ends at 0.25, straight down, so half is left.
  arc(colour, 10, x, y, 92, -TAU / 4, TAU * (share - 0.25));
  write(full ? String(secondsOf(PRIZE.autoT)) : '…', x, y - 14, boldFont(58), full ? INK.white : INK.grey, 'center');
  write(_L('KAZANAN ALIR'), x, y + 28, boldFont(10), INK.grey, 'center', 150);
  write(`🪙 ${fmtMoney(PRIZE_WIN)}`, x, y + 48, boldFont(18), INK.gold, 'center');
}

/**
 * Drawing also moves the room's time on: `crewTick` and `prizeRoomTick` are called from here with
 * the frame's time. The latter comes last, so the status line and the ring show the same
 * `PRIZE.autoT` within a frame.
 */
export function drawPrizeRoom(): void {
  // Found by uid and not by position, so the own card is on the left whatever the order of the
  // list.
  const own = MPL.players.find(({ uid }) => uid === MP.you);
  const rival = MPL.players.find(({ uid }) => uid !== MP.you);
  const full = MPL.players.length >= 2;
  screenBg();
  menuButton(MPB_BACK, _L('← AYRIL'), INK.orange, 14);
  // Most players come with the notice of the fee, which stands here too.
  if (TOAST.ttl === 0) writeFitted(_L('🏙 SOKAK YARIŞI'), shell.DW / 2, 32, 22, INK.gold, 'center', shell.DW - 320);
  drawCard(own, 0);
  drawCard(rival, 1);
  write('VS', shell.DW / 2, CARD.y + CARD.h / 2, boldFont(24), INK.gold, 'center');
  drawStatus(full);
  drawPot(full);
  // Tested on every draw, so the rules are not begun again while `CREW` is already on for this
  // room.
  if (!CREW.on || CREW.where !== 'room') sayRules('room');
  crewTick(shell.FDT);
  crewScene('room');
  prizeRoomTick(shell.FDT);
}

export function prizeRoomTap(at: Point): void {
  // The crew gets the tap first; if it takes it, the back button beneath does not react.
  if (!crewTap(at) && inRect(at, MPB_BACK)) leavePrizeRoom();
}
