/** Fetches the pictures before they are needed: what the menu shows at once, the rest a few at a time. */

import { ownCarPictures } from '../../carart';
import { TRAFFIC_CARS } from '../../carart/peers/trafficVariants';
import { meetPictures } from '../../carpark/thumbnails';
import { ML } from '../../drive/loading';
import { tutorialDue } from '../../firstrun/flags';
import { lentCarPictures } from '../../firstrun/tutorial/lentCar';
import { ownsCar } from '../../garage/keys';
import { host } from '../../host/bridges';
import { FETCHED } from '../../missions/fetched';
import { preloadAgain } from '../../missions/hooks';
import { KIT_MAX } from '../../rules/carTables';
import { download } from '../../shell/decoded';
import { IMG, img, PRE_DECODE } from '../../shell/images';
import { BOOT, shell } from '../../shell/state';
import { shownCar } from '../../shop/cars/catalogue';
import { BODY_PARTS } from '../../vehicle/bodyParts.data';
import { CAR_ART } from '../../vehicle/carArt';
import { CARS_PENDING } from '../../vehicle/carGates';
import { CARS } from '../../vehicle/cars';

const SCREEN_PICTURES = ['grid_engine', 'grid_turbo', 'grid_clutch', 'hero_garage', 'dyno_bg', 'garaj_bg'];
const QUEUE_AFTER_MS = 1500;
const LANES = 3;
/** A car that stands in the showroom at two such looks in a row is being looked at, not leafed past. */
const LOOK_EVERY_MS = 2500;
const LONGEST_LOAD_MS = 12_000;
/** Between two pictures of a lane: longer in a race, where decoding must not crowd the frames. */
const PAUSE_MS = { menu: 30, race: 400, held: 1500 };

const numbered = (stem: string, count: number) => Array.from({ length: count }, (_, index) => `${stem}_${index + 1}`);

const carsOfThisApp = () => Object.keys(CARS).filter((id) => !CARS_PENDING[id] && !CAR_ART[id]?.noPre);

const kitsOf = (car: string) => numbered(`${CAR_ART[car].prefix}_kit`, KIT_MAX[car]);

/** Every picture worth having early, in the order of need. Kits are most of all bytes: only those of the player's cars. */
function preloadList(): string[] {
  const rims = BODY_PARTS.find((part) => part.key === 'wheels')?.variants.length ?? 1;
  const cars = carsOfThisApp();
  const owned = cars.filter(ownsCar);
  return [
    ...TRAFFIC_CARS.map((id) => CARS[id].base),
    ...owned.map((id) => `chassis_${id}`),
    ...numbered('wheel', rims - 1),
    ...cars.map((id) => CARS[id].base),
    ...owned.flatMap(kitsOf),
    ...cars.map((id) => `chassis_${id}`),
  ];
}

function arrival(image: HTMLImageElement): Promise<unknown> {
  return new Promise((resolve) => {
    image.addEventListener('load', resolve, { once: true });
    image.addEventListener('error', resolve, { once: true });
    setTimeout(resolve, LONGEST_LOAD_MS);
  });
}

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/**
 * A race that is loading has the line to itself. Without a network the lanes would run through the whole list and give
 * every picture up for good.
 */
const mustWait = (): boolean => FETCHED.cargo?.bkdBekle() || ML.on || !navigator.onLine;

/** Fetches the pictures in order, `lanes` at a time. `fetchOne` gives null for one that is there already. */
async function inLanes(names: readonly string[], lanes: number, fetchOne: (name: string) => Promise<unknown> | null) {
  let next = 0;
  const runLane = async () => {
    while (next < names.length) {
      if (mustWait()) {
        await pause(PAUSE_MS.held);
        continue;
      }
      const fetching = fetchOne(names[next++]);
      if (!fetching) continue;
      await fetching;
      await pause(shell.SCREEN === 'game' ? PAUSE_MS.race : PAUSE_MS.menu);
    }
  };
  await Promise.all(Array.from({ length: lanes }, runLane));
}

/** Loads the pictures into the registry. A failed one frees its lane and retries by itself. */
export function preloadQueue(names: readonly string[], lanes: number): Promise<void> {
  return inLanes(names, lanes, (name) => (img(name).complete ? null : arrival(img(name))));
}

preloadAgain.define((names, lanes) => void preloadQueue(names, lanes));

/** Leaves the files to the browser's cache: in the registry, the thousand kits would stay in memory for good. */
function fillCache(names: readonly string[]): Promise<void> {
  return inLanes(names, 1, (name) => (IMG.has(name) ? null : download(name).catch(() => {})));
}

/** From now on fetches the kits of each car that the player gets or looks at. Any other kit loads when it is to be drawn. */
async function fetchKitsAhead(): Promise<void> {
  const fetched = new Set<string>();
  let shownBefore = '';
  // The native app has all its files at hand.
  while (!host.native) {
    const shown = shell.SCREEN === 'cars' ? shownCar() : '';
    const lookedAt = shown === shownBefore ? shown : '';
    shownBefore = shown;
    const cars = carsOfThisApp().filter((id) => !fetched.has(id) && (id === lookedAt || ownsCar(id)));
    for (const id of cars) fetched.add(id);
    await fillCache(cars.flatMap(kitsOf));
    await pause(LOOK_EVERY_MS);
  }
}

export function preloadAssets(): void {
  const carPark = meetPictures();
  const first = new Set([
    ...(tutorialDue() ? lentCarPictures() : []),
    ...ownCarPictures(),
    ...carPark.filter((name) => name.endsWith('_hood')),
    ...SCREEN_PICTURES,
  ]);
  for (const name of first) {
    PRE_DECODE.add(name);
    img(name);
  }
  const rest = [...new Set([...carPark, ...preloadList()])].filter((name) => !first.has(name));
  BOOT.imgN = first.size + rest.length;
  setTimeout(() => preloadQueue(rest, LANES).then(fetchKitsAhead), QUEUE_AFTER_MS);
}
