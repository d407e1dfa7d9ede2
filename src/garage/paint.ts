import { own, textOf } from '../core/json';
import { GAR_ALL } from '../vehicle/fitted';
import { LANSMAN_BOYA, PAINTS } from '../vehicle/paints.data';
import { UPG, vehicle } from '../vehicle/state';
import { FABR } from './factoryColours.data';
import { garage } from './state';

/** What the tint needs of a paint: four shades from light to dark (the second is the colour itself), and the outline. */
export interface PaintShades {
  c: readonly string[];
  line: string;
  name?: string;
  stock?: boolean;
  met?: boolean;
  lansman?: string;
}

/** Factory paints derived so far, by car key and colour. */
const FABR_C = new Map<string, PaintShades>();

/** Race bots and street rivals, which come in any of a car's factory colours. */
export const fabBot = (uid: unknown): boolean => /^(bot|sb)\d+$/.test(textOf(uid));

/** The factory colour, 0 to 2, that a rival always drives a car in. */
export function fabH(uid: string, car: string): number {
  const text = `${uid}|${car}`;
  let hash = 7;
  for (let i = 0; i < text.length; i++) hash = (hash * 31 + text.charCodeAt(i)) % 9973;
  return hash % 3;
}

/** Darkens a colour by a factor, then moves it a share of the way to white. */
function shade(colour: string, factor: number, white: number): string {
  const channels = [1, 3, 5].map((at) => {
    const dark = Number.parseInt(colour.slice(at, at + 2), 16) * factor;
    return Math.round(dark + (255 - dark) * white)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${channels.join('')}`;
}

/** The factory ("fabrika") paint of a car that was not repainted; null where it has none. */
export function fabP(paintIndex: number, car: string, choice = garage.FAB_V): PaintShades | null {
  const colours = own(FABR, car);
  if (paintIndex > 0 || !colours) return null;
  const colour = colours[choice] || colours[0];
  let shades = FABR_C.get(car + colour);
  if (!shades) {
    const c = [shade(colour, 1, 0.28), colour, shade(colour, 0.75, 0), shade(colour, 0.5, 0)];
    shades = { c, line: shade(colour, 0.3, 0) };
    FABR_C.set(car + colour, shades);
  }
  return shades;
}

/** The paint of any car; `choice` picks among its factory colours. */
function paintOf(paintIndex: number, car: string, choice = garage.FAB_V): PaintShades {
  return fabP(paintIndex, car, choice) ?? PAINTS[paintIndex] ?? PAINTS[0];
}

/** The paint of the active car. */
export const paint = (): PaintShades => paintOf(UPG.paint, vehicle.CAR);

/** "Launch delivery": a newly acquired car gets its launch paint. True when it did; the caller then saves the garage. */
export function lansmanTeslim(id: string): boolean {
  const paint = LANSMAN_BOYA[id];
  if (paint === undefined || GAR_ALL[id] || id === garage.GARCUR) return false;
  GAR_ALL[id] = { u: { paint }, o: { paint }, b: {} };
  return true;
}
