/** The officers and the suspect. A figure faces right with its feet at the origin, and is some 30 units tall. */

import { guard } from '../../../core/guard';
import { clamp, clamp01, TAU } from '../../../core/math';
import { nightRun } from '../../../drive/weather/darkness';
import {
  bend,
  drawArm,
  drawContact,
  drawFace,
  drawHem,
  drawLeg,
  drawShoe,
  drawSideHair,
  drawTrunk,
  dye,
  paintLit,
} from '../../../render/smallFigure';
import { cached } from '../../../shell/cache';
import { framedArc, framedDisc } from '../../../shell/draw/panels';
import {
  box,
  disc,
  fillPath,
  line,
  oval,
  plate,
  polygon,
  standAt,
  strokePath,
  trace,
  traceRounded,
} from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { newSurface, withContext } from '../../../shell/surface';
import { S } from '../../../vehicle/state';

/** Police, and suspect. */
type Role = 'pol' | 'sus';
/** `up`: hands up; `reach`: holding out the cuffs; `bk0` and `bk1`: hands behind the back, free and cuffed. */
type Pose = 'idle' | 'walk' | 'run' | 'up' | 'reach' | 'bk0' | 'bk1';

/** A sprite's fewest and most pixels to a unit, the place of its feet, and its size in units. */
const MSN_PEDS = { B: [3, 6] as const, OX: 22, OY: 50, W: 44, H: 62 };
export const STRIDE_FRAMES = 6;

const CLOTHES = {
  pol: { jacket: dye('#25407a'), trousers: dye('#1a2336'), shoes: dye('#1b1e26'), sole: '#07080a' },
  sus: { jacket: dye('#7c8f3a'), trousers: dye('#3e5f94'), shoes: dye('#f2f2f2'), sole: '#cfd4dc' },
};
const SKIN = dye('#e8c39e');
const HAIR = '#4a2f1e';
const GOLD = '#f0c94a';
const BLACK = '#0c0e12';
const STEEL = '#cfd7e0';
/** The light on their edges, and how dark they get towards the ground: under the sky, and among lamps at night. */
const LIGHTS = {
  day: { rim: 'rgba(255,244,226,0.7)', dusk: 0.16 },
  night: { rim: 'rgba(150,184,255,0.85)', dusk: 0.72 },
};
type Light = keyof typeof LIGHTS;

/** How far the legs swing and the body bobs, and its lean in radians. */
const BEARING: Partial<Record<Pose, { swing?: number; bob?: number; lean?: number }>> = {
  walk: { swing: 3.5, bob: 1.2 },
  run: { swing: 5.6, bob: 2, lean: 0.13 },
  bk0: { lean: 0.15 },
  bk1: { lean: 0.15 },
};

const hanging = (swing: number) => [
  [-5.2 + 0.15 * swing, -13.4, -4.2 + 0.3 * swing, -9.5],
  [5.2 - 0.15 * swing, -13.4, 4.2 - 0.3 * swing, -9.5],
];

/** The back arm and the front arm, by their elbow and hand. */
// biome-ignore format: a pose to a line
const ARMS: Record<Pose, (swing: number) => number[][]> = {
  idle: hanging,
  walk: hanging,
  run: (s) => [[-4.4 - 0.55 * s, -13.2, -1.6 - 0.9 * s, -11.2], [5 + 0.55 * s, -14, 7.6 + 0.9 * s, -12.2]],
  up: () => [[-8.4, -22.4, -8.9, -31], [8.4, -22.4, 8.9, -31]],
  reach: () => [[-5.2, -13.4, -4.4, -9.5], [10.2, -15.8, 15.4, -14.4]],
  bk0: () => [[-7.6, -13, -11.4, -10.6], [-5.6, -13.8, -9.4, -9.4]],
  bk1: () => [[-7.6, -13, -10.8, -10.6], [-5.6, -13.8, -10.8, -10.4]],
};

function drawLegs(role: Role, swing: number): void {
  const { trousers, shoes, sole } = CLOTHES[role];
  for (const side of [-1, 1]) {
    const foot = (1.6 + 0.4 * swing) * side;
    drawShoe(shoes, sole, role === 'sus' ? '#c9412f' : sole, foot, 0.5, 0.82);
    drawLeg(trousers, 3.4, 1.6 * side, -8, foot);
  }
}

function drawArms(role: Role, pose: Pose, swing: number): void {
  const ring = (x: number, y: number, radius: number) => {
    framedDisc(x, y, radius, '', '#59626e', 0.9);
    framedDisc(x - 0.1, y - 0.15, radius, '', STEEL, 0.5);
  };
  if (pose === 'reach') {
    ring(16.6, -13.2, 1.5);
    ring(18.6, -12.4, 1.2);
  }
  for (const [i, [elbowX, elbowY, handX, handY]] of ARMS[pose](swing).entries())
    drawArm(CLOTHES[role].jacket, SKIN, '', 2.6, i ? 4.2 : -4.2, -17, elbowX, elbowY, handX, handY);
  if (pose !== 'bk1') return;
  ring(-11.6, -10.5, 1.4);
  ring(-9.6, -10.3, 1.4);
  line(STEEL, 0.9, -10.3, -10.4, -10.9, -10.4);
}

/** The head's features are those of a head of radius 4.8. */
function drawHead(surprised: boolean): void {
  const ctx = standAt(0, -23, 4.2 / 4.8);
  drawFace(SKIN, HAIR);
  drawSideHair(HAIR);
  if (surprised) oval('#4a2a20', 2.2, 3.3, 1, 0.9);
  else bend('#8a4b3c', 0.45, 1.4, 3.2, 2.4, 3.5, 3.4, 3.1);
  ctx.restore();
}

function drawOfficer(): void {
  const { jacket } = CLOTHES.pol;
  polygon('#a9cdf2', [-2.2, -19.4, 2.2, -19.4, 0, -15.6]);
  polygon(BLACK, [-0.5, -18.4, 0.5, -18.4, 0.7, -16.4, 0, -15.4, -0.7, -16.4]);
  line(jacket.dark, 0.35, 0, -15.4, 0, -10.6);
  plate(jacket.dark, 1.4, -15.4, 2.2, 2, 0.4);
  line(jacket.light, 0.3, 1.4, -15.2, 3.6, -15.2);
  box('#10141c', -4.8, -10.4, 9.6, 1.3);
  plate(GOLD, -0.8, -10.4, 1.6, 1.3, 0.3);
  plate('#10141c', 3, -10.2, 1.6, 2.4, 0.4);
  polygon(GOLD, [-3.3, -15.4, -2.3, -15.7, -1.3, -15.4, -1.5, -14.2, -2.3, -13.5, -3.1, -14.2]);
  for (const x of [-4.6, 3]) box(GOLD, x, -18.6, 1.6, 0.7);
  drawHead(false);
  traceRounded([-4.9, -25.6, -5.6, -28.6, -4.2, -30.4, 0, -30.8, 4.4, -30.4, 5.8, -28.4, 4.9, -25.6]);
  fillPath(jacket.base);
  bend(jacket.dark, 1, -4.8, -26, -5, -28.6, -3.6, -29.8);
  bend(jacket.light, 0.5, 0.6, -29.9, 3.6, -30, 4.8, -28.6);
  box(BLACK, -4.7, -26.6, 9.5, 1.6);
  traceRounded([-1.6, -25.4, 4.6, -25.6, 6.4, -24.5, 5.8, -23.9, 2.6, -24.4, -1.4, -24.4]);
  fillPath(BLACK);
  line('#4c5568', 0.3, 0.4, -25, 4.8, -25);
  disc(GOLD, 1.2, -28, 1);
}

function drawSuspect(surprised: boolean): void {
  const { jacket } = CLOTHES.sus;
  traceRounded([-4, -19.4, 0, -17.4, 4, -19.4, 3.6, -17.6, 0, -15.8, -3.6, -17.6]);
  fillPath(jacket.light);
  line(jacket.dark, 0.5, 0, -16.4, 0, -8);
  plate(jacket.dark, -2.8, -11.4, 5.6, 2.6, 1.2);
  line(jacket.light, 0.3, -2.4, -11.3, 2.4, -11.3);
  drawHem(jacket, 4.8, -7);
  drawHead(surprised);
  framedArc(0, -24.3, 4.4, Math.PI, TAU, '#e58a2d');
  for (const x of [-2.6, -0.9, 0.9, 2.6]) bend('#c06f1c', 0.35, x, -25, 0.9 * x, -27, 0.5 * x, -28.3);
  plate('#c06f1c', -4.5, -25.4, 9, 1.8, 0.7);
  line('#e9a55c', 0.3, 0.5, -25.1, 4, -25.1);
}

/** `phase` is the stride's, in radians. */
function msnPedFig(role: Role, pose: Pose, phase: number): void {
  const { ctx } = shell;
  const { swing = 0, bob = 0, lean = 0 } = BEARING[pose] ?? {};
  ctx.translate(0, -bob * Math.abs(Math.cos(phase)));
  ctx.rotate(lean);
  drawLegs(role, swing * Math.sin(phase));
  drawArms(role, pose, swing * Math.sin(phase));
  drawTrunk(CLOTHES[role].jacket, 4.8, -19, -7);
  if (role === 'pol') drawOfficer();
  else drawSuspect(pose === 'up');
}

function bake(light: Light, role: Role, pose: Pose, phase = 0): HTMLCanvasElement {
  const { rim, dusk } = LIGHTS[light];
  const { OX, OY, W, H } = MSN_PEDS;
  const B = clamp(Math.ceil(2.4 * shell.RSD), ...MSN_PEDS.B);
  const surface = newSurface(W * B, H * B);
  surface.setTransform(B, 0, 0, B, OX * B, OY * B);
  withContext(surface, () => {
    drawContact(1.5, 6, 1.6);
    paintLit({ x: -OX, y: -OY, w: W, h: H }, () => msnPedFig(role, pose, phase), rim, dusk, B);
  });
  return surface.canvas;
}

const bakeAll = (light: Light) => () => {
  const sprites: Record<string, HTMLCanvasElement | undefined> = {
    pol_i: bake(light, 'pol', 'idle'),
    pol_k: bake(light, 'pol', 'reach'),
    sus_i: bake(light, 'sus', 'idle'),
    sus_u: bake(light, 'sus', 'up'),
    sus_b0: bake(light, 'sus', 'bk0'),
    sus_b1: bake(light, 'sus', 'bk1'),
  };
  for (let frame = 0; frame < STRIDE_FRAMES; frame++) {
    sprites[`pol_r${frame}`] = bake(light, 'pol', 'run', (TAU * frame) / STRIDE_FRAMES);
    sprites[`sus_w${frame}`] = bake(light, 'sus', 'walk', (TAU * frame) / STRIDE_FRAMES);
  }
  return sprites;
};
const SPRITES = { day: cached('lasting', bakeAll('day')), night: cached('lasting', bakeAll('night')) };

/** The sprites by key, for the light of this run. They are baked when first asked for. */
export const msnPedBake = () => SPRITES[nightRun() ? 'night' : 'day']();

/** Draws a figure with its feet at (x, y); `flip` makes it face left. */
export function msnPedSpr(key: string, x: number, y: number, scale: number, alpha = 1, flip = false): void {
  const sprite = guard(msnPedBake)?.[key];
  if (!sprite) return;
  const { ctx } = shell;
  const { OX, OY, W, H } = MSN_PEDS;
  ctx.save();
  ctx.globalAlpha *= clamp01(alpha);
  ctx.transform(flip ? -scale : scale, 0, 0, scale, x, y);
  ctx.drawImage(sprite, -OX, -OY, W, H);
  ctx.restore();
}

/** The suspect of the arrest in a marked zone, `t` seconds after he has raised his hands. */
export function msnHandsFig(gx: number, gy: number, k: number, t: number): void {
  const ctx = standAt(gx + 86 * k, gy, 1.6 * k);
  const wave = 1.5 * Math.sin(10 * S.time);
  const limbs = [
    [0, -32, 0, -14],
    [-5, 0, 0, -14, 5, 0],
    [-10, -49, -9, -40 + wave, 0, -29, 9, -40 - wave, 10, -49],
  ];
  ctx.globalAlpha = Math.min(1, t / 0.6);
  ctx.lineCap = 'round';
  ctx.lineJoin = 'round';
  disc(SKIN.base, 0, -38, 6);
  for (const points of limbs) {
    trace(points);
    strokePath('#dfe5ec', 3);
  }
  ctx.restore();
}
