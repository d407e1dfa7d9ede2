/** Puts a region's layers together as the game does, for judging them without it. See README.md. */
import { existsSync, mkdirSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { createCanvas, type Image, loadImage, type SKRSContext2D } from '@napi-rs/canvas';
import { readArguments, refuse } from '../../tools/usage';
import { picture, previewDir, root } from '../lib/paths';
import { MAPS } from './maps';
import { assetOf, daysOf, type Layer, type MapTable, type Region, type Roadside, widthOf } from './table';

/** The part of the screen that holds the scenery, in design units, and how finely it is drawn. */
const VIEW = { width: 960, height: 200, horizon: 176, zoom: 2 };
const UNITS_PER_METRE = 22;
/** The screen's x at which layers are pinned to the road. */
const PIN = 190;
const ROADSIDE = { pitch: 46, factor: 0.55 };
const COLOURS = {
  day: { sky: ['#3a7cc4', '#76b0e0', '#b0d4ee'], water: ['#8cb0c2', '#3d7394'], road: ['#59616c', '#41474f'] },
  winter: { sky: ['#16224a', '#232f5a', '#3a4672'], water: ['#33435c', '#16304a'], road: ['#93a4c4', '#7f92b6'] },
  night: { sky: ['#0e1a3a', '#1c2b52', '#353b60'], water: ['#394a60', '#1e3550'], road: ['#3a4150', '#2a2f3a'] },
};

type Light = keyof typeof COLOURS;
/** By the letter behind a metre. */
const LIGHT_BY_LETTER: Record<string, Light | undefined> = { n: 'night', w: 'winter' };

/** The picture or its preview, whichever is newer. */
function load(map: MapTable, key: string): Promise<Image> | undefined {
  const name = assetOf(map, key);
  // Missing files are filtered out first because `statSync` throws on them. With none left the
  // result is undefined, which is what lets `draw` fall back with `??`.
  const files = [join(root, picture(name)), join(previewDir, `${name}.webp`)].filter(existsSync);
  const [newest] = files.sort((a, b) => statSync(b).mtimeMs - statSync(a).mtimeMs);
  return newest ? loadImage(newest) : undefined;
}

type Box = [x: number, y: number, width: number, height: number];

function surface(): SKRSContext2D {
  const g = createCanvas(VIEW.width * VIEW.zoom, VIEW.height * VIEW.zoom).getContext('2d');
  g.imageSmoothingQuality = 'high';
  g.scale(VIEW.zoom, VIEW.zoom);
  return g;
}

/** One look at a map from one metre of a region. */
class View {
  private readonly scene = surface();
  /**
   * What glows, gathered apart from the scene and added to it last; by day it stays empty.
   */
  private readonly lights = surface();
  private readonly map: MapTable;
  private readonly scroll: number;
  private readonly light: Light;

  constructor(map: MapTable, metre: number, light: Light) {
    this.map = map;
    this.scroll = metre * UNITS_PER_METRE;
    this.light = light;
  }

  /**
   * Awaits each layer in turn, since loading them side by side would let a slow picture land on
   * top of a nearer one. The road comes after the roadside and covers whatever hangs below the
   * horizon. The scene is left in `lighter` mode with lowered alpha, so a view can be painted only
   * once.
   */
  async paint(region: Region): Promise<SKRSContext2D> {
    const { sky, water, road } = COLOURS[this.light];
    this.band(0, VIEW.horizon, sky);
    if (region.water) this.band(VIEW.horizon - region.water, VIEW.horizon, water);
    for (const layer of region.layers) await this.layer(layer);
    if (region.roadside) await this.roadside(region.roadside);
    this.band(VIEW.horizon, VIEW.height, road);
    this.scene.globalCompositeOperation = 'lighter';
    this.scene.globalAlpha = 0.92;
    this.scene.drawImage(this.lights.canvas, 0, 0, VIEW.width, VIEW.height);
    return this.scene;
  }

  /**
   * Needs at least two colours, as one would divide by zero; three get their stops at 0, 0.5 and
   * 1.
   */
  private band(top: number, bottom: number, colours: string[]): void {
    const fade = this.scene.createLinearGradient(0, top, 0, bottom);
    for (const [i, colour] of colours.entries()) fade.addColorStop(i / (colours.length - 1), colour);
    this.scene.fillStyle = fade;
    this.scene.fillRect(0, top, VIEW.width, bottom - top);
  }

  private async layer(layer: Layer): Promise<void> {
    if (!layer.place) return;
    const { factor, base, anchor, left = 0 } = layer.place;
    const length = widthOf(layer);
    // Chosen so that the layer's middle reaches `PIN` at its anchor: 100 wide with factor 0.2 and
    // anchor 450, it starts at 1980 - 50 = 1930, and at metre 450 its left edge is at 190 + 1930 -
    // 1980 = 140.
    const start = anchor === undefined ? left : anchor * UNITS_PER_METRE * factor - length / 2;
    const x = PIN + start - this.scroll * factor;
    // Lands above -length and at most at 0, so two copies fill the view if the layer is at least
    // 960 wide: x = -2500 with length 2000 gives -500 and 1500.
    const first = x - Math.ceil(x / length) * length;
    for (const origin of layer.tiled ? [first, first + length] : [x]) {
      for (const { key, left, width } of daysOf(layer)) {
        // The extra unit lets neighbours overlap, so that fractional positions leave no thin gap
        // between them.
        await this.draw(key, [origin + left, VIEW.horizon - base - layer.height, width + 1, layer.height]);
      }
    }
  }

  private async roadside({ sheet, cells }: Roadside): Promise<void> {
    const layer = this.map.regions.flatMap(({ layers }) => layers).find(({ name }) => name === sheet);
    if (!layer?.cell) throw new Error(`${sheet} is no sheet`);
    // The same slot number gives the same value, from 0 to just under 1, so things keep their cell
    // and size from whichever metre they are seen.
    const chance = (n: number) => Math.abs(Math.sin(n * 127.1) * 43758.5453) % 1;
    const offset = this.scroll * ROADSIDE.factor;
    // At metre 100 the offset is 2200 × 0.55 = 1210, so the slots run from 24 to 49. Starting two
    // early and ending 100 units late keeps things that are only partly in view.
    for (let i = Math.floor(offset / ROADSIDE.pitch) - 2; i * ROADSIDE.pitch < offset + VIEW.width + 100; i++) {
      const cell = cells[Math.floor(chance(i) * cells.length)];
      const size = 0.7 + 0.5 * chance(i + 0.3);
      const [width, height] = [layer.cell * size, layer.height * size];
      const box: Box = [i * ROADSIDE.pitch - offset - width / 2, VIEW.horizon + 3 - height, width, height];
      if (cell >= 0) await this.draw(sheet, box, cell, widthOf(layer) / layer.cell);
    }
  }

  /** In the dark a picture also hides the lights behind it and adds its own. */
  private async draw(key: string, box: Box, cell = 0, cells = 1): Promise<void> {
    if (box[0] > VIEW.width || box[0] + box[2] < 0) return;
    // Cuts the cell by the image's own pixels, so pictures of different densities fit the same
    // box.
    const put = (g: SKRSContext2D, image: Image | undefined) =>
      image && g.drawImage(image, (image.width * cell) / cells, 0, image.width / cells, image.height, ...box);
    const suffix = { day: '', night: 'N', winter: 'W' }[this.light];
    const image = await (load(this.map, key + suffix) ?? load(this.map, key));
    put(this.scene, image);
    if (this.light === 'day') return;
    this.lights.globalCompositeOperation = 'destination-out';
    put(this.lights, image);
    // Without this the picture's own lights would erase instead of being drawn.
    this.lights.globalCompositeOperation = 'source-over';
    put(this.lights, await load(this.map, `${key}L`));
  }
}

const USAGE = 'npm run compose -- <map> <region> [metre, or 900n by night, 900w in winter …] [--out file]';
const { values, positionals } = readArguments(USAGE, { out: { type: 'string' } });
const [mapName, regionName, ...metres] = positionals;
const map = MAPS.find(({ name }) => name === mapName);
const region = map?.regions.find(({ name }) => name === regionName);
if (!map) refuse(USAGE, `Maps: ${MAPS.map(({ name }) => name).join(' ')}`);
// The test on `length` also turns away regions that only hold pictures to be made. What follows
// relies on `refuse` not returning.
if (!region?.length) refuse(USAGE, `Regions of ${map.name}: ${map.regions.map(({ name }) => name).join(' ')}`);
const { length } = region;
/**
 * A region of 1500 m gives 150, 750 and 1350 by day, then 750n and 750w.
 */
const looks = metres.length
  ? metres
  : [`${0.1 * length}`, `${0.5 * length}`, `${0.9 * length}`, `${0.5 * length}n`, `${0.5 * length}w`];
const sheet = createCanvas(VIEW.width * VIEW.zoom, VIEW.height * VIEW.zoom * looks.length);
for (const [i, look] of looks.entries()) {
  // `parseFloat` stops at the letter, so 900n gives 900; a look that ends in a digit finds no
  // light and falls back to day.
  const view = await new View(map, Number.parseFloat(look), LIGHT_BY_LETTER[look.at(-1) ?? ''] ?? 'day').paint(region);
  sheet.getContext('2d').drawImage(view.canvas, 0, i * view.canvas.height);
}
const file = values.out ?? join(previewDir, `${map.name}-${region.name}.png`);
mkdirSync(dirname(file), { recursive: true });
writeFileSync(file, sheet.toBuffer('image/png'));
console.log(file);
