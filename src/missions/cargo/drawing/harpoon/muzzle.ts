/** Light, smoke and sparks at the launcher's muzzle, and the bar that warns of the shot. */

import type { Point } from '../../../../core/geometry';
import { TAU } from '../../../../core/math';
import { between, chance, spread } from '../../../../core/random';
import { box, disc, polygon } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { glow, kuEgKivilcim, kuEgYay, rich } from '../../../harpoon/cable';
import type { Harpoon } from '../../types';

/**
 * A harpoon has no muzzle until kuEmpPolis has drawn the launcher and stored one; these effects
 * need it, with its angle a.
 */
type Muzzle = NonNullable<Harpoon['muz']>;

/**
 * The rate is in radians, so a full blink takes TAU / rate of S.time, about 0.1 at a rate of 60,
 * half of it lit.
 */
const blinks = (rate: number): boolean => Math.sin(rate * S.time) > 0;
/** A place at an angle and a distance. */
const from = ({ x, y }: Point, angle: number, reach: number): Point => ({
  x: x + Math.cos(angle) * reach,
  y: y + Math.sin(angle) * reach,
});

function drawCharge(muzzle: Muzzle, unit: number, charge: number): void {
  const { x, y } = muzzle;
  if (!rich()) {
    disc('rgba(150,220,255,0.7)', x, y, (0.02 + 0.04 * charge) * unit);
    return;
  }
  // From 0.02 of a unit when empty to 0.075 at full charge; the three glows below share it, from a
  // wide blue one to a small white core.
  const radius = (0.02 + 0.055 * charge) * unit;
  glow('rgb(90,180,255)', x, y, 1.9 * radius, 0.12 + 0.2 * charge);
  glow('rgb(150,220,255)', x, y, radius, 0.35 + 0.4 * charge);
  glow('#ffffff', x, y, 0.4 * radius, 0.5 + 0.5 * charge);
  // One arc at first, two from a third of the charge, three from two thirds and four when full.
  for (let i = 0; i < 1 + Math.floor(3 * charge); i++)
    kuEgYay(muzzle, from(muzzle, between(0, TAU), between(0.06, 0.13) * unit), unit / 80, 3, 1.6, 1.3);
}

/**
 * Kept between frames to spare an allocation; drawFlash overwrites all 32 numbers, so it needs no
 * clearing.
 */
const star: number[] = [];

function drawFlash(muzzle: Muzzle, unit: number, share: number): void {
  const { x, y, a } = muzzle;
  const left = 1 - share;
  const reach = 0.24 * unit * left;
  for (let i = 0; i < 16; i++) {
    // Odd points lie further in, which gives eight spikes, the first along the barrel.
    const radius = i % 2 ? 0.28 * reach : reach;
    star[2 * i] = x + Math.cos(a + (TAU * i) / 16) * radius;
    star[2 * i + 1] = y + Math.sin(a + (TAU * i) / 16) * radius;
  }
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  polygon(`rgba(190,230,255,${0.85 * left})`, star);
  disc(`rgba(255,255,255,${0.9 * left})`, x, y, 0.07 * unit * (0.6 + left));
  if (rich()) {
    ctx.strokeStyle = `rgba(110,200,255,${0.8 * left})`;
    ctx.lineWidth = 0.012 * unit;
    ctx.beginPath();
    // The ring grows while the star shrinks, from about 0.03 of a unit to 0.16.
    ctx.arc(x, y, 0.13 * unit * (1.25 - left), 0, TAU);
    ctx.stroke();
  }
  // The smoke must come after this restore: with 'lighter' still set, grey would brighten the
  // picture.
  ctx.restore();
  for (let i = 0; i < 3; i++) {
    // The puffs are staggered: an older one is higher, larger and fainter, and is gone at an age
    // of 1.125, where the alpha is held at 0.
    const age = share + 0.22 * i;
    const [puffX, puffY] = [x + (0.03 * i - 0.02 * Math.cos(a)) * unit, y - (0.03 + 0.1 * age) * unit];
    disc(`rgba(150,158,168,${Math.max(0, 0.45 - 0.4 * age)})`, puffX, puffY, (0.03 + 0.04 * age) * unit);
  }
}

/** The cut cable shorts. */
function drawShort(muzzle: Muzzle, unit: number, t: number): void {
  const { x, y } = muzzle;
  const share = t / 0.45;
  if (rich()) glow('rgb(120,200,255)', x, y, 0.1 * unit * (1 - share), 0.7 * (1 - share));
  kuEgKivilcim(muzzle, unit / 80, share, rich() ? 8 : 3, 41, 26);
  const smoke = `rgba(120,126,136,${0.5 * (1 - share)})`;
  disc(smoke, x + 0.01 * unit, y - (0.05 + 0.12 * share) * unit, (0.03 + 0.03 * t) * unit);
}

function drawWarning(x: number, y: number, unit: number, colour: string): void {
  polygon(colour, [x, y - 0.045 * unit, x + 0.05 * unit, y + 0.04 * unit, x - 0.05 * unit, y + 0.04 * unit]);
  box('#ffffff', x - 0.006 * unit, y - 0.016 * unit, 0.012 * unit, 0.03 * unit);
  box('#ffffff', x - 0.006 * unit, y + 0.021 * unit, 0.012 * unit, 0.01 * unit);
}

function barColour(charge: number): string {
  if (charge > 0.8) return blinks(60) ? '#ffffff' : '#ff3b30';
  return blinks(40) ? '#5fd4ff' : '#9be6ff';
}

function drawWarningBar(drum: Point, unit: number, charge: number): void {
  const w = 0.46 * unit;
  // At least three pixels high, so that it can still be read on a distant car.
  const h = Math.max(3, 0.05 * unit);
  const x = drum.x - w / 2 + 0.04 * unit;
  const y = drum.y - 0.3 * unit;
  box('rgba(10,14,22,0.88)', x - 1, y - 1, w + 2, h + 2);
  // The charge needs no clamp here, as chargeOf in launcher.ts caps it at 1.
  box(barColour(charge), x, y, w * charge, h);
  const { ctx } = shell;
  ctx.strokeStyle = '#e8eef7';
  ctx.lineWidth = 1;
  ctx.strokeRect(x - 1, y - 1, w + 2, h + 2);
  // The sign joins in past 0.45 and turns red past 0.8, together with the bar's own alarm colours.
  if (charge > 0.45 && blinks(30)) drawWarning(x + w / 2, y - 0.075 * unit, unit, charge > 0.8 ? '#ff4a3d' : '#ffb347');
}

export function drawMuzzleEffects(emp: Harpoon, muzzle: Muzzle, drum: Point, unit: number, charge: number): void {
  // At most one branch runs, by the harpoon's state. The flash covers the first 0.35 of the flight
  // and the short the first 0.45 of t after the cut, so their shares stay below 1.
  const { st, u, t } = emp;
  if (st === 'tel') {
    drawCharge(muzzle, unit, charge);
    drawWarningBar(drum, unit, charge);
  } else if (st === 'uc' && u < 0.35) drawFlash(muzzle, unit, u / 0.35);
  else if (st === 'bagli' && rich() && chance(0.4))
    kuEgYay(muzzle, from(muzzle, muzzle.a + spread(1), 0.07 * unit), unit / 80, 3, 1.4, 1.2);
  else if (st === 'kes' && t < 0.45) drawShort(muzzle, unit, t);
}
