// Makes each kind of side picture, checks it and writes it.
import { writeFileSync } from 'node:fs';
import sharp from 'sharp';
import { boxIn, forBox } from '../../src/carart/pixels/image';
import { paintBody } from '../../src/carart/pixels/paint';
import { KIT_DUZ } from '../../src/carart/sources.data';
import type { Run } from '../lib/job';
import { picture, target } from '../lib/paths';
import { assemble } from './body/assemble';
import { ARCH_GAP, type Body } from './body/body';
import type { Car } from './body/model';
import { faultsOf, type Subject } from './check';
import { BACKGROUND, type Developed, develop, type Pixels, WIDTH } from './draw/develop';
import { levels } from './draw/levels';
import { openBonnet } from './extras/openBonnet';
import { cabin, doorFrames } from './extras/openDoor';
import { LIVERY_BAR, lightBar, PATROL_BAR } from './extras/police';
import { geometryOf } from './geometry';
import { coolLimitOf, spreadForRamp } from './kits/flattened';
import { fitKit, underKits } from './kits/sets';
import { Brush } from './liveries/brush';
import { GEAR, type Livery } from './liveries/livery';
import { rs6c8_polis } from './liveries/tuners';
import { MODELS, PATROL_CAR, prefixOf } from './models';
import { fingerprint, updateRecord } from './record';
import { type Rim, SHOP_RIMS, STOCK_RIMS } from './wheels/rims';

/** Tried in turn until a picture passes its check. */
const QUALITIES = [94, 97, 100];
/** The kits are nine tenths of all the bytes. */
const KIT_QUALITIES = [92, 96, 100];
const KIT_CHOICES = 3;

const raw = ({ data, width, height }: Pixels) => sharp(data, { raw: { width, height, channels: 4 } });

export async function decode(file: Buffer | string): Promise<Pixels> {
  const { data, info } = await sharp(file).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return {
    data: new Uint8ClampedArray(data.buffer, data.byteOffset, data.length),
    width: info.width,
    height: info.height,
  };
}

/** Writes a picture that has no rules to keep, at another width if one is given. */
export async function savePlain(name: string, pixels: Pixels, run: Run, width = pixels.width): Promise<void> {
  await raw(pixels)
    .resize(width)
    .webp({ quality: QUALITIES[0], alphaQuality: 100, smartSubsample: true })
    .toFile(target(picture(name), run));
}

/** Writes a side picture, and returns its faults. Only one without any is noted as checked. */
async function saveChecked(
  name: string,
  drawn: Developed,
  subject: Subject,
  run: Run,
  qualities = QUALITIES,
): Promise<string[]> {
  let faults: string[] = [];
  for (const quality of qualities) {
    const file = await raw(drawn).removeAlpha().webp({ quality, smartSubsample: true }).toBuffer();
    faults = faultsOf(name, await decode(file), { ...subject, drawn });
    writeFileSync(target(picture(name), run), file);
    if (faults.length) continue;
    if (!run.preview) updateRecord(({ checked }) => Object.assign(checked, { [name]: fingerprint(file) }));
    break;
  }
  return faults.map((fault) => `${name}: ${fault}`);
}

function demand(faults: string[]): void {
  if (faults.length) throw new Error(faults.join('\n'));
}

/** The game replaces these wheels; they show only where a picture is used as it is. */
const worksRim = (car: Car): Rim =>
  car.seats === 'low' ? STOCK_RIMS.k_a : car.lower === 'carbon' ? STOCK_RIMS.s_a : STOCK_RIMS.n_b;

const bodyOf = (id: string): Body => assemble(MODELS[id], worksRim(MODELS[id]));

function forPainting(body: Body, coolLimit?: number): Developed {
  const { wheels, tyres } = body.stance;
  const outsideRim = (x: number, y: number, i: number) =>
    (x - wheels[i][0]) ** 2 + (y - wheels[i][1]) ** 2 > (0.78 * tyres[i]) ** 2;
  return develop(body, {
    background: BACKGROUND,
    coolLimit,
    paintable: (x, y) => outsideRim(x, y, x < WIDTH / 2 ? 0 : 1),
  });
}

function inLivery(body: Body, paint: Livery['paint']): Developed {
  const brush = new Brush(body);
  paint(brush);
  return develop(body, { background: BACKGROUND, livery: brush.pixels });
}

const subjectOf = (id: string, body: Body, paintable: boolean, wheeled = true): Subject => ({
  id,
  geometry: geometryOf(id, body),
  paintable,
  wheeled,
});

/** The car that lifts its nose at the start. */
const LIFTING_CAR = 'charger70';

export async function makeBase(id: string, run: Run): Promise<void> {
  const body = bodyOf(id);
  fitKit(body, id, 0);
  const faults = await saveChecked(`${prefixOf(id)}_base`, forPainting(body), subjectOf(id, body, true), run);
  if (!run.preview) {
    updateRecord((record) => {
      record.geometry[id] = geometryOf(id, body);
      if (id === LIFTING_CAR) record.lift = liftOf(body);
    });
  }
  demand(faults);
}

/** The point of the tail that meets the road first as the car tips about its rear hub. */
function liftOf(body: Body): number[] {
  const tail = body.outline.filter(([x]) => x < 0);
  const first = tail.reduce((best, p) => (p[1] / -p[0] < best[1] / -best[0] ? p : best));
  return [...body.toPicture(first), ...body.stance.wheels[0], body.placing.ground].map(Math.round);
}

export async function makeKits(id: string, count: number, run: Run): Promise<void> {
  const body = assemble(underKits(MODELS[id]), worksRim(MODELS[id]));
  const strip = body.keep();
  // A lip over the tyre comes from the base picture, so its car keeps that one's tones.
  const base = body.car.spat ? forPainting(body) : undefined;
  const attempt = (kit: number, choice: number) => {
    strip();
    fitKit(body, id, kit, choice);
    if (!base) body.level = levels(body);
    const flattening = KIT_DUZ[id]?.[kit] ?? [];
    const drawn = forPainting(body, coolLimitOf(flattening));
    spreadForRamp(drawn, flattening);
    if (base) copyRearArch(body, base, drawn);
    return saveChecked(`${prefixOf(id)}_kit_${kit}`, drawn, subjectOf(id, body, true), run, KIT_QUALITIES);
  };
  const faults: string[] = [];
  for (let kit = 1; kit <= count; kit++) {
    // A design may leave too little paint on a low car; then it gets the next.
    let found = await attempt(kit, 0);
    for (let choice = 1; choice < KIT_CHOICES && found.length; choice++) found = await attempt(kit, choice);
    faults.push(...found);
  }
  demand(faults);
}

/** As the game will. */
function copyRearArch({ stance }: Body, from: Pixels, to: Pixels): void {
  const [cx, cy] = stance.wheels[0];
  const reach = stance.wr + ARCH_GAP;
  forBox(boxIn(to, cx - reach, cy - reach, cx + reach, cy + reach), WIDTH, (i, x, y) => {
    if (Math.hypot(x - cx, y - cy) < reach) to.data.set(from.data.subarray(i * 4, i * 4 + 4), i * 4);
  });
}

function dressed(body: Body, id: string, livery: Livery): Body {
  if (livery.gear) GEAR[livery.gear](body);
  fitKit(body, id, 0);
  return body;
}

export async function makeLivery(name: string, id: string, livery: Livery, run: Run): Promise<void> {
  const body = dressed(bodyOf(id), id, livery);
  demand(await saveChecked(name, inLivery(body, livery.paint), subjectOf(id, body, false), run));
}

/** The police livery, and its half-size preview with the lamps on. */
export async function makePoliceLivery(name: string, preview: string, id: string, run: Run): Promise<void> {
  const body = dressed(bodyOf(id), id, rs6c8_polis);
  lightBar(body, LIVERY_BAR, false);
  demand(await saveChecked(name, inLivery(body, rs6c8_polis.paint), subjectOf(id, body, false), run));
  lightBar(body, LIVERY_BAR, true);
  await savePlain(preview, inLivery(body, rs6c8_polis.paint), run, WIDTH / 2);
}

export async function makePatrolCar(name: string, run: Run): Promise<void> {
  const body = dressed(assemble(PATROL_CAR, STOCK_RIMS.n_a), 'devriye', rs6c8_polis);
  lightBar(body, PATROL_BAR, false);
  demand(await saveChecked(name, inLivery(body, rs6c8_polis.paint), subjectOf('devriye', body, false), run));
}

/** A skin that is the complete car, wheels included. The game finds the caliper as the only red in the rim. */
export async function makeCompleteSkin(names: string[], id: string, livery: Livery, run: Run): Promise<void> {
  const stance = {
    wheels: [
      [344, 510.5],
      [1092, 510.5],
    ],
    tyres: [102, 102],
    wr: 102,
  } as const;
  const rim = { ...STOCK_RIMS.s_a, colour: '#666c76', lipColour: '#18c8d8', size: 79 / 102 };
  const body = dressed(assemble({ ...MODELS[id], stance }, rim, 'shown'), id, livery);
  const drawn = inLivery(body, livery.paint);
  for (const name of names) demand(await saveChecked(name, drawn, subjectOf(id, body, false, false), run));
}

/** A parked car of the menu's meeting, in its colour and on its rims (0: the factory's). */
export async function makeOpenBonnet(name: string, id: string, colour: string, rim: number, run: Run): Promise<void> {
  const body = assemble(MODELS[id], SHOP_RIMS[rim - 1] ?? STOCK_RIMS.n_a, 'shown');
  fitKit(body, id, 0);
  openBonnet(body);
  demand(
    await saveChecked(
      name,
      inLivery(body, (brush) => brush.coat(colour)),
      subjectOf(id, body, false, false),
      run,
    ),
  );
}

export async function makeDoors(id: string, colour: string, run: Run): Promise<void> {
  const body = bodyOf(id);
  fitKit(body, id, 0);
  const painted = forPainting(body);
  const geometry = geometryOf(id, body);
  paintBody(painted, { car: geometry, paint: { c: [colour, colour] }, clear: [geometry.wr, geometry.wr], scale: 1 });
  const [inside, frames] = [cabin(body), doorFrames(body, painted)];
  await savePlain(`${id}_cabin`, inside.pixels, run);
  for (const [i, frame] of frames.entries()) await savePlain(`${id}_door_${i + 1}`, frame.pixels, run);
  if (!run.preview)
    updateRecord(({ doors }) =>
      Object.assign(doors, { [id]: { door: frames.map((frame) => frame.rect), cab: inside.rect } }),
    );
}
