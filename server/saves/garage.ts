/** The garage in a save: how strong its cars are, and what a device has lost of it that the stored save still has. */

import { entriesOf, fieldsOf, finite, listOf, own, textOf } from '../../src/core/json';
import { isKnownCar } from '../../src/rules/carTables';
import { strongestCar, zqrOf } from '../../src/rules/rating';
import type { GarageAdditions, SaveReply } from '../../src/rules/wire/saves';
import { shownIn } from './shown';
import type { SaveRow } from './tables';

/** What is stored beside a save, so that nobody has to read it for that. */
export function summaryOf(
  save: Record<string, unknown>,
): Pick<SaveRow, 'car' | 'rating' | 'best' | 'bestScore' | 'shown'> {
  const car = textOf(save.car);
  const shown = shownIn(save, car);
  const { car: best, score: bestScore } = strongestCar(save);
  return { car, rating: zqrOf(shown.score), best, bestScore, shown: JSON.stringify(shown) };
}

/** The game throws the whole answer away when it is longer. */
const MOST_CARS = 64;
const MOST_VARIANTS = 32;

/** Variant 0 is the stock part, which everybody has. */
function lackingVariants(slot: unknown, sentSlot: unknown): number[] {
  const sent = new Set(listOf(fieldsOf(sentSlot).own));
  const variants = listOf(fieldsOf(slot).own).map((variant) => finite(variant));
  return variants.filter((variant) => variant > 0 && !sent.has(variant)).slice(0, MOST_VARIANTS);
}

function lacking(entry: unknown, sentEntry: unknown): GarageAdditions[string] {
  const [kept, sent] = [fieldsOf(entry), fieldsOf(sentEntry)];
  const lacks: GarageAdditions[string] = { o: {}, b: {} };
  for (const [part, level] of entriesOf(kept.o)) {
    if (finite(level) > finite(own(fieldsOf(sent.o), part))) lacks.o[part] = finite(level);
  }
  for (const [part, slot] of entriesOf(kept.b)) {
    const variants = lackingVariants(slot, own(fieldsOf(sent.b), part));
    if (variants.length) lacks.b[part] = variants;
  }
  return lacks;
}

/** The air suspension is kept as a body part, and answered by itself. */
export function garageAdditions(merged: unknown, sent: unknown): Pick<SaveReply, 'garEk' | 'airEk'> {
  const garages: [string, GarageAdditions[string]][] = [];
  const airs: string[] = [];
  for (const [car, entry] of entriesOf(merged)) {
    if (!isKnownCar(car)) continue;
    const { o, b } = lacking(entry, own(fieldsOf(sent), car));
    const { air, ...body } = b;
    if (air) airs.push(car);
    if (Object.keys({ ...o, ...body }).length) garages.push([car, { o, b: body }]);
  }
  return {
    garEk: garages.length ? Object.fromEntries(garages.slice(0, MOST_CARS)) : undefined,
    airEk: airs.length ? airs.slice(0, MOST_CARS) : undefined,
  };
}
