// The five views that clothe the mesh. They are drawn in millimetres, the sides from the side picture itself.
import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import type { CarMesh } from '../../src/crash3d/gl/meshFormat';
import type { Body } from '../cars/body/body';
import { smoothstep, steps } from '../cars/draw/curves';
import { PATROL_BAR } from '../cars/extras/police';
import { sections } from '../scenes/models/mesh';
import { BAR_HALF, BOX, columnOf, HALF_WIDTH, PICTURE, rowOf } from './frame';

/** There are no mipmaps, and a finer atlas would shimmer. */
const PER_UNIT = 200;
const [LENGTH, HEIGHT, WIDTH] = [393, 124, 152];
export const ATLAS: CarMesh['atlas'] = {
  w: LENGTH + WIDTH,
  h: 2 * HEIGHT + WIDTH,
  pxm: PER_UNIT,
  bolge: {
    yanA: [0, 0, LENGTH, HEIGHT],
    yanB: [0, HEIGHT, LENGTH, HEIGHT],
    ust: [0, 2 * HEIGHT, LENGTH, WIDTH],
    on: [LENGTH, 0, WIDTH, HEIGHT],
    arka: [LENGTH, HEIGHT, WIDTH, HEIGHT],
  },
};

const INK = {
  white: '#dddcda',
  blue: '#14349a',
  yellow: '#e4ec20',
  glass: '#22323f',
  black: '#0c0d10',
  gap: '#55565a',
};
const LAMP = { red: '#b8202a', blue: '#2850c0', white: '#dfeaf4' };
/** The lettering on the doors, in the side picture: x, y, width, height. */
const LETTERING = [606, 416, 200, 54] as const;
/** The game's light leaves a flank this much darker than its paint, and its foot darker still. */
const SHADE = { flank: 1.1, foot: 1.22, from: -0.3, to: -0.1 };

function plate(ctx: SKRSContext2D, colour: string, x0: number, y0: number, x1: number, y1: number, radius = 0): void {
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.roundRect(x0, y0, x1 - x0, y1 - y0, radius);
  ctx.fill();
}

function paintSide(ctx: SKRSContext2D, side: Canvas, far: boolean): void {
  if (far) ctx.transform(-1, 0, 0, 1, 2 * PICTURE.middle, 0);
  // The mesh never meets the outline exactly, so the paint runs on beyond it.
  for (const reach of [16, 8, 3]) {
    for (const angle of steps(0, 1.75 * Math.PI, 8))
      ctx.drawImage(side, reach * Math.cos(angle), reach * Math.sin(angle));
  }
  ctx.drawImage(side, 0, 0);
  if (!far) return;
  const [x, y, w, h] = LETTERING;
  ctx.transform(-1, 0, 0, 1, 2 * x + w, 0);
  ctx.drawImage(side, x, y, w, h, x, y, w, h);
}

/** x forward from the rear axle, and across. */
function paintTop(ctx: SKRSContext2D, body: Body): void {
  const section = sections(body, HALF_WIDTH);
  plate(ctx, INK.white, -1400, -1100, 4200, 1100);
  for (const [from, to] of [body.car.windscreen, [-985, -790]]) {
    const edge = steps(from + 10, to, 9).map((x) => [x, section(x).edgeZ - 60]);
    ctx.fillStyle = INK.glass;
    ctx.beginPath();
    for (const [x, z] of edge) ctx.lineTo(x, z);
    for (const [x, z] of edge.toReversed()) ctx.lineTo(x, -z);
    ctx.fill();
  }
  plate(ctx, INK.black, 2260, -740, 2330, 740, 30);
  plate(ctx, INK.yellow, 2400, -400, 3760, 400, 60);
  plate(ctx, INK.blue, 2400, -365, 3730, 365, 40);
  for (const side of [-1, 1]) {
    plate(ctx, INK.black, -350, side * 570 - 20, 1280, side * 570 + 20, 20);
    plate(ctx, INK.gap, 2330, side * 700 - 6, 3640, side * 700 + 6);
    plate(ctx, INK.blue, -330, side * 170 - 70, 520, side * 170 + 70, 12);
  }
  const [x0, split, x1] = [PATROL_BAR.x0, PATROL_BAR.sp, PATROL_BAR.x1].map(
    (column) => body.fromPicture([column, 0])[0],
  );
  plate(ctx, LAMP.red, x0, -BAR_HALF, split, BAR_HALF);
  plate(ctx, LAMP.blue, split, -BAR_HALF, x1, BAR_HALF);
}

/** Across, and up from the road; `waist` is where the blue ends. */
function paintEnd(ctx: SKRSContext2D, waist: number, window: readonly [low: number, high: number], bar: string): void {
  plate(ctx, INK.white, -1100, 0, 1100, 1700);
  plate(ctx, INK.yellow, -1100, 0, 1100, waist + 22);
  plate(ctx, INK.blue, -1100, 0, 1100, waist);
  plate(ctx, INK.black, -1100, 0, 1100, 215);
  plate(ctx, INK.glass, -640, window[0], 640, window[1], 70);
  plate(ctx, INK.black, -BAR_HALF, 1450, BAR_HALF, 1700);
  for (const x of [-BAR_HALF + 10, -165, 180]) plate(ctx, bar, x, 1505, x + 330, 1610, 20);
}

function paintFront(ctx: SKRSContext2D): void {
  paintEnd(ctx, 650, [1030, 1390], LAMP.blue);
  plate(ctx, INK.black, -430, 290, 430, 720, 90);
  for (const h of steps(340, 660, 6)) plate(ctx, '#303238', -390, h, 390, h + 16);
  for (const side of [-1, 1]) {
    plate(ctx, INK.black, side * 680 - 150, 255, side * 680 + 150, 540, 40);
    plate(ctx, INK.black, side * 670 - 210, 665, side * 670 + 210, 790, 45);
    for (const z of [570, 740]) plate(ctx, LAMP.white, side * z - 45, 690, side * z + 45, 765, 36);
  }
}

function paintBack(ctx: SKRSContext2D): void {
  paintEnd(ctx, 970, [1070, 1335], LAMP.red);
  plate(ctx, INK.black, -1100, 0, 1100, 380);
  plate(ctx, INK.white, -240, 690, 240, 800, 12);
  for (const z of steps(-600, 480, 7)) plate(ctx, INK.yellow, z, 450, z + 120, 570);
  for (const side of [-1, 1]) {
    plate(ctx, '#9c1612', side * 660 - 320, 850, side * 660 + 320, 960, 30);
    plate(ctx, '#b4bac0', side * 620 - 110, 255, side * 620 + 110, 345, 45);
    plate(ctx, INK.black, side * 620 - 88, 272, side * 620 + 88, 328, 28);
  }
}

/** Takes the game's shading out of the sides beforehand, so that the car keeps its colours as it turns solid. */
function brightenSides(ctx: SKRSContext2D): void {
  const image = ctx.getImageData(0, 0, LENGTH, 2 * HEIGHT);
  for (let i = 0; i < image.data.length; i++) {
    if (i % 4 === 3) continue;
    const y = BOX.ymx - (Math.floor(i / 4 / LENGTH) % HEIGHT) / PER_UNIT;
    image.data[i] *= SHADE.flank * SHADE.foot ** (1 - smoothstep(SHADE.from, SHADE.to, y));
  }
  ctx.putImageData(image, 0, 0);
}

export function paintAtlas(body: Body, side: Canvas): Canvas {
  const atlas = createCanvas(ATLAS.w, ATLAS.h).getContext('2d');
  atlas.imageSmoothingQuality = 'high';
  plate(atlas, INK.white, 0, 0, ATLAS.w, ATLAS.h);
  const fine = PICTURE.perUnit / PER_UNIT;
  const view = (region: keyof typeof ATLAS.bolge, paint: (ctx: SKRSContext2D) => void) => {
    const [x, y, w, h] = ATLAS.bolge[region];
    const ctx = createCanvas(Math.round(w * fine), Math.round(h * fine)).getContext('2d');
    paint(ctx);
    atlas.drawImage(ctx.canvas, x, y, w, h);
  };
  const { scale, originX, ground } = body.placing;
  const [left, top, middle] = [columnOf(BOX.xmx), rowOf(BOX.ymx), BOX.zmx * PICTURE.perUnit];
  for (const region of ['yanA', 'yanB'] as const) {
    view(region, (ctx) => {
      ctx.translate(-left, -top);
      paintSide(ctx, side, region === 'yanB');
    });
  }
  view('ust', (ctx) => {
    ctx.transform(scale, 0, 0, scale, originX - left, middle);
    paintTop(ctx, body);
  });
  for (const region of ['on', 'arka'] as const) {
    view(region, (ctx) => {
      ctx.transform(scale, 0, 0, -scale, middle, ground - top);
      (region === 'on' ? paintFront : paintBack)(ctx);
    });
  }
  brightenSides(atlas);
  return atlas.canvas;
}
