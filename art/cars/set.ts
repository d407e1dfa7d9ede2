import { FABR } from '../../src/garage/factoryColours.data';
import { KIT_MAX } from '../../src/rules/carTables';
import { SKINS } from '../../src/rules/skins.data';
import { PAINTS } from '../../src/vehicle/paints.data';
import type { Job } from '../lib/job';
import { picture } from '../lib/paths';
import { LIVERIES } from './liveries';
import { MODELS, PATROL_CAR, prefixOf } from './models';
import {
  makeBase,
  makeCompleteSkin,
  makeDoors,
  makeKits,
  makeLivery,
  makeOpenBonnet,
  makePatrolCar,
  makePoliceLivery,
  savePlain,
} from './pictures';
import { GEOMETRY_FILE, readRecord, writeGeometryFile } from './record';
import { CALIPERS, caliperPicture, STOCK_OFFSETS, wheelPicture } from './wheels/loose';
import { SHOP_RIMS, STOCK_RIMS } from './wheels/rims';

const here = (...paths: string[]) => paths.map((path) => `art/cars/${path}`);
const WHEEL = here('draw', 'wheels');
const BODY = [...WHEEL, ...here('body', 'kits', 'pictures.ts', 'geometry.ts', 'liveries/flank.ts')];
const LACQUER = 'src/carart/pixels/lacquer.ts';
const LIVERY = [...BODY, LACQUER, ...here('liveries/brush.ts', 'liveries/livery.ts', 'extras/police.ts')];

/** Models and liveries as text, with their functions, so that only an edited one is made again. */
const asText = (...things: unknown[]): string =>
  JSON.stringify(things, (_, value) => (typeof value === 'function' ? String(value) : value));

const job = (name: string, sources: string[], data: unknown[], pictures: string[], make: Job['make']): Job => ({
  name,
  sources,
  data: asText(...data),
  outputs: pictures.map(picture),
  make,
});

/** The cars of the menu's meeting that stand with their bonnet up: colour and rim. */
const MEETING: Record<string, [colour: string, rim: number]> = {
  supra: [PAINTS[1].c[1], 2],
  hatch: [PAINTS[4].c[1], 0],
  honda: [FABR.honda![0], 2],
};
const FILM_CARS = ['sahin', 'hatch', 'golf'];

function skinJob(key: string): Job {
  const { car, img, prev, livery } = SKINS[key];
  const design = LIVERIES[key];
  return job(img, LIVERY, [MODELS[car], design], [...new Set([img, prev])], (run) => {
    if (!livery) return makeCompleteSkin([img, prev], car, design, run);
    return prev === img ? makeLivery(img, car, design, run) : makePoliceLivery(img, prev, car, run);
  });
}

function wheelJobs(): Job[] {
  const drawings = [
    ...SHOP_RIMS.map((rim, i) => [`wheel_${i + 1}`, () => wheelPicture(rim)] as const),
    ...Object.entries(STOCK_RIMS).map(
      ([key, rim]) => [`wheel_stok_${key}`, () => wheelPicture(rim, STOCK_OFFSETS[key])] as const,
    ),
    ...Object.entries(CALIPERS).map(([key, caliper]) => [`kaliper_${key}`, () => caliperPicture(caliper)] as const),
  ];
  return drawings.map(([name, draw]) => job(name, WHEEL, [], [name], (run) => savePlain(name, draw(), run)));
}

export function jobs(): Job[] {
  const cars = Object.entries(MODELS);
  return [
    ...cars.map(([id, car]) => job(`${id}_base`, BODY, [car], [`${prefixOf(id)}_base`], (run) => makeBase(id, run))),
    ...FILM_CARS.map((id) => {
      const colour = FABR[id]![0];
      const names = ['cabin', 'door_1', 'door_2', 'door_3'].map((part) => `${id}_${part}`);
      return job(`${id}_doors`, [...BODY, LACQUER, ...here('extras/openDoor.ts')], [MODELS[id], colour], names, (run) =>
        makeDoors(id, colour, run),
      );
    }),
    {
      name: 'geometry',
      sources: [...BODY, ...here('record.ts', 'extras')],
      // Due whenever a job above is, and stamped with what those have measured by the time its turn comes.
      get data() {
        return asText(MODELS, { ...readRecord(), checked: null });
      },
      outputs: [GEOMETRY_FILE],
      make: ({ preview }) => (preview ? undefined : writeGeometryFile()),
    },
    ...wheelJobs(),
    job('devriye_base', LIVERY, [PATROL_CAR, LIVERIES.rs6c8_polis], ['devriye_base'], (run) =>
      makePatrolCar('devriye_base', run),
    ),
    ...Object.entries(MEETING).map(([id, [colour, rim]]) => {
      const name = `meet_${id}_hood`;
      return job(name, [...LIVERY, ...here('extras/openBonnet.ts')], [MODELS[id], colour, rim], [name], (run) =>
        makeOpenBonnet(name, id, colour, rim, run),
      );
    }),
    ...Object.keys(SKINS).map(skinJob),
    ...cars.map(([id, car]) => {
      const count = KIT_MAX[id];
      const names = Array.from({ length: count }, (_, i) => `${prefixOf(id)}_kit_${i + 1}`);
      return job(`${id}_kits`, BODY, [car, count, FABR[id]![0]], names, (run) => makeKits(id, count, run));
    }),
  ];
}
