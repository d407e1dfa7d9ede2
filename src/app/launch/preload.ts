/** Fetches the pictures before they are needed: what the menu shows at once, the rest a few at a time. */

import { ownCarPictures } from '../../carart';
import { bkdBekle } from '../../missions/hooks';
import { meetPictures } from '../../screens/carPark/thumbnails';
import { img, PRE_DECODE } from '../../shell/images';
import { BOOT, shell } from '../../shell/state';
import { BODY_PARTS } from '../../vehicle/bodyParts.data';
import { CAR_ART } from '../../vehicle/carArt';
import { CARS_PENDING } from '../../vehicle/carGates';
import { CARS } from '../../vehicle/cars';
import { KIT_MAX } from '../../vehicle/carTables';

const SCREEN_PICTURES = ['grid_engine', 'grid_turbo', 'grid_clutch', 'hero_garage', 'dyno_bg', 'garaj_bg'];
const QUEUE_AFTER_MS = 1500;
const LANES = 3;
const LONGEST_LOAD_MS = 12_000;
/** Between two pictures of a lane: longer in a race, where decoding must not crowd the frames. */
const PAUSE_MS = { menu: 30, race: 400, held: 1500 };

const numbered = (stem: string, count: number) => Array.from({ length: count }, (_, index) => `${stem}_${index + 1}`);

/** Every picture worth having early, in the order of need. */
function preloadList(): string[] {
  const rims = BODY_PARTS.find((part) => part.key === 'wheels')?.variants.length ?? 1;
  const cars = Object.keys(CARS).filter((id) => !CARS_PENDING[id] && !CAR_ART[id]?.noPre);
  return [
    ...SCREEN_PICTURES,
    ...numbered('wheel', rims - 1),
    ...cars.map((id) => `chassis_${id}`),
    ...cars.flatMap((id) => [CARS[id].base, ...numbered(`${CAR_ART[id].prefix}_kit`, KIT_MAX[id])]),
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

/** Loads the pictures in order, `lanes` at a time. A failed one frees its lane and retries by itself. */
export function preloadQueue(names: readonly string[], lanes: number): void {
  let next = 0;
  const runLane = async () => {
    while (next < names.length) {
      // Without a network the lanes would run through the whole list and give every picture up for good.
      if (bkdBekle() || !navigator.onLine) {
        await pause(PAUSE_MS.held);
        continue;
      }
      const image = img(names[next++]);
      if (image.complete) continue;
      await arrival(image);
      await pause(shell.SCREEN === 'game' ? PAUSE_MS.race : PAUSE_MS.menu);
    }
  };
  for (let lane = 0; lane < lanes; lane++) void runLane();
}

export function preloadAssets(): void {
  const list = preloadList();
  const carPark = meetPictures();
  BOOT.imgN = list.length;

  const first = new Set([...ownCarPictures(), ...SCREEN_PICTURES, ...carPark.filter((name) => name.endsWith('_hood'))]);
  for (const name of first) {
    PRE_DECODE.add(name);
    img(name);
  }
  const rest = [...new Set([...carPark, ...list])].filter((name) => !first.has(name));
  setTimeout(() => preloadQueue(rest, LANES), QUEUE_AFTER_MS);
}
