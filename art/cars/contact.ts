// Contact sheets of the finished pictures, painted, wheeled and cut out by the game's own passes.
import { mkdirSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { createCanvas, ImageData, loadImage } from '@napi-rs/canvas';
import sharp from 'sharp';
import { cutOut } from '../../src/carart/pixels/cutOut';
import { copyOf } from '../../src/carart/pixels/image';
import { paintBody } from '../../src/carart/pixels/paint';
import { prepareWheels } from '../../src/carart/pixels/prepareWheels';
import { stokJantAd } from '../../src/carart/stockRims';
import { finish } from '../../src/core/job';
import { PAINTS } from '../../src/vehicle/paints.data';
import { readArguments, refuse } from '../../tools/usage';
import { picture, previewDir, root } from '../lib/paths';
import { flattenAsGame, wheelPlans } from './check';
import { HEIGHT, WIDTH } from './draw/develop';
import { decode } from './pictures';
import { readRecord } from './record';
import { STOCK_OFFSETS, WHEEL_SIDE, WHEEL_TYRE } from './wheels/loose';

/** The longest car, in pixels at the scale at which the game draws all cars alike. */
const CELL = { wide: 1760, tall: 560 };
const COLOURS = [5, 1, 2, 10, 7, 13, 4, 11, 3, 9, 12, 8, 6];

const USAGE = `npm run sheet -- [--columns 4] [--colours 1] [--width 1500] [--shift 0] [--out name] PICTURE …

A picture's name may hold * for any text: 'golf8_*' '*_base'`;

const { values, positionals } = readArguments(USAGE, {
  columns: { type: 'string', default: '4' },
  colours: { type: 'string', default: '1' },
  width: { type: 'string', default: '1500' },
  shift: { type: 'string', default: '0' },
  out: { type: 'string', default: 'cars' },
});
const { geometry } = readRecord();
const all = readdirSync(join(root, 'public/assets'))
  .map((file) => file.replace('.webp', ''))
  // The police livery with its lamps on is a half-size preview.
  .filter((name) => !name.endsWith('_on'))
  .sort((a, b) => a.localeCompare(b, 'en', { numeric: true }));
const carOf = (name: string) => name.replace(/_(base|kit|skin).*/, '').replace('350z', 'z350');
const pictures = positionals.flatMap((pattern) =>
  all.filter((name) => new RegExp(`^${pattern.replaceAll('*', '\\w*')}$`).test(name) && geometry[carOf(name)]),
);
if (!pictures.length) refuse(USAGE, 'Name the pictures to show.');
const names = pictures.flatMap((name) => Array<string>(Number(values.colours)).fill(name));

async function asInGame(name: string, colour: number) {
  const id = carOf(name);
  const car = geometry[id];
  const image = await decode(join(root, picture(name)));
  flattenAsGame(name, id, image);
  const plans = wheelPlans({ id, geometry: car });
  const { clear } = finish(prepareWheels(image, plans, car.wr, { scan: false }));
  const unpainted = copyOf(image);
  if (!name.includes('skin')) paintBody(image, { car, paint: PAINTS[colour], clear, scale: 1 });
  cutOut(image, { unpainted });
  const canvas = createCanvas(WIDTH, HEIGHT);
  const pen = canvas.getContext('2d');
  pen.putImageData(new ImageData(image.data, WIDTH, HEIGHT), 0, 0);
  // Kits show off the shop's rims, one after the other.
  const kit = /_kit_(\d+)/.exec(name)?.[1];
  const rim = kit ? `wheel_${((Number(kit) - 1) % 14) + 1}` : stokJantAd(id);
  const [dx, dy] = STOCK_OFFSETS[rim.slice(-3)] ?? [0, 0];
  const wheel = await loadImage(join(root, picture(rim)));
  for (const {
    hub: [x, y],
    tyre,
  } of plans.filter((plan) => !plan.fender)) {
    pen.save();
    pen.beginPath();
    pen.arc(x, y, tyre, 0, 7);
    pen.clip();
    const half = (tyre * WHEEL_SIDE) / 2 / WHEEL_TYRE;
    pen.drawImage(wheel, x + half * (dx - 1), y + half * (dy - 1), 2 * half, 2 * half);
    pen.restore();
  }
  return canvas;
}

const columns = Number(values.columns);
const sheetWidth = Number(values.width);
const fit = sheetWidth / columns / CELL.wide;
const sheet = createCanvas(sheetWidth, Math.ceil(Math.ceil(names.length / columns) * CELL.tall * fit));
const pen = sheet.getContext('2d');
pen.imageSmoothingQuality = 'high';
pen.fillStyle = '#a4b1be';
pen.fillRect(0, 0, sheet.width, sheet.height);
pen.fillStyle = '#000';
for (const [i, name] of names.entries()) {
  const { art, wheels, tireR } = geometry[carOf(name)];
  const [left, top] = [(i % columns) * CELL.wide * fit, Math.floor(i / columns) * CELL.tall * fit];
  const scale = fit * art;
  const car = await asInGame(name, COLOURS[(i + Number(values.shift)) % COLOURS.length]);
  pen.drawImage(
    car,
    left + (CELL.wide * fit - WIDTH * scale) / 2,
    top + (CELL.tall - 10) * fit - (wheels[1][1] + tireR) * scale,
    WIDTH * scale,
    HEIGHT * scale,
  );
  pen.fillText(name, left + 4, top + 12);
}
mkdirSync(previewDir, { recursive: true });
const file = join(previewDir, `${values.out}.jpg`);
await sharp(sheet.toBuffer('image/png')).jpeg({ quality: 92, chromaSubsampling: '4:4:4' }).toFile(file);
console.log(file);
