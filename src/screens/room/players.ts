/** The room's left side: who is here, the own car, and whom and what to add. */

import { drawAvatar } from '../../account/avatars';
import { AVA, CLOUD } from '../../account/state';
import { hexA } from '../../core/color';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { own } from '../../core/json';
import { MPL, type RoomPlayer } from '../../drive/netRace';
import { mpColor } from '../../drive/racerColour';
import { MP } from '../../drive/racers';
import { mpBotsOnly, mpIsHost } from '../../drive/seats';
import { NITRO_MAX } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { _L } from '../../i18n/text';
import { cardOpen } from '../../league/friends/card';
import { MOST_BOTS, mpBotAdd, mpBotClear } from '../../multiplayer/bots/roster';
import { odaEkranAdi } from '../../multiplayer/hostSettings';
import { mplOwned } from '../../multiplayer/lobby/ownCars';
import { mpSeriesStr } from '../../multiplayer/race/series';
import { plyZqr, roomZqrLim } from '../../multiplayer/ratingLimit';
import { MPS } from '../../multiplayer/state';
import { TIERS } from '../../rules/rating';
import { roundRect } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { label, writeCentred, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { C_LABEL, CARS } from '../../vehicle/cars';
import { myTier, myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import {
  RM_BOT,
  RM_CAR,
  RM_CARL,
  RM_CARR,
  RM_NOS,
  RM_PINV,
  rmSlotKickRect,
  rmSlotNickRect,
  rmSlotRect,
} from './layout';
import { KICKW } from './state';

/**
 * Each number is both an index into `MPL.players` and a row for `rmSlotRect`. The last row ends at
 * 92 + 56 * 3 + 50 = 310, just above the own car at 314, so a fifth seat would not fit this
 * layout.
 */
const SEATS = [0, 1, 2, 3];
const HEADING = { x: 28, y: 76 };

const isMe = ({ uid }: RoomPlayer): boolean => uid === MP.you;
/**
 * While `MPL.host` is empty, the first player in the list counts as the host.
 */
const isHost = ({ uid }: RoomPlayer): boolean => uid === (MPL.host || MPL.players[0]?.uid);
/** The host may send out everybody but himself and his bots. */
const mayKick = (player: RoomPlayer): boolean => mpIsHost() && !player.bot && !isMe(player);

function drawEmptySlot(r: Rect): void {
  const { ctx } = shell;
  roundRect(r.x, r.y, r.w, r.h, 12);
  ctx.fillStyle = 'rgba(20,26,36,0.45)';
  ctx.fill();
  ctx.strokeStyle = INK.line;
  ctx.lineWidth = 1.4;
  ctx.setLineDash([7, 6]);
  ctx.stroke();
  // The dash pattern stays on the shared context, so without this reset later outlines would be
  // dashed too.
  ctx.setLineDash([]);
  // Few phones have a font with the wide plus.
  writeCentred(_L('＋ boş — dokun → DAVET ET').replace('＋', '+'), r, 13, INK.grey);
}

/**
 * Joins whatever applies to the player into one line; an entry that does not apply is falsy and
 * filtered out. The own car comes from `vehicle.CAR` instead of the room's list, so a change shows
 * at once.
 */
function tagsOf(player: RoomPlayer): string {
  const car = isMe(player) ? vehicle.CAR : player.car;
  const rating = plyZqr(player);
  return [
    isMe(player) && _L('(SEN)'),
    isHost(player) && _L('★ EV SAHİBİ'),
    player.bot && _L('🤖 BOT'),
    rating > 0 && `⚡${rating}`,
    car && own(CARS, car) && `🚗 ${C_LABEL(car)}`,
  ]
    .filter(Boolean)
    .join('  ');
}

/** Whether a guest is ready, and what he is doing if he is elsewhere. */
function readinessOf(player: RoomPlayer): string {
  // 'oda' stands for being in the room itself, so only another activity is added after the
  // readiness.
  const doing = isMe(player) ? odaEkranAdi() : player.st;
  const ready = player.rdy ? _L('✔ HAZIR') : _L('⌛ hazır değil');
  return doing && doing !== 'oda' ? `${ready}  ·  ${_L(doing)}` : ready;
}

function drawPlayer(player: RoomPlayer, r: Rect, kickable: boolean): void {
  const colour = mpColor(player.uid);
  const host = isHost(player);
  const wins = MPS.on ? ` ★${MPS.wins[player.uid] ?? 0}` : '';
  // The ✕ button begins 42 units before the slot's right edge. A kickable player's text therefore
  // ends 50 before it, which leaves a gap of 8; otherwise the margin is 12.
  const right = r.x + r.w - (kickable ? 50 : 12);
  const over = plyZqr(player) > roomZqrLim();
  const state = player.bot || host ? '' : readinessOf(player);
  // Room kept free at the right of the name. For a kickable guest the text runs from 82 to 326, so
  // 244 - 128 = 116 units remain for the name and its wins. The host and bots have no readiness
  // text and give up this room only when they are over the limit.
  const stateRoom = state || over ? 128 : 0;
  const nameX = r.x + 58;
  framed(r, 12, hexA(colour, isMe(player) ? 0.13 : 0.06), hexA(colour, 0.7), 1.4);
  drawAvatar(r.x + 29, r.y + r.h / 2, 18, isMe(player) ? AVA.i : player.av, colour);
  writeFitted(player.name.slice(0, 14) + wins, nameX, r.y + 17, 14, INK.white, 'left', right - nameX - stateRoom);
  // The tags share their line with the warning about the limit, so they give up 92 units for its
  // 88 and a small gap.
  writeFitted(
    tagsOf(player),
    nameX,
    r.y + 36,
    10.5,
    host ? INK.gold : INK.grey,
    'left',
    right - nameX - (over ? 92 : 0),
    font,
  );
  if (state) writeFitted(state, right, r.y + 16, 11, player.rdy ? INK.green : INK.grey, 'right', stateRoom);
  if (over) writeFitted(_L('⚠ LİMİT ÜSTÜ'), right, r.y + 36, 10, INK.red, 'right', 88);
}

function drawSlot(seat: number): void {
  const r = rmSlotRect(seat);
  const player = MPL.players[seat];
  if (!player) {
    drawEmptySlot(r);
    return;
  }
  const kickable = mayKick(player);
  drawPlayer(player, r, kickable);
  // Drawn after the player so that it lies on top of the slot's frame.
  if (kickable) menuButton(rmSlotKickRect(seat), '✕', INK.red, 13);
}

function drawOwnCar(): void {
  const [tier, , colour] = TIERS[myTier()];
  // The arrows take the tier's colour only when there is another car to change to.
  const arrows = mplOwned().length > 1 ? colour : INK.dim;
  const middle = RM_CAR.y + RM_CAR.h / 2;
  const text = `🚗 ${C_LABEL(vehicle.CAR)}  [${tier}·${myZQR()}]`;
  framed(RM_CAR, 12, hexA(colour, 0.1), colour, 1.5);
  label('◀', RM_CARL.x + RM_CARL.w / 2, middle, boldFont(18), arrows);
  label('▶', RM_CARR.x + RM_CARR.w / 2, middle, boldFont(18), arrows);
  // The text keeps 50 units free on both sides, since the arrows' areas reach 45 units into the
  // card.
  writeFitted(text, RM_CAR.x + RM_CAR.w / 2, middle, 15, colour, 'center', RM_CAR.w - 100);
}

/**
 * The label has to follow the same two tests as `tapBots`: closed unless `mpBotsOnly()`, and
 * removing instead of adding once `MOST_BOTS` is reached. Change one and the button would announce
 * something other than what it does.
 */
function botText(): string {
  if (!mpBotsOnly()) return _L('🤖 BOT EKLE — gerçek rakip varken kapalı');
  // Ends with the bracket that both labels below leave open.
  const count = `${MPL.bots.length}/${MOST_BOTS})`;
  return (MPL.bots.length >= MOST_BOTS ? _L('🤖 BOTLARI ÇIKAR (') : _L('🤖 BOT EKLE (')) + count;
}

function nitroText(): string {
  return NITROD.left < 1 ? _L('🔵 NİTRO BİTTİ — dokun, al') : `${_L('🔵 NİTRO ')}${NITROD.left}/${NITRO_MAX}`;
}

export function drawPlayers(): void {
  const series = MPS.on ? `${_L('   ⚔ SERİ ')}${mpSeriesStr()}${MPS.done ? _L(' · BİTTİ') : ''}` : '';
  const heading = `${_L('OYUNCULAR (')}${MPL.players.length}/${SEATS.length})${series}`;
  writeFitted(heading, HEADING.x, HEADING.y, 14, INK.white, 'left', 344);
  SEATS.forEach(drawSlot);
  drawOwnCar();
  menuButton(RM_PINV, _L('👥 OYUNCU DAVET ET'), INK.teal, 13);
  menuButton(RM_BOT, botText(), mpBotsOnly() ? INK.blue : INK.dim, 13);
  menuButton(RM_NOS, nitroText(), NITROD.left < 1 ? INK.red : INK.blue, 13);
}

/** True when a player's slot has taken the tap. `invite` is what an empty one does. */
export function tapSlots(at: Point, invite: () => void): boolean {
  // Rows are 50 high and 56 apart, so a tap in the 6 units between two of them hits no slot and is
  // left to others.
  const seat = SEATS.find((each) => inRect(at, rmSlotRect(each)));
  if (seat === undefined) return false;
  const player = MPL.players[seat];
  if (!player) invite();
  else if (mayKick(player) && inRect(at, rmSlotKickRect(seat))) {
    // Nobody is sent out here; the tap only records in `KICKW` who is meant, by uid and name, not
    // by seat.
    Object.assign(KICKW, { on: true, uid: player.uid, ad: player.name });
  } else if (!player.bot && inRect(at, rmSlotNickRect(seat))) {
    // The own card is opened with the account's `CLOUD.uid`, another player's with his uid from
    // the room. Bots have no card to open.
    void cardOpen('', isMe(player) ? CLOUD.uid : player.uid, 'mproom');
  }
  // A tap inside a slot is used up even when nothing came of it, as with a bot's slot.
  return true;
}

/** Adds a bot, or removes all three. */
export function tapBots(): void {
  // The button stays on show in its dim colour while bots are not allowed, so the tap has to be
  // refused here.
  if (!mpBotsOnly()) return;
  if (MPL.bots.length >= MOST_BOTS) mpBotClear(_L('Botlar çıkarıldı.'));
  else {
    mpBotAdd();
    MPL.err = '';
  }
}
