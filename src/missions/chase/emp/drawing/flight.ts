/** The harpoon in the air, in the thief's car, on the road, and on its way back. */

import type { Point } from '../../../../core/geometry';
import { lerp, TAU } from '../../../../core/math';
import { between, chance, randomBelow } from '../../../../core/random';
import { disc } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import {
  CABLE_PARTS,
  type Cable,
  glow,
  kuEgKablo,
  kuEgKabloCiz,
  kuEgKivilcim,
  kuEgYay,
  rich,
} from '../../../harpoon/cable';
import { kuEgDart } from '../../../harpoon/dart';
import type { ChaseCar } from '../../types';
import { P2EMP } from '../tuning.data';
import type { Hook } from '../types';
import { type Anchor, groundY, p2KacakNokta, p2Rev5KabloKok, p2SeritNokta } from './places';

const F = P2EMP.kanca;
/** It ends this high above the road: out of range, or in an empty lane. */
const MISS_HEIGHT = { menzil: 22, other: 6 };

const toward = (from: Point, to: Point, share: number): Point => ({
  x: lerp(from.x, to.x, share),
  y: lerp(from.y, to.y, share),
});

/** Where the shot comes down; out of sight counts as the screen's edge. */
function landing({ lane, dM, s }: Hook): Point {
  const at = p2SeritNokta(lane, dM, 0);
  if (s !== 'tam') at.x = Math.min(at.x, shell.DW - 70);
  return at;
}

/** The dart's place, and how the cable hangs. */
interface Pose {
  dart: Point;
  sag: number;
  tremble: number;
}

/**
 * Each phase has its own clock in t and its own path: out along a bow, fast on the thief, down to
 * the road, or back to the launcher. The last case takes whatever phase is left.
 */
function poseOf(hook: Hook, root: Point, end: Point, ground: Point, k: number): Pose {
  const { t, ph, uT, s, son0 } = hook;
  if (ph === 'bagli') return { dart: end, sag: 0, tremble: 2.2 };
  if (ph === 'uc') {
    const u = Math.min(1, t / uT);
    // Fast at first, then slowing: after half the time the dart has covered three quarters of the
    // way.
    const dart = toward(root, end, 1 - (1 - u) ** 2);
    // The hump is highest at half time and zero at both ends, so the dart leaves the launcher and
    // arrives without a jump.
    dart.y -= Math.sin(Math.PI * u) * F.yay * k;
    return { dart, sag: 4, tremble: 0 };
  }
  if (ph === 'dus') {
    const f = Math.min(1, t / F.dusSn);
    const dart = toward(end, ground, f);
    if (s === 'menzil') dart.x -= 10 * f;
    return { dart, sag: 34 * f, tremble: 0 };
  }
  // The return is the reverse, slow at first: after half the time it has come only a quarter of
  // the way.
  const f = Math.min(1, t / F.geriSn);
  return { dart: toward(son0 ?? end, root, f * f), sag: 8 * (1 - f), tremble: 1.2 };
}

/**
 * The cable is one flat list of x and y in turn, so point 3 sits at places 6 and 7.
 */
const pointOf = (cable: Cable, i: number): Point => ({ x: cable[2 * i], y: cable[2 * i + 1] });

/**
 * The arcs choose new random places on every frame, which makes the current flicker. The white
 * flash fades out over the first quarter of the hold.
 */
function drawHold({ t }: Hook, dart: Point, cable: Cable, k: number, size: number): void {
  kuEgKivilcim(dart, size, Math.min(1, t / 0.4), rich() ? 10 : 4, 17, 34);
  for (let i = 0; i < (rich() ? 3 : 1); i++) {
    const from = randomBelow(CABLE_PARTS - 1);
    kuEgYay(pointOf(cable, from), pointOf(cable, from + 2), size, 4, 3);
  }
  if (chance(0.7)) {
    const angle = between(0, TAU);
    const reach = between(8, 18) * k;
    kuEgYay(dart, { x: dart.x + Math.cos(angle) * reach, y: dart.y + Math.sin(angle) * reach }, size, 3, 2.5);
  }
  const f = t / F.bagliSn;
  if (rich() && f < 0.25) glow('#ffffff', dart.x, dart.y, 26 * (1 - 4 * f) * k, 0.8 * (1 - 4 * f));
}

/**
 * A shot that fell short raises a puff of dust that grows as it fades; one that came down
 * elsewhere strikes sparks from the road.
 */
function drawFall({ t, s, lane }: Hook, dart: Point, ground: Point, k: number, size: number): void {
  const f = Math.min(1, t / F.dusSn);
  if (s === 'menzil') disc(`rgba(150,150,145,${0.5 * (1 - f)})`, dart.x, groundY(lane), 10 * k * f);
  else kuEgKivilcim(ground, size, f, rich() ? 7 : 3, 29, 22);
}

/** Returns where the dart is. */
export function p2KancaCiz(hook: Hook, thief: ChaseCar, at: Anchor): Point {
  const { k } = at;
  const size = 1.9 * k;
  const ground = landing(hook);
  const height = hook.s === 'menzil' ? MISS_HEIGHT.menzil : MISS_HEIGHT.other;
  // A hit follows the thief's car on every frame. A miss first aims above the road, and the fall
  // then covers the height that is left.
  const end = hook.s === 'tam' ? p2KacakNokta(thief) : { x: ground.x, y: ground.y - height };
  // Uses the dart's place from the frame before, so it has to come ahead of the line that
  // overwrites son0.
  const root = p2Rev5KabloKok(at, hook.son0 ?? end);
  const { dart, sag, tremble } = poseOf(hook, root, end, ground, k);
  const back = hook.ph === 'geri';
  // The way back starts from the last place drawn. Updating it during the return would move the
  // start along with the dart and spoil the timing.
  if (!back) hook.son0 = dart;

  const cable = kuEgKablo(root, dart, sag, tremble, S.time, size / 2);
  kuEgKabloCiz(cable, 0.75 * size, 1, rich() && (hook.s === 'tam' || hook.ph === 'uc'));
  // The dart points along the last piece of cable, so it tilts with the sag.
  const before = pointOf(cable, CABLE_PARTS - 1);
  const angle = Math.atan2(dart.y - before.y, dart.x - before.x);
  // On the way back it is turned half round, to face the launcher that it flies to.
  kuEgDart(dart, back ? angle + Math.PI : angle, size);
  if (hook.ph === 'bagli') drawHold(hook, dart, cable, k, size);
  else if (hook.ph === 'dus') drawFall(hook, dart, ground, k, size);
  return dart;
}
