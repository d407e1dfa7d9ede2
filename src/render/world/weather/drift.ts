/** Snow, leaves and the streaks of nitro, which drift between the viewer and the scene. */
import { clamp01, lerp, mod } from '../../../core/math';
import { box, disc, oval, strokePath, verticalGradient } from '../../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { hash } from '../../hash';
import { scene } from '../../state';
import { ABSENT, has, land } from '../scene';
import { keptSheet } from './sheet';
import { drawHaze, inTheOpen } from './shelter';

const NITRO_STREAKS = 14;
const FLAKE = 'rgb(240,246,255)';

const nitroHaze = keptGradient('nitrohz', () =>
  verticalGradient(ROAD_Y, ROAD_Y + ROAD_H, [
    [0, 'rgba(205,228,255,0.12)'],
    [0.5, 'rgba(205,228,255,0.02)'],
    [1, 'rgba(205,228,255,0.12)'],
  ]),
);

function coverBand(paint: string | CanvasGradient): void {
  box(paint, 0, ROAD_Y, shell.DW, ROAD_H);
}

/** The tile of far flakes. */
const FLURRY = { w: 310, h: 200, flakes: 110 };

const drawFlurry = keptSheet(FLURRY, (c) => {
  for (let i = 0; i < FLURRY.flakes; i++) {
    // The cube makes small, faint flakes the commonest: a hash of 0.5 gives 0.125, and so a radius
    // of 0.54 out of a possible 1.15.
    const near = hash(i + 0.7) ** 3;
    c.globalAlpha = 0.4 + 0.35 * near;
    // The margin of 2 exceeds the largest radius, so no flake is cut off at the seam between two
    // tiles.
    disc(FLAKE, 2 + (FLURRY.w - 4) * hash(1.3 * i + 11), 2 + (FLURRY.h - 4) * hash(2.1 * i + 5), 0.45 + 0.7 * near);
  }
});

/** A storm drives a second sheet of them across the first. */
function drawFlurries(): void {
  const { time } = S;
  // The sheet sways by 9 units and sinks by 22 a second, so the 200 high tile repeats after about
  // 9 s.
  drawFlurry(1, 0.3 * scene.px + 9 * Math.sin(0.7 * time), 22 * time);
  if (scene.WIN >= 2) drawFlurry(1, 0.5 * scene.px + 110 * time, 60 * time);
}

/** The far flakes, behind the gauges. */
export function drawSnowSheet(): void {
  if (scene.WIN && shell.EQN > 0) inTheOpen(drawFlurries);
}

/** The larger a flake, the nearer it is, and the faster the car leaves it behind. */
function drawFlakes(): void {
  const { ctx, DW } = shell;
  const { time } = S;
  const storm = scene.WIN >= 2;
  const count = (storm ? 150 : 60) / (shell.EQN === 0 ? 2 : 1);
  // Grows to 3.5 at 100 km/h and stays there.
  const stretch = 1 + Math.min(2.5, scene.kmhF / 40);
  ctx.fillStyle = FLAKE;
  // A longer flake is paler, but by less than it grows: at 40 km/h it is twice as long and has an
  // opacity of 0.6.
  ctx.globalAlpha = 0.85 / Math.sqrt(stretch);
  for (let i = 0; i < count; i++) {
    const size = 1 + 1.4 * hash(i + 7);
    const blown = time * (14 + 30 * hash(i + 9)) + 16 * Math.sin(1.3 * time + i);
    // Wind carries a flake to the right and the car's travel to the left. Sizes of 1 to 2.4 follow
    // 0.4 to 0.96 of the scrolling.
    const x = mod(DW * hash(i) + blown - 0.4 * size * scene.px, DW);
    const y = ROAD_Y + mod(ROAD_H * hash(i + 3) + time * (26 + 55 * hash(i + 40)), ROAD_H);
    ctx.fillRect(x, y, size * stretch, size);
  }
  // Needed because inTheOpen calls the drawing without a save of its own when no tunnel is in
  // sight.
  ctx.globalAlpha = 1;
}

export function drawSnow(): void {
  if (!scene.WIN) return;
  inTheOpen(drawFlakes);
  // The haze stays outside inTheOpen, as drawHaze sets up its own frame and covers the open road
  // itself.
  if (scene.WIN >= 2) drawHaze('rgba(210,220,235,0.1)');
}

function leafWeight(): number {
  const { map, module } = land;
  if (scene.WIN) return 0;
  // A map module's own rule goes before the plain `petals` flag, which knows only rain or no rain.
  if (module.petals) return module.petals(scene.RAIN);
  if (map.petals) return scene.RAIN ? 0 : 1;
  return has('leaves');
}

/** Fewer leaves fall at speed, where each is stretched. */
function leafCount(kmh: number): number {
  return Math.round(lerp(shell.EQN === 0 ? 8 : 16, 5, clamp01((kmh - 120) / 30)));
}

function drawFallingLeaves(): void {
  const { ctx } = shell;
  const { time } = S;
  // This asks whether the module has such a rule, not what it returns. The weight was already
  // tested in drawLeaves.
  const petals = land.map.petals || land.module.petals;
  const light = petals ? 'rgba(249,190,214,0.94)' : 'rgba(120,180,72,0.9)';
  const dark = petals ? 'rgba(242,166,200,0.9)' : 'rgba(202,150,52,0.85)';
  const height = ROAD_H + 60;
  const span = shell.DW + 90;
  const drift = 1.25 * scene.px + 14 * time;
  const stretch = 1 + Math.min(1.5, scene.kmhF / 80);
  ctx.save();
  // Only the shape is to be stretched, so x is divided by the same factor when the leaf is drawn.
  ctx.scale(stretch, 1);
  // They fall in front of the night's veil.
  ctx.globalAlpha = (petals ? 1 : leafWeight()) * (scene.isNight ? 0.36 : 1);
  // Counting down draws leaf 0 last. When speed lowers the count, the high numbers drop out and
  // the others keep their paths.
  for (let i = leafCount(scene.kmhF) - 1; i >= 0; i--) {
    const sway = 24 * Math.sin(time * (1.4 + 1.2 * hash(i + 2)) + 1.7 * i);
    const x = mod(span * hash(i + 11) + sway - drift, span) - 45;
    const y = ROAD_Y - 24 + mod(time * (24 + 30 * hash(i + 5)) + height * hash(i), height);
    const size = 2 + 1.8 * hash(i + 7);
    // The height swings between 0.2 and 0.6 of the width about once a second, as if the leaf
    // turned over while falling. Adding `i` keeps the leaves out of step.
    oval(
      hash(i + 1) > 0.5 ? light : dark,
      x / stretch,
      y,
      size,
      size * (0.2 + 0.4 * Math.abs(Math.sin(3 * time + i))),
      time * (1.6 + hash(i + 3)) + i,
    );
  }
  ctx.restore();
}

/** Forest leaves, or cherry petals. */
export function drawLeaves(): void {
  // Tested before inTheOpen, so that no tunnels are looked up and no clip is set when nothing
  // falls.
  if (leafWeight() > ABSENT) inTheOpen(drawFallingLeaves);
}

export function drawNitroStreaks(): void {
  if (!S.nosOn || S.nosDelay > 0) return;
  const { ctx, DW } = shell;
  ctx.lineCap = 'round';
  ctx.beginPath();
  for (let i = 0; i < NITRO_STREAKS; i++) {
    // The 211 staggers the streaks, which cross at 1400 units a second. They enter 60 to the right
    // of the screen and wrap round at -200.
    const x = DW + 60 - mod(1400 * S.time + 211 * i, DW + 260);
    const y = ROAD_Y + 6 + (ROAD_H - 12) * hash(2.3 * i);
    ctx.moveTo(x, y);
    ctx.lineTo(x + 70 + 90 * hash(i + 3), y);
  }
  // One stroke for the whole path, so streaks that overlap don't add up to a brighter patch.
  strokePath('rgba(220,235,255,0.16)', 2);
  // No save surrounds this drawing, so the line cap is put back by hand for whatever is stroked
  // next.
  ctx.lineCap = 'butt';
  coverBand(nitroHaze());
}
