// The patrol car as it crashes: its mesh with the atlas, and its body and wheel as loose pictures.
import { writeFileSync } from 'node:fs';
import { type Canvas, createCanvas, ImageData } from '@napi-rs/canvas';
import sharp from 'sharp';
import { type CarMesh, PART_NAMES } from '../../src/crash3d/gl/meshFormat';
import { KU_PLS_VERI, PATROL_FILES } from '../../src/crash3d/police/pictures.data';
import { assemble } from '../cars/body/assemble';
import type { Body } from '../cars/body/body';
import { develop, type Pixels } from '../cars/draw/develop';
import { Sheet } from '../cars/draw/sheet';
import { lightBar, PATROL_BAR } from '../cars/extras/police';
import { fitKit } from '../cars/kits/sets';
import { Brush } from '../cars/liveries/brush';
import { rs6c8_polis } from '../cars/liveries/tuners';
import { PATROL_CAR } from '../cars/models';
import { STOCK_RIMS } from '../cars/wheels/rims';
import { wheel } from '../cars/wheels/wheel';
import type { Job, Run } from '../lib/job';
import { picture, target } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { ATLAS, paintAtlas } from './atlas';
import { addFittings } from './fittings';
import { BOX, columnOf, PICTURE, rowOf, toMesh } from './frame';
import { Parts } from './parts';
import { addShell, type Detail, fineSections } from './shell';

/**
 * `sides` must be even, because the shell lays sides / 2 + 1 sections round each arch. The rows
 * add up to 15 from the lower edge to the middle of the roof here, and to 11 in the coarse level.
 */
const FINE: Detail = { step: 190, rows: [6, 3, 6], sides: 20 };
const COARSE: Detail = { step: 330, rows: [4, 3, 4], sides: 12 };
const MESH_FILE = `public/assets/${PATROL_FILES.mesh}`;

function canvasOf({ data, width, height }: Pixels): Canvas {
  const canvas = createCanvas(width, height);
  canvas.getContext('2d').putImageData(new ImageData(data, width, height), 0, 0);
  return canvas;
}

/** The side picture, transparent round the car. */
function sidePicture(body: Body): Canvas {
  // The kit and the bar work on the body itself, for their results are not kept. They come before
  // the brush and before develop(), so that both meet the finished car.
  fitKit(body, 'devriye', 0);
  lightBar(body, PATROL_BAR, false);
  const brush = new Brush(body);
  rs6c8_polis.paint(brush);
  return canvasOf(develop(body, { livery: brush.pixels }));
}

/**
 * Both levels are cut from the same section function, so they differ in how finely they divide the
 * shape and not in the shape.
 */
function meshOf(body: Body): CarMesh {
  const section = fineSections(body);
  const [fine, coarse] = [FINE, COARSE].map((detail) => {
    const parts = new Parts((point) => toMesh(body, point));
    addShell(parts, body, section, detail);
    addFittings(parts, body, detail.sides);
    return parts;
  });
  // Again the rear hub comes first. Height 0 across the car will do, as only x and y are kept.
  const [rear, front] = body.hubs.map(({ x, h }) => toMesh(body, [x, h, 0]));
  // Centres come from the fine level alone. A part without a single triangle there has no box, and
  // centre() would throw, so every name in PART_NAMES must be filled.
  return {
    parca: PART_NAMES,
    yuksek: fine.pack(),
    dusuk: coarse.pack(),
    arac: { ...BOX, sprPxBirim: PICTURE.perUnit, tekerOn: [front[0], front[1]], tekerAr: [rear[0], rear[1]] },
    atlas: ATLAS,
    doku: PATROL_FILES.atlas,
    merkez: Object.fromEntries(PART_NAMES.map((name) => [name, fine.centre(name)])),
  };
}

/**
 * Cuts the picture to W by H pixels with mesh point (xl, yt) in its upper left corner, at P pixels
 * to a mesh unit.
 */
function looseBody(side: Canvas, body: Body): Canvas {
  const { xl, yt, P, W, H } = KU_PLS_VERI;
  const [, floor] = body.toPicture([0, body.car.sill - 30]);
  const ctx = createCanvas(W, H).getContext('2d');
  ctx.imageSmoothingQuality = 'high';
  // Scaling comes first, so the shift and everything drawn after it count in pixels of the side
  // picture. There columns run against mesh x: x 0.9817 is column 2.8.
  ctx.scale(P / PICTURE.perUnit, P / PICTURE.perUnit);
  ctx.translate(-columnOf(xl), -rowOf(yt));
  ctx.drawImage(side, 0, 0);
  ctx.fillStyle = '#101012';
  // Dark discs, 3 pixels larger than the tyres, cover the painted wheels. Both go into one path;
  // the line that joins them encloses nothing, so one fill does.
  for (const [i, [x, y]] of body.stance.wheels.entries()) ctx.arc(x, y, body.stance.tyres[i] + 3, 0, 2 * Math.PI);
  ctx.fill();
  // This must follow the discs, whose lower parts it cuts off along with all else below the floor
  // line.
  ctx.clearRect(0, floor, side.width, side.height);
  return ctx.canvas;
}

/** It has no caliper, which would turn with it. */
function looseWheel(): Canvas {
  const { tekerP, tekerR, tekerW: width, tekerH: height } = KU_PLS_VERI;
  // A tyre of 360 mm comes out tekerR * tekerP pixels in radius, with its hub in the middle of the
  // sheet.
  const sheet = new Sheet({ scale: (tekerR * tekerP) / 360, originX: width / 2, ground: height / 2 }, width, height);
  wheel(sheet, { x: 0, h: 0, tyre: 360 }, STOCK_RIMS.n_a, { kind: 'loose' });
  // Zeroes in all four channels are a fully transparent livery.
  return canvasOf(develop(sheet, { width, height, livery: new Uint8ClampedArray(4 * width * height) }));
}

async function make(run: Run): Promise<void> {
  const body = assemble(PATROL_CAR, STOCK_RIMS.n_a, 'shown');
  // The side picture is made before the mesh, because making it fits the kit to the body that
  // meshOf() then measures.
  const side = sidePicture(body);
  // Rounds numbers at any depth to six decimals, 0.1234567 to 0.123457, which keeps the file
  // short; whole numbers stay as they are.
  const short = (_: string, value: unknown) => (typeof value === 'number' ? Number(value.toFixed(6)) : value);
  writeFileSync(target(MESH_FILE, run), JSON.stringify(meshOf(body), short));
  const save = (canvas: Canvas, name: string) => savePicture(sharp(canvas.toBuffer('image/png')), name, run, 94);
  await save(paintAtlas(body, side), PATROL_FILES.atlas);
  await save(looseBody(side, body), KU_PLS_VERI.govde);
  await save(looseWheel(), KU_PLS_VERI.teker);
}

/**
 * `outputs` has to name each file that make() writes: the mesh and three pictures.
 */
export const jobs = (): Job[] => [
  {
    name: 'patrol',
    sources: ['art/wreck', 'art/scenes/models/mesh.ts', picture('devriye_base')],
    data: KU_PLS_VERI,
    outputs: [MESH_FILE, ...[PATROL_FILES.atlas, KU_PLS_VERI.govde, KU_PLS_VERI.teker].map(picture)],
    make,
  },
];
