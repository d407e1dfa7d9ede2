/** The EMP's round button. */

import { TAU } from '../../../../core/math';
import { arc, disc, fillPath, line, polygon, strokePath, trace } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { glow, rich } from '../../../harpoon/cable';
import { pulse } from '../../view';
import { P2EMP } from '../tuning.data';
import type { ButtonLook } from '../types';
import type { Circle } from './places';

const DARK = '#141a24';
const PALE = '#e6f6ff';
const GREY = '#8b96a5';
/**
 * Canvas angles start at three o'clock, so a quarter turn back puts the start of each gauge at
 * twelve.
 */
const TOP = -Math.PI / 2;

export interface ButtonState {
  /** It can fire; a finger holds it; all shots have hit. */
  aktif: boolean;
  basili: boolean;
  bitti: boolean;
  /** The share of the pause that is left. */
  cdF: number;
  /** A shot would hit now. */
  ipucu: boolean;
}

/**
 * The last argument is worked out once in p2TusCiz, so that every look agrees on when the button
 * is lit.
 */
type Draw = (circle: Circle, state: ButtonState, on: boolean) => void;

/** A wedge from the top, clockwise. */
function wedge(paint: string, { x, y, r }: Circle, share: number): void {
  // Starting at the centre turns the arc into a slice. A share of 0.25 reaches from twelve to
  // three o'clock.
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x, y);
  ctx.arc(x, y, r, TOP, TOP + TAU * share);
  ctx.closePath();
  fillPath(paint);
}

/** A lightning bolt's path. */
function p2SimsekYol(x: number, y: number, s: number): void {
  // The corners are laid out for a button of radius 26; the caller passes r / 26, so a radius of
  // 39 makes the bolt half as large again.
  const corner = (dx: number, dy: number) => [x + dx * s, y + dy * s];
  trace([corner(3, -15), corner(-8, 2), corner(-1, 2), corner(-4, 15), corner(8, -3), corner(1, -3)].flat());
  shell.ctx.closePath();
}

const lightning: Draw = (circle, { basili, bitti, cdF }, on) => {
  const { ctx } = shell;
  const { x, y, r } = circle;
  // The caller has already dimmed the canvas, so the looks multiply this value and put it back
  // instead of setting their own.
  const before = ctx.globalAlpha;
  if (on && !basili) ctx.globalAlpha = before * 0.9 * pulse(10);
  disc(basili ? '#7fd1ff' : on ? '#4ea3cd' : DARK, x, y, r);
  ctx.globalAlpha = before;
  // The shadow covers the share of the pause that is left and shrinks to nothing as the button
  // gets ready.
  if (!bitti && cdF > 0) wedge('rgba(6,9,14,0.55)', circle, cdF);
  arc(on ? PALE : GREY, on ? 3 : 2, x, y, r, 0, TAU);
  p2SimsekYol(x, y, r / 26);
  fillPath(on ? DARK : '#c3ccd8');
};

const wave: Draw = ({ x, y, r }, { bitti, cdF }, on) => {
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  disc('#0e2038', x, y, r);
  arc('#5fd4ff', on ? 3 : 2, x, y, r, 0, TAU);
  // The rings lie 0.2 apart and flow outwards by up to 0.2. When the flow jumps back to 0, each
  // inner ring has just reached the place where the next one starts, so the movement looks
  // endless.
  const flow = on ? 0.2 * ((1.6 * S.time) % 1) : 0;
  for (const share of [0.28, 0.48, 0.68]) {
    const reach = share + flow;
    ctx.globalAlpha = before * (1 - reach);
    for (const middle of [0, Math.PI]) arc('#9be6ff', 3, x, y, reach * r, middle - 0.75, middle + 0.75);
  }
  ctx.globalAlpha = before;
  disc('#dff6ff', x, y, 0.1 * r);
  // Unlike the dark wedge, this arc grows with the time that has passed: with 0.25 left, it covers
  // three quarters of the circle.
  if (!bitti && cdF > 0) arc('#5fd4ff', 3, x, y, r - 3, TOP, TOP + TAU * (1 - cdF));
};

const sight: Draw = ({ x, y, r }, { bitti, cdF }, on) => {
  disc('#1d1433', x, y, r);
  if (on && rich()) glow('rgba(170,120,255,0.25)', x, y, 0.95 * r);
  arc('#b98cff', on ? 3 : 2, x, y, r, 0, TAU);
  arc('#d9c4ff', 2, x, y, 0.52 * r, 0, TAU);
  // One of the four marks lights up for each full quarter of the pause: with 0.4 left, 2.4 rounds
  // down to 2.
  const ready = bitti ? 4 : Math.floor(4 * (1 - cdF));
  for (let i = 0; i < 4; i++) {
    const angle = (on ? 1.4 * S.time : Math.PI / 4) + (i * Math.PI) / 2;
    const [dx, dy] = [Math.cos(angle) * r, Math.sin(angle) * r];
    line(i < ready ? '#f0e6ff' : '#5b4a7d', 3, x + 0.62 * dx, y + 0.62 * dy, x + 0.86 * dx, y + 0.86 * dy);
  }
  disc('#f0e6ff', x, y, 0.08 * r);
};

const harpoon: Draw = ({ x, y, r }, { bitti, cdF }, on) => {
  const { ctx } = shell;
  disc('#e8f4fb', x, y, r);
  if (!bitti && cdF > 0) {
    // The clip cuts the rising rectangle to the round button. It must be undone before the border
    // and the harpoon are drawn, or they would be cut off too.
    ctx.save();
    ctx.beginPath();
    ctx.arc(x, y, r, 0, TAU);
    ctx.clip();
    ctx.fillStyle = 'rgba(60,140,220,0.35)';
    // The level climbs from the bottom: with a quarter of the pause left, the fill is 1.5 r high.
    ctx.fillRect(x - r, y + r - 2 * r * (1 - cdF), 2 * r, 2 * r * (1 - cdF));
    ctx.restore();
  }
  arc('#2f7fc4', on ? 3 : 2, x, y, r, 0, TAU);
  const ink = '#173a63';
  const tip = 0.55 * r;
  line(ink, 0.09 * r, x - 0.35 * r, y, x + 0.4 * r, y);
  polygon(ink, [x + tip, y, x + 0.3 * r, y - 0.16 * r, x + 0.3 * r, y + 0.16 * r]);
  for (const side of [-1, 1]) line(ink, 0.07 * r, x - 0.3 * r, y, x - 0.45 * r, y + 0.18 * r * side);
  arc(ink, 0.05 * r, x - 0.45 * r, y + 0.3 * r, 0.16 * r, -2.4, 2.2);
  if (on && Math.sin(14 * S.time) > 0) disc('#4fb6ff', x + tip, y, 0.1 * r);
};

const LOOKS: Record<ButtonLook, Draw> = { A: lightning, B: wave, C: sight, D: harpoon };

export function p2TusCiz(circle: Circle, state: ButtonState): void {
  const { ctx } = shell;
  const { x, y, r } = circle;
  // A held button stays lit even if the shot is no longer usable, so it does not go dim under the
  // finger.
  const on = state.aktif || state.basili;
  ctx.save();
  ctx.lineCap = ctx.lineJoin = 'round';
  ctx.globalAlpha = on ? 1 : 0.42;
  LOOKS[P2EMP.buton](circle, state, on);
  // A tick at the lower right, over whichever look is chosen, shows that no shots are left to
  // land.
  if (state.bitti) {
    trace([x + 0.35 * r, y + 0.42 * r, x + 0.5 * r, y + 0.6 * r, x + 0.8 * r, y + 0.22 * r]);
    strokePath(PALE, 3);
  }
  if (state.ipucu && on) {
    const beat = pulse(10);
    ctx.globalAlpha = 0.4 + 0.5 * beat;
    arc(PALE, 3, x, y, r + 10 + 3 * beat, 0, TAU);
  }
  ctx.restore();
}
