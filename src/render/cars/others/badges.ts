/** The plates above an opponent, in camera space. */

import { clamp01 } from '../../../core/math';
import { MPR } from '../../../drive/netRace';
import { mpColor } from '../../../drive/racerColour';
import { mpName } from '../../../drive/racerName';
import type { Peer } from '../../../drive/racers';
import { disc, plate, polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { render } from '../../state';
import type { Roof } from '../roof';
import type { Placed } from './placed';

const LONGEST_NAME = 14;
/** The name's plate: how far its middle floats above the roof, its height, and what its width is made of. */
const PLATE = { rise: 12, h: 14, corner: 5, padding: 14, letter: 6.2 };
/** Stacked plates: from one middle to the next, and the gap between two at which the far one begins to rise. */
const STACK = { pitch: PLATE.h + 2, approach: 24 };
/** How far a car's cabin reaches to either side of its plate's middle. */
const CABIN_REACH = 40;
/** Outside a room nobody has a colour, and the grey of strangers is hard to read on the plate. */
const BOT_NAME = '#dfe6f0';
const POINTER = [-3, 7, 3, 7, 0, 10];
/** Seconds for which a bot shows that a speed camera has caught it, and those of the camera's flash. */
const CAUGHT_SHOWS = 1.6;
const FLASH_LASTS = 0.3;

const nameOf = (uid: string) => mpName(uid).slice(0, LONGEST_NAME);
const plateWidth = (name: string) => PLATE.padding + PLATE.letter * name.length;

/** A plate's middle and width, which is 0 over the own car: it has no plate. */
interface Spot {
  x: number;
  y: number;
  w: number;
}

interface Badge extends Spot {
  uid: string;
  peer: Peer | null;
  opacity: number;
}

/** This frame's plates, far to near, are the first `count`; the records are used again. */
const badges: Badge[] = [];
let count = 0;

function addSpot(x: number, y: number, w: number, uid: string, peer: Peer | null): void {
  badges[count] ??= { x, y, w, uid, peer, opacity: 1 };
  const badge = badges[count++];
  badge.x = x;
  badge.y = y - PLATE.rise;
  badge.w = w;
  badge.uid = uid;
  badge.peer = peer;
  badge.opacity = render.RC_GA;
}

/** Notes an opponent's plate. It is drawn by `drawBadges`, after all cars. */
export function addBadge({ x, y, scale }: Placed, roof: Roof, uid: string, peer: Peer): void {
  addSpot(x + roof.x * scale, y + roof.y * scale, plateWidth(nameOf(uid)), uid, peer);
}

/** Notes where the own car's roof is, which no plate may cover either. */
export const addOwnRoof = (x: number, y: number): void => addSpot(x, y, 0, '', null);

/** 1 while two middles are within `reach` of each other, and down to 0 as they draw apart. */
const abreast = (a: Spot, b: Spot, reach: number): number =>
  clamp01(1 - (Math.abs(a.x - b.x) - reach) / STACK.approach);

/** A plate that would lie on a farther car rises to that car's own plate. */
function clearFarCars(plates: readonly Spot[], length: number): void {
  for (let near = length - 1; near > 0; near--) {
    const spot = plates[near];
    for (let far = near - 1; far >= 0; far--) {
      const other = plates[far];
      spot.y -= Math.max(0, spot.y - other.y) * abreast(spot, other, spot.w / 2 + CABIN_REACH);
    }
  }
}

/** Lifts the first `length` plates clear of the farther cars and of the nearer plates, by degrees as they draw level. */
export function stackPlates(plates: readonly Spot[], length: number): void {
  clearFarCars(plates, length);
  for (let far = length - 2; far >= 0; far--) {
    const spot = plates[far];
    for (let near = length - 1; near > far; near--) {
      const other = plates[near];
      if (!other.w) continue;
      spot.y -= Math.max(0, spot.y - other.y + STACK.pitch) * abreast(spot, other, (spot.w + other.w) / 2);
    }
  }
}

const caughtLately = ({ rdF = 0 }: Peer) => rdF > 0 && S.time >= rdF && S.time - rdF < CAUGHT_SHOWS;

/** Beside the name of a bot that slows for a speed camera, or has just been caught by one. */
function drawCameraMark(peer: Peer, w: number): void {
  const caught = caughtLately(peer);
  if (!caught && !peer.rdS) return;
  if (caught && Math.sin(14 * S.time) <= 0) shell.ctx.globalAlpha *= 0.55;
  const left = w / 2 + 2;
  plate(caught ? '#c0392b' : 'rgba(10,13,19,0.85)', left, -PLATE.h / 2, 18, PLATE.h, PLATE.corner);
  if (!caught) strokePath('#ffd166', 1.2);
  label('📸', left + 9, 0, font(10), '#fff');
}

function drawBadge(badge: Badge): void {
  const { uid, peer, w } = badge;
  if (!peer) return;
  const ctx = standAt(badge.x, badge.y);
  ctx.globalAlpha = badge.opacity;
  plate('rgba(10,13,19,0.78)', -w / 2, -PLATE.h / 2, w, PLATE.h, PLATE.corner);
  strokePath('rgba(170,185,208,0.45)', 0.8);
  polygon(mpColor(uid), POINTER);
  label(nameOf(uid), 0, 0.4, boldFont(10), MPR.on ? mpColor(uid) : BOT_NAME, 'center', w - 8);
  if (!MPR.on) drawCameraMark(peer, w);
  ctx.restore();
}

export function drawBadges(): void {
  const length = count;
  count = 0;
  stackPlates(badges, length);
  for (let i = 0; i < length; i++) drawBadge(badges[i]);
}

/** The flash on a bot that a speed camera has just caught. */
export function drawCameraFlash({ C, y, scale, middleX }: Placed, peer: Peer): void {
  const age = S.time - (peer.rdF ?? 0);
  if (!caughtLately(peer) || age >= FLASH_LASTS) return;
  const { ctx } = shell;
  ctx.save();
  ctx.globalAlpha = render.RC_GA * 0.85 * (1 - age / FLASH_LASTS);
  disc('#fff', middleX, y + (C.H / 2 - C.oy) * scale, Math.max(18, 0.6 * C.W * scale));
  ctx.restore();
}
