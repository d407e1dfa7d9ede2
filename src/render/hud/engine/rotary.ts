/** Two rotors on an eccentric shaft. Each is drawn round the centre of its housing. */

import { TAU } from '../../../core/math';
import { _L } from '../../../i18n/text';
import {
  arc,
  disc,
  fillPath,
  line,
  plate,
  polygon,
  radialGradient,
  standAt,
  strokePath,
  tint,
} from '../../../shell/draw/shapes';
import { caption } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { gradG } from '../../../shell/gradients';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { DIM, OUTLINE, WELL } from '../style';
import { borePaint, drawSquareBlock, drawSump, EDGE, EXHAUST, INTAKE, keptCasting, STEEL } from './block';
import {
  engineLoad,
  idleFlicker,
  loadPaint,
  markBroken,
  NITRO_FLAME,
  onThrottle,
  petrolFlame,
  tintHotPart,
} from './combustion';
import { drawNitroKit } from './nitroBottle';

const RADIUS = 40;
const ECCENTRIC = 7.5;
const SHAFT = { y: 96, from: 78, to: 202 };
const THIRD = TAU / 3;
/** How far the flanks bulge: their control points' distance from the centre, as a factor on their chords'. */
const BULGE = 1.62;
const ROTOR_CRACK = [-12, -6, -3, 3, 5, -3, 13, 9];

/** The epitrochoid that the rotor's tips sweep. */
const HOUSING = Array.from({ length: 53 }, (_, point) => 0.12 * point).flatMap((t) => [
  ECCENTRIC * Math.cos(3 * t) + RADIUS * Math.cos(t),
  ECCENTRIC * Math.sin(3 * t) + RADIUS * Math.sin(t),
]);

const housingPaint = borePaint(2 * RADIUS);
const rotorPaint = loadPaint(-RADIUS, RADIUS);

function drawHousing(): void {
  polygon(housingPaint(), HOUSING);
  shell.ctx.closePath();
  strokePath(EDGE, 3);
  const reach = RADIUS + ECCENTRIC + 7;
  for (let bolt = 0; bolt < 6; bolt++) {
    const angle = ((bolt + 0.5) * TAU) / 6;
    disc(DIM, Math.cos(angle) * reach, 0.82 * Math.sin(angle) * reach, 2.2);
  }
}

function glowOf(index: number, shaftAngle: number): number {
  if (!onThrottle()) return 0.16 * idleFlicker(index, index / 2);
  const fire = Math.max(0, Math.cos(shaftAngle - Math.PI - 0.35)) ** 6;
  return fire > 0.4 ? (0.3 + 0.45 * S.gas + 0.15 * S.boost) * fire : 0;
}

function drawFire(glow: number): void {
  if (glow <= 0.01) return;
  const x = 0.55 * RADIUS;
  const reach = 0.62 * RADIUS;
  const core = S.nosOn ? NITRO_FLAME : petrolFlame();
  const rim = S.nosOn ? 'rgba(80,150,255,0)' : 'rgba(255,120,40,0)';
  shell.ctx.beginPath();
  shell.ctx.arc(x, 0, reach, 0, TAU);
  tint(
    gradG(`eng:fire${core}`, () =>
      radialGradient(x, 0, 2, reach, [
        [0, `rgb(${core})`],
        [1, rim],
      ]),
    ),
    glow,
  );
}

/** Round its own centre. */
function drawRotor(turn: number, broken: boolean): void {
  const { ctx } = shell;
  const control = (BULGE * RADIUS) / 2;
  ctx.beginPath();
  ctx.moveTo(RADIUS * Math.cos(turn), RADIUS * Math.sin(turn));
  for (let flank = 1; flank <= 3; flank++) {
    const tip = turn + flank * THIRD;
    const middle = tip - THIRD / 2;
    ctx.quadraticCurveTo(
      control * Math.cos(middle),
      control * Math.sin(middle),
      RADIUS * Math.cos(tip),
      RADIUS * Math.sin(tip),
    );
  }
  fillPath(rotorPaint());
  tintHotPart();
  strokePath('#0d1119', 1.5);
  if (broken) markBroken(ROTOR_CRACK);
  for (let flank = 0; flank < 3; flank++) {
    const tip = turn + flank * THIRD;
    const middle = tip + THIRD / 2;
    arc(
      'rgba(13,17,25,0.55)',
      1,
      0.52 * RADIUS * Math.cos(middle),
      0.52 * RADIUS * Math.sin(middle),
      5.5,
      middle - 1.2,
      middle + 1.2,
    );
    disc(broken ? OUTLINE : STEEL, RADIUS * Math.cos(tip), RADIUS * Math.sin(tip), 2.2);
  }
}

function drawPlugsAndPorts(): void {
  const wall = RADIUS + ECCENTRIC + 1;
  for (let y = -6.5; y < 7; y += 13) {
    plate(EXHAUST, wall, y - 2.5, 8, 5, 2);
    line(INTAKE, 1.5, wall, y, wall - 4, y);
  }
  const x = -0.62 * RADIUS;
  const load = engineLoad();
  line(INTAKE, 4, x, -0.74 * RADIUS, x, -RADIUS - 9);
  line(load > 0.4 ? `rgb(200,${Math.round(140 - 40 * load)},90)` : EXHAUST, 4, x, 0.74 * RADIUS, x, RADIUS + 9);
}

function drawChamberOf(index: number, x: number): void {
  const ctx = standAt(x, SHAFT.y);
  const angle = S.crank + index * Math.PI;
  const offX = ECCENTRIC * Math.cos(angle);
  const offY = ECCENTRIC * Math.sin(angle);
  const broken = S.pistonBroken && S.brokenCyl % 2 === index;
  drawHousing();
  if (S.running && !broken) drawFire(glowOf(index, angle));
  standAt(offX, offY);
  drawRotor(angle / 3, broken);
  ctx.restore();
  line(DIM, 5, 0, 0, offX, offY);
  disc(OUTLINE, 0, 0, 7);
  disc(STEEL, offX, offY, 5);
  drawPlugsAndPorts();
  ctx.restore();
}

const drawCasting = keptCasting(() => {
  drawSquareBlock();
  caption(_L('13B TWIN ROTOR'), 270, 16, boldFont(9), DIM, 'right');
  plate(WELL, SHAFT.from, SHAFT.y - 9, SHAFT.to - SHAFT.from, 18, 6);
  strokePath(OUTLINE, 1.5);
  drawSump();
});

export function drawRotaryCutaway(): void {
  drawCasting();
  drawChamberOf(0, SHAFT.from);
  drawChamberOf(1, SHAFT.to);
  drawNitroKit();
}
