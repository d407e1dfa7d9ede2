/** A map of the next kilometre of every lane, above the right-hand lane buttons. */

import type { Rect } from '../../core/geometry';
import { clamp, clamp01 } from '../../core/math';
import { laneBtnR } from '../../drive/laneButtons';
import { LNS } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { trfPos } from '../../drive/traffic';
import { _L } from '../../i18n/text';
import { box, disc, line, plate } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { screenPicture } from '../../shell/keptPicture';
import { S } from '../../vehicle/state';
import { laneDirt } from '../lanes';
import { glassPanel } from './materials';
import { blink, PALE } from './style';

export const STRIP_FILL = 'rgba(10,13,19,0.92)';
const REACH = 1000;
/** Metres behind the player up to which a car stays on the map, and ahead within which it is marked as near. */
const BEHIND = { plain: 4, siren: 90 };
const NEAR = 150;
const LANE_LOOKS = {
  own: { band: 'rgba(78,163,205,0.28)', line: '#8fd0ee', width: 2 },
  dirt: { band: 'rgba(150,112,62,0.30)', line: 'rgba(170,130,80,0.8)', width: 1.2 },
  paved: { band: 'rgba(90,105,128,0.16)', line: 'rgba(150,165,188,0.55)', width: 1.2 },
};

const strip: Rect = { x: 0, y: 0, w: 0, h: 38 };

const bandHeight = (): number => (strip.h - 6) / LNS.lanes;
/** The farthest lane is on top. A car on the shoulder counts to the lane beside it. */
const laneY = (lane: number): number => strip.y + 3 + (LNS.lanes - 0.5 - clamp(lane, 0, LNS.lanes - 1)) * bandHeight();
const xAt = (metres: number): number => strip.x + 22 + clamp01(metres / REACH) * (strip.w - 28);

const drawLanes = screenPicture(strip, () => {
  glassPanel(strip, 6);
  const band = bandHeight();
  for (let lane = 0; lane < LNS.lanes; lane++) {
    const look = lane === S.lane ? LANE_LOOKS.own : laneDirt(lane) ? LANE_LOOKS.dirt : LANE_LOOKS.paved;
    const y = laneY(lane);
    plate(look.band, strip.x + 3, y - band / 2 + 1, strip.w - 6, band - 2, 3);
    line(look.line, look.width, xAt(0), y, xAt(REACH), y);
  }
  box('rgba(150,165,188,0.5)', Math.round(xAt(REACH / 2)), strip.y + 3, 1, strip.h - 6);
});

function drawOwnMark(): void {
  const height = clamp(bandHeight() - 2, 5, 9);
  const top = laneY(S.laneVis) - height / 2;
  plate('#4ea3cd', strip.x + 4, top, 15, height, 2);
  box('#eaf6ff', strip.x + 15, top + 1, 2, height - 2);
}

function drawTrafficDots(): void {
  for (const other of LNS.trf) {
    const gap = trfPos(other) - S.dist;
    if (gap > REACH || gap < -(other.siren ? BEHIND.siren : BEHIND.plain)) continue;
    const x = gap < 0 ? xAt(0) - 2 : xAt(gap);
    const y = laneY(other.lane);
    if (other.siren) disc(blink(10) ? '#ff3b30' : '#408cff', x, y, 3.2);
    else if (gap < NEAR) disc('#ff3b30', x, y, 3);
    else disc('rgba(255,72,60,0.8)', x, y, 2.2);
  }
}

function drawJamMarks(): void {
  const jam = LNS.jams[LNS.jamA];
  const gap = jam ? jam.d - S.dist : 0;
  if (gap <= 0 || gap >= REACH) return;
  const band = bandHeight();
  const colour = blink(9) ? 'rgb(255,60,50)' : 'rgba(255,60,50,0.59)';
  for (let lane = 0; lane < LNS.lanes; lane++) {
    if (lane !== jam.free)
      plate(colour, Math.max(strip.x + 4, xAt(gap) - 3), laneY(lane) - band / 2 + 1, 7, band - 2, 2);
  }
}

export function laneStrip(): Rect {
  const { up } = laneBtnR();
  strip.w = Math.max(up.w + 4, 150);
  strip.x = up.x + up.w + 2 - strip.w;
  strip.y = up.y - 46;
  return strip;
}

/** Draws the strip and tells where it stands. */
export function drawLaneStrip(): Rect {
  laneStrip();
  drawLanes(LNS.lanes, S.lane, LNS.asp);
  drawOwnMark();
  drawTrafficDots();
  drawJamMarks();
  const title = MPR.on ? _L('ŞERİT') : `${_L('ŞERİT ')}${Math.min(S.lane + 1, LNS.lanes)}/${LNS.lanes}`;
  plate(STRIP_FILL, strip.x, strip.y - 14, 62, 13, 4);
  label(title, strip.x + 31, strip.y - 7, boldFont(9), PALE, 'center', 56);
  return strip;
}
