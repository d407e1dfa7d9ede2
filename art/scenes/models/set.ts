// The cars that stand in the scenes, made in three dimensions from the same measurements as the game's side views.
import { writeFileSync } from 'node:fs';
import { ImageData } from '@napi-rs/canvas';
import sharp from 'sharp';
import { assemble } from '../../cars/body/assemble';
import type { Body } from '../../cars/body/body';
import { bounds, lerp, type Point, steps } from '../../cars/draw/curves';
import { develop } from '../../cars/draw/develop';
import { FINE, Sheet } from '../../cars/draw/sheet';
import { MODELS } from '../../cars/models';
import { type Rim, SHOP_RIMS, STOCK_RIMS } from '../../cars/wheels/rims';
import { wheel } from '../../cars/wheels/wheel';
import type { Job, Run } from '../../lib/job';
import { target } from '../../lib/paths';
import { End, paintBack, paintFront, type Style } from './ends';
import { buildMesh, FLARE, POINTS, type Section, STATIONS, sections } from './mesh';
import { FIELD, Skin } from './skin';

/** By their names in the scenes: the catalogue's car, half its width in mm, the style of its ends, its rims. */
const CARS: Record<string, readonly [car: string, half: number, style: Style, rim: Rim]> = {
  hatch: ['hatch', 800, 'blocks', STOCK_RIMS.n_a],
  compact: ['golf8', 890, 'blocks', STOCK_RIMS.n_b],
  saloon: ['evo8', 890, 'blocks', STOCK_RIMS.n_a],
  estate: ['rs6c8', 940, 'blocks', STOCK_RIMS.n_a],
  coupe: ['supra', 900, 'rings', SHOP_RIMS[0]],
  racer: ['r34', 890, 'rings', STOCK_RIMS.n_b],
  wedge: ['huracan', 965, 'blades', STOCK_RIMS.s_a],
  muscle: ['charger70', 950, 'classic', STOCK_RIMS.k_a],
};
const SOURCES = ['art/scenes/models', 'art/cars/body', 'art/cars/draw', 'art/cars/models', 'art/cars/wheels'];
/** The mesh; the skin's colour, surface and light; the wheel. */
const FILES = ['.json', '_c.png', '_s.png', '_l.png', '_rim.png'];
/** A rear window shorter than this, in mm, stands upright and belongs to the back. */
const UPRIGHT_WINDOW = 260;
/** Where a car without a rear window gets a pane over its engine. */
const ENGINE_COVER = [-250, 750] as const;

/** The side view, with holes for the wheels. */
function paintSide(skin: Skin, body: Body): void {
  const { data, paint, cover } = develop(body, { width: FIELD.w, height: FIELD.h });
  const [head, tail] = [body.marks.head, body.marks.tail].map((lamp) => lamp && body.area(lamp));
  const [colour, surface, light] = skin.pictures.map(() => new ImageData(FIELD.w, FIELD.h));
  for (let i = 0; i < cover.length; i++) {
    const [x, y] = [(i % FIELD.w) * FINE, Math.floor(i / FIELD.w) * FINE];
    const hole = body.full.at(x, y) > 0.5 && body.shell.at(x, y) < 0.5;
    // Paint runs on beyond the outline, since the mesh never meets it exactly.
    const painted = cover[i] < 250 && body.hOf(y) > body.car.sill + 60 ? 1 : paint[i] / 255;
    const glass = body.glass.at(x, y) > 0.5;
    // The side view has the sky painted into its windows; here they mirror their own.
    const rgb = data.subarray(i * 4, i * 4 + 3).map((value) => (glass ? value * 0.45 : value));
    const bright = Math.max(...rgb) * (1 - painted);
    colour.data.set([...rgb, hole ? 0 : 255], i * 4);
    surface.data.set([255 * painted, lerp(glass ? 20 : 110, 60, painted), 100 * painted, 255], i * 4);
    light.data.set([bright * (head?.at(x, y) ?? 0) * 0.6, bright * (tail?.at(x, y) ?? 0) * 0.6, 0, 255], i * 4);
  }
  for (const [i, image] of [colour, surface, light].entries())
    skin.pictures[i].getContext('2d').putImageData(image, 0, 0);
}

function paintEnds(skin: Skin, body: Body, half: number, style: Style): void {
  const { ground, scale } = body.placing;
  const [front, back] = [ground, ground + FIELD.h].map((row) => new End(skin, row, scale, half));
  const height = (lamp: readonly Point[] | undefined, tallest: number) => {
    const { h0, h1 } = lamp ? bounds(lamp) : { h0: 640, h1: 770 };
    return (h0 + Math.min(h1, h0 + tallest)) / 2;
  };
  paintFront(front, style, height(body.marks.head, 130));
  paintBack(back, style, height(body.marks.tail, 200));
  const { backlight } = body.car;
  if (backlight && backlight[1] - backlight[0] < UPRIGHT_WINDOW) {
    back.box('glass', 0, half * 0.66, body.belt(backlight[0]) + 60, body.top(backlight[1]) - 70, 30);
  }
}

/** Windscreen and rear window as seen from above. Returns from where to where each reaches. */
function paintTop(skin: Skin, body: Body, section: (x: number) => Section): (readonly [number, number])[] {
  const { windscreen, backlight = ENGINE_COVER } = body.car;
  const panes = backlight[1] - backlight[0] >= UPRIGHT_WINDOW ? [windscreen, backlight] : [windscreen];
  for (const [from, to] of panes) {
    const edge = steps(from + 10, to - 10, 17).map((x) => [
      body.toPicture([x, 0])[0],
      (section(x).edgeZ - 75) * body.placing.scale,
    ]);
    skin.fill('glass', (ctx) => {
      for (const [x, z] of edge) ctx.lineTo(x, FIELD.h * 1.5 + z);
      for (const [x, z] of edge.toReversed()) ctx.lineTo(x, FIELD.h * 1.5 - z);
    });
  }
  return panes;
}

/** The wheel, 240 pixels in radius in the middle of 512. */
function wheelPicture(rim: Rim) {
  const sheet = new Sheet({ scale: 1, originX: 256, ground: 256 }, 512, 512);
  wheel(sheet, { x: 0, h: 0, tyre: 240 }, rim, { kind: 'shown' });
  const { data } = develop(sheet, { width: 512, height: 512, background: [20, 20, 22] });
  return sharp(data, { raw: { width: 512, height: 512, channels: 4 } }).resize(256);
}

async function build(name: string, outputs: string[], run: Run): Promise<void> {
  const [id, half, style, rim] = CARS[name];
  const body = assemble(MODELS[id], rim);
  const section = sections(body, half);
  const skin = new Skin();
  paintSide(skin, body);
  paintEnds(skin, body, half, style);
  const panes = paintTop(skin, body, section);

  const middle = body.car.wheelbase / 2;
  const widthAt = (x: number) => Math.max(...section(x).spots.map((spot) => spot[1]));
  const mirror = bounds(body.glassLine).x1 - 122;
  const model = {
    stations: STATIONS,
    points: POINTS,
    pxPerMm: body.placing.scale,
    midPx: body.toPicture([middle, 0])[0],
    groundPx: body.placing.ground,
    glass: panes.map((pane) => pane.map((x) => x - middle)),
    mirror: [mirror - middle, body.belt(mirror) + 40, half * 0.97],
    wheels: body.hubs.map(({ x, h, tyre, arch }) => ({ x: x - middle, h, r: tyre, arch, z: widthAt(x) + FLARE })),
    ...buildMesh(body, section),
  };
  const [meshFile, ...pictureFiles] = outputs.map((output) => target(output, run));
  writeFileSync(meshFile, `${JSON.stringify(model)}\n`);
  const pictures = [...skin.pictures.map((canvas) => sharp(canvas.toBuffer('image/png'))), wheelPicture(rim)];
  for (const [i, image] of pictures.entries()) await image.png({ palette: true, dither: 0 }).toFile(pictureFiles[i]);
}

export function jobs(): Job[] {
  return Object.keys(CARS).map((name) => {
    const outputs = FILES.map((ending) => `art/scenes/cars/${name}${ending}`);
    return { name, sources: SOURCES, outputs, make: (run) => build(name, outputs, run) };
  });
}
