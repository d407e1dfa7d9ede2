/** What the result cards are made of: their plate, ribbon and keys, and the shine of a win. */

import { hexA } from '../../core/color';
import { grown, type Rect } from '../../core/geometry';
import { TAU } from '../../core/math';
import { upperCase } from '../../i18n/text';
import { fading, framed } from '../../shell/draw/panels';
import { box, fillPath, radialGradient, standAt } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import type { KeyState } from './materials';
import { darker, embossed, evenly, lighter, pushKey } from './materials';
import { GREY } from './style';

const CORNER = 16;
const KEY_CORNER = 11;
const DARK_INK = '#07201e';
/** The ribbon's ends lean by this much. */
const LEAN = 12;
const CHEQUER = 8;
/**
 * Reach in design units and turn rate in rad/s: a full turn takes about 52 s.
 */
const RAYS = { count: 14, reach: 430, turnRate: 0.12 };

/**
 * Three frames on top of each other: a dark margin, the plate and a faint inner line. Each corner
 * radius changes by as much as its rectangle grows or shrinks (19, 16, 11), which keeps the curves
 * parallel.
 */
export function drawCardPlate(r: Rect, top: string, edge: string): void {
  framed(grown(r, 3), CORNER + 3, 'rgba(0,0,0,0.55)');
  framed(r, CORNER, fading(r, top, '#0b0e14'), edge, 1.5);
  framed(grown(r, -5), CORNER - 5, '', 'rgba(255,255,255,0.06)');
}

export function drawCardKey(r: Rect, text: string, colour: string, size: number, state: KeyState = 'ready'): void {
  // The id joins all that the painter uses besides `r`; a new input has to go into it as well.
  uiSpr('cardKey', r, `${text}|${colour}|${size}|${state}`, () => {
    const y = pushKey(r, KEY_CORNER, colour, state) + 1;
    const capitals = upperCase(text);
    // A lit key gets flat dark ink, the others embossed letters in a light tint of their colour or
    // in grey.
    if (state === 'lit') label(capitals, r.x + r.w / 2, y, boldFont(size), DARK_INK, 'center', r.w - 16);
    else embossed(capitals, r.x + r.w / 2, y, size, state === 'off' ? GREY : lighter(colour, 0.5), r.w - 16);
  });
}

/** A chequered flag that thins out from `x` in a direction. */
function drawChequers(x: number, top: number, direction: number): void {
  const { ctx } = shell;
  const opacity = ctx.globalAlpha;
  for (let column = 0; column < 9; column++) {
    // Scales the opacity the caller has set, from all of it down to about 16% in the ninth column.
    ctx.globalAlpha = opacity * (1 - column / 9.5);
    for (let row = 0; row < 4; row++) {
      // Counts from the column's centre, so that the first square touches `x` on either side: it
      // starts at `x` going right and at `x` - 8 going left.
      const left = x + direction * CHEQUER * (column + 0.5) - CHEQUER / 2;
      box((row + column) % 2 ? '#05070b' : '#e8eef7', left, top + CHEQUER * row, CHEQUER, CHEQUER);
    }
  }
  ctx.globalAlpha = opacity;
}

/** A card's title on a leaning band across its top edge; that of a win flies the chequered flag. */
export function drawRibbon(x: number, y: number, text: string, colour: string, won: boolean): void {
  const band = { x: -165, y: -22, w: 330, h: 44 };
  const ctx = standAt(x, y);
  ctx.save();
  // A shear about the band's middle: the top edge moves 6 to the right and the bottom edge 6 to
  // the left, together `LEAN`.
  ctx.transform(1, 0, -LEAN / band.h, 1, 0, 0);
  // Drawn inside the shear and before the band, so the flags lean with it.
  if (won) for (let side = -1; side <= 1; side += 2) drawChequers((side * band.w) / 2, -2 * CHEQUER, side);
  framed({ ...band, y: band.y + 4 }, 5, darker(colour, 0.7));
  framed(band, 5, fading(band, lighter(colour, 0.3), darker(colour, 0.22)), lighter(colour, 0.6), 1.2);
  // Ends the shear before the title, which stands upright.
  ctx.restore();
  label(text, 0, 1.5, boldFont(25), won ? DARK_INK : '#fff', 'center', band.w - 36);
  ctx.restore();
}

/** Beams that turn slowly behind a won card. */
export function drawRays(x: number, y: number, colour: string, seconds: number): void {
  // The third value rises from 0 to 1 within the first 0.4 s.
  const ctx = standAt(x, y, Math.min(1, 2.5 * seconds));
  // Half of a beam's share of the circle, so beams and gaps are equally wide.
  const width = TAU / RAYS.count / 2;
  ctx.rotate(RAYS.turnRate * seconds);
  ctx.beginPath();
  for (let ray = 0; ray < RAYS.count; ray++) {
    // Back to the centre before each arc; the line from there to the arc's start makes it a wedge.
    ctx.moveTo(0, 0);
    ctx.arc(0, 0, RAYS.reach, 2 * width * ray, 2 * width * ray + width);
  }
  fillPath(
    gradG(`rays|${colour}`, () =>
      radialGradient(0, 0, 0, RAYS.reach, evenly(hexA(colour, 0.5), hexA(colour, 0.2), hexA(colour, 0))),
    ),
  );
  ctx.restore();
}
