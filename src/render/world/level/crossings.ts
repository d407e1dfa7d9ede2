/** Traffic lights and zebra crossings, with the signs that warn of them. */

import { hexA } from '../../../core/color';
import { lerp } from '../../../core/math';
import { LS } from '../../../drive/level';
import { lightState } from '../../../drive/signals';
import type { Level, Light, LightState } from '../../../drive/types/level';
import {
  arc,
  box,
  disc,
  line,
  plate,
  polygon,
  radialGradient,
  standAt,
  strokePath,
  trace,
} from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { evenly, signalLamp } from '../../hud/materials';
import { giSonra } from '../../lights/lampQueue';
import { AT_EASE } from '../../person';
import { dayProp, sideways } from '../../scenery/props';
import {
  paintBoard,
  paintPost,
  paintSoftGlow,
  ROAD_PAINT,
  SIGN_BLUE,
  SIGN_INK,
  SIGN_WHITE,
  shining,
} from './furniture';
import { drawPasserBy, walking } from './passersBy';
import { CAR_NOSE, inView, levelX, SURFACE } from './placing';

/** Metres between a sign and what it warns of. */
const WARNING_LEAD = 65;
/** How far to either side of its distance a thing can be seen. */
const REACH = 110;

export const SIGNAL_COLOURS: Record<LightState, string> = { red: '#ff4d3f', yellow: '#ffd166', green: '#54c47a' };
/** From the top of a signal down; the lamps burn purer than the read-outs' colours. */
const LAMPS = [
  { state: 'red', colour: '#ff2d1f' },
  { state: 'yellow', colour: '#ffb61e' },
  { state: 'green', colour: '#1fe57a' },
] as const;
const SIGNAL = { x: 16, foot: 4, height: 70, lampPitch: 15, lampRadius: 5.6 };
/** By the y of their middle. The low one repeats the other, which comes into view behind the gauges. */
const HEADS = [
  { y: -84, size: 1 },
  { y: -27, size: 0.72 },
];

const SIGN_TRIANGLE = [0, -12, 12, 11, -12, 11];
const WALKER_LEGS = [-3, 7.5, 0, 2, 3, 7.5];
const WALKER_ARMS = [-3, 2, 0.3, -1.5, 3, 1.5];
const ZEBRA = { stripes: 6, farHalf: 27, nearHalf: 37 };
/** A walker's height at the two kerbs, and the turns of the stride on the way over. */
const WALKER = { near: 58, far: 42, phase: 38 };

const drawSignPost = dayProp([-8, -46, 11, 6], () => paintPost(0, 2, 46, 2.6));

const drawLightSign = shining([-20, -74, 20, -34], () => {
  const ctx = standAt(0, -54);
  ctx.rotate(Math.PI / 4);
  paintBoard({ x: -13, y: -13, w: 26, h: 26 }, '#f5c531', SIGN_INK);
  ctx.restore();
  plate(SIGN_INK, -4.2, -65, 8.4, 22, 3);
  for (const [i, { colour }] of LAMPS.entries()) disc(colour, 0, -61 + 7 * i, 2.7);
});

function paintCrossingSign(x: number, y: number): void {
  const ctx = standAt(x, y);
  paintBoard({ x: -15, y: -15, w: 30, h: 30 }, SIGN_BLUE);
  polygon(SIGN_WHITE, SIGN_TRIANGLE);
  for (let bar = -7.5; bar < 7; bar += 5.5) box(SIGN_INK, bar, 8.2, 4, 1.8);
  disc(SIGN_INK, 0.5, -4, 1.5);
  line(SIGN_INK, 1.6, 0.3, -2, 0, 2.5);
  trace(WALKER_LEGS);
  strokePath(SIGN_INK, 1.2);
  trace(WALKER_ARMS);
  strokePath(SIGN_INK, 1);
  ctx.restore();
}

const drawCrossingSign = shining([-16, -70, 17, -37], () => paintCrossingSign(0, -54));

/** Moves the origin to a distance on the horizon; false, with nothing to restore, when that is out of view. */
function enter(distance: number, horizon: number): boolean {
  const x = levelX(CAR_NOSE, distance);
  if (!inView(x - REACH, x + REACH)) return false;
  standAt(x, horizon);
  return true;
}

function drawWarnings(hazards: readonly { d: number }[], horizon: number, drawSign: () => void): void {
  for (const { d } of hazards) {
    if (!enter(d - WARNING_LEAD, horizon)) continue;
    drawSignPost(0, 0);
    drawSign();
    shell.ctx.restore();
  }
}

function onEachHead(paint: () => void): void {
  for (const { y, size } of HEADS) {
    const ctx = standAt(SIGNAL.x, y, size);
    paint();
    ctx.restore();
  }
}

const lampY = (index: number): number => SIGNAL.lampPitch * (index - 1);

function paintSignalHead(): void {
  paintBoard({ x: -13, y: -27.5, w: 26, h: 55 }, '#12161c');
  plate(sideways(-9, 9, evenly('#39414e', '#1d222b', '#0b0e13')), -9, -23.5, 18, 47, 4);
  for (const [i, { colour }] of LAMPS.entries()) {
    signalLamp(0, lampY(i), SIGNAL.lampRadius, colour, false);
    arc('#59616e', 1.1, 0, lampY(i), SIGNAL.lampRadius + 1.5, 1.08 * Math.PI, 1.92 * Math.PI);
  }
}

const drawSignal = dayProp([0, -113, 33, 9], () => {
  paintPost(SIGNAL.x, SIGNAL.foot, SIGNAL.height, 4.2);
  onEachHead(paintSignalHead);
});

/** For each of `LAMPS`: the lamp burning in both heads, and its colour on the road before the stop line. */
const SIGNAL_LIGHTS = LAMPS.map(({ colour }, i) => ({
  lamp: shining([SIGNAL.x - 24, -124, SIGNAL.x + 24, 2], () =>
    onEachHead(() => {
      paintSoftGlow(colour, 0.45, 0, lampY(i), 24, 24);
      signalLamp(0, lampY(i), SIGNAL.lampRadius, colour, true);
    }),
  ),
  road: shining([-70, SURFACE.top, 12, SURFACE.top + SURFACE.height], () => {
    box(
      sideways(-70, 0, evenly(hexA(colour, 0), hexA(colour, 0.1), hexA(colour, 0.4))),
      -70,
      SURFACE.top,
      70,
      SURFACE.height,
    );
    box(ROAD_PAINT, 0, SURFACE.top, 9, SURFACE.height);
  }),
}));

function drawTrafficLight(light: Light, horizon: number): void {
  if (!enter(light.d, horizon)) return;
  const state = lightState(light);
  const { lamp, road } = SIGNAL_LIGHTS[state === 'red' ? 0 : state === 'yellow' ? 1 : 2];
  road();
  drawSignal(0, 0);
  lamp();
  shell.ctx.restore();
}

/** The stripes grow towards the near kerb. */
const drawStripes = shining([-ZEBRA.nearHalf, SURFACE.top, ZEBRA.nearHalf + 8, SURFACE.top + SURFACE.height], () => {
  const depthAt = (stripe: number) => (stripe / (ZEBRA.stripes - 0.3)) ** 1.18;
  for (let stripe = 0.1; stripe < ZEBRA.stripes; stripe++) {
    const [far, near] = [depthAt(stripe), depthAt(stripe + 0.56)].map((depth) => ({
      y: SURFACE.top + SURFACE.height * depth,
      half: lerp(ZEBRA.farHalf, ZEBRA.nearHalf, depth),
    }));
    polygon('rgba(240,243,248,0.78)', [
      4 - far.half,
      far.y,
      4 + far.half,
      far.y,
      4 + near.half,
      near.y,
      4 - near.half,
      near.y,
    ]);
  }
});

const drawBeaconPost = dayProp([36, -78, 58, 9], () => {
  paintPost(46, 4, 80, 3);
  for (let y = -36; y < -6; y += 12) box('rgba(16,20,26,0.85)', 44.5, y, 3, 6);
});

const drawBeacon = shining([26, -98, 66, -38], () => {
  paintSoftGlow('#ffb61e', 0.5, 46, -79, 18, 18);
  disc(radialGradient(45, -80, 0, 6, evenly('#fff6d6', '#ffb61e', '#d97a0c')), 46, -79, 5);
  paintCrossingSign(46, -55);
});

function drawWalker(index: number): void {
  const progress = LS.ped[index] ?? 0;
  if (progress >= 1) return;
  const feet = SURFACE.top + SURFACE.height * (1 - progress);
  const pose = progress > 0 ? walking(WALKER.phase * progress) : AT_EASE;
  drawPasserBy(4, feet, lerp(WALKER.near, WALKER.far, progress), index, pose);
}

/** By crossing. Like the cars, the walkers come after the night's veil. */
const WALKERS: (() => void)[] = [];

function drawZebra(distance: number, index: number, horizon: number): void {
  if (!enter(distance, horizon)) return;
  drawStripes();
  drawBeaconPost(0, 0);
  drawBeacon();
  WALKERS[index] ??= () => drawWalker(index);
  giSonra(WALKERS[index]);
  shell.ctx.restore();
}

export function drawCrossings({ lights, peds }: Level, horizon: number): void {
  if (lights) drawWarnings(lights, horizon, drawLightSign);
  if (peds) drawWarnings(peds, horizon, drawCrossingSign);
  if (lights) for (const light of lights) drawTrafficLight(light, horizon);
  if (peds) for (let i = 0; i < peds.length; i++) drawZebra(peds[i].d, i, horizon);
}
