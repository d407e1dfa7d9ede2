/** The plates above an opponent, in camera space. */

import { mpColor } from '../../../multiplayer/racerColour';
import { mpName } from '../../../multiplayer/racerName';
import type { Peer } from '../../../multiplayer/state';
import { MPR } from '../../../multiplayer/state';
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
/** Outside a room nobody has a colour, and the grey of strangers is hard to read on the plate. */
const BOT_NAME = '#dfe6f0';
const POINTER = [-3, 7, 3, 7, 0, 10];
/** Seconds for which a bot shows that a speed camera has caught it, and those of the camera's flash. */
const CAUGHT_SHOWS = 1.6;
const FLASH_LASTS = 0.3;

const nameOf = (uid: string) => mpName(uid).slice(0, LONGEST_NAME);
const plateWidth = (name: string) => PLATE.padding + PLATE.letter * name.length;

/** Saves the context and moves it to the middle of the name's plate. */
const aboveRoof = ({ x, y, scale }: Placed, roof: Roof) => standAt(x + roof.x * scale, y + roof.y * scale - PLATE.rise);

export function drawNameBadge(placed: Placed, roof: Roof, uid: string): void {
  const name = nameOf(uid);
  const width = plateWidth(name);
  const ctx = aboveRoof(placed, roof);
  plate('rgba(10,13,19,0.78)', -width / 2, -PLATE.h / 2, width, PLATE.h, PLATE.corner);
  polygon(mpColor(uid), POINTER);
  label(name, 0, 0.4, boldFont(10), MPR.on ? mpColor(uid) : BOT_NAME, 'center', width - 8);
  ctx.restore();
}

/** A bot that slows for a speed camera, or has just been caught by one. */
export function drawRadarBadge(placed: Placed, roof: Roof, uid: string, { rdF = 0, rdS }: Peer): void {
  const age = S.time - rdF;
  const caught = rdF > 0 && age >= 0 && age < CAUGHT_SHOWS;
  if (!caught && !rdS) return;
  const { ctx } = shell;
  const { C, y, scale } = placed;
  ctx.save();
  if (caught && age < FLASH_LASTS) {
    ctx.globalAlpha = render.RC_GA * 0.85 * (1 - age / FLASH_LASTS);
    disc('#fff', placed.middleX, y + (C.H / 2 - C.oy) * scale, Math.max(18, 0.6 * C.W * scale));
  }
  ctx.globalAlpha = render.RC_GA * (caught && Math.sin(14 * S.time) <= 0 ? 0.55 : 1);
  const left = plateWidth(nameOf(uid)) / 2 + 2;
  aboveRoof(placed, roof);
  plate(caught ? '#c0392b' : 'rgba(10,13,19,0.85)', left, -PLATE.h / 2, 18, PLATE.h, PLATE.corner);
  if (!caught) strokePath('#ffd166', 1.2);
  label('📸', left + 9, 0, font(10), '#fff');
  ctx.restore();
  ctx.restore();
}
