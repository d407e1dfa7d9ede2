/**
 * The choices in a save: what is chosen, fitted and set, where a later choice replaces an earlier one. The engines' damage
 * counts among them, since a repair takes back what wear has done.
 */

import { entriesOf, fieldsOf, finite, isRecord, own } from '../../core/json';
import { ROUNDING, sumOfWears, UNNAMED, wearsOf } from './wear';

/** By their place in the save, such as `gar.m2.u.motor`. One that is missing is 0: stock, sound or off. */
export type Choices = Record<string, unknown>;

/** Where they stand; a star is any key. */
const PLACES = [
  'car',
  'shift',
  'ava',
  'fav',
  'gar.*.u.*',
  'gar.*.b.*.eq',
  'skins.eq.*',
  'neon.on',
  'neon.col',
  'airk.lvl.*',
  'airk.horn.*',
  'gt.*',
  'gtp.*',
  'dmgs.*.p',
  'dmgs.*.b',
].map((place) => place.split('.'));

/** The choices at the place of `steps` from the `from`th on, as they stand in `value`. */
function collect(choices: Choices, value: unknown, steps: readonly string[], from: number, place: string): void {
  if (!isRecord(value)) return;
  const keys = steps[from] === '*' ? Object.keys(value) : [steps[from]];
  for (const key of keys) {
    const entry = own(value, key);
    if (!entry || key === '__proto__') continue;
    if (from + 1 < steps.length) collect(choices, entry, steps, from + 1, `${place}${key}.`);
    // A copy, since tunings are changed in place.
    else choices[place + key] = typeof entry === 'object' ? structuredClone(entry) : entry === true ? 1 : entry;
  }
}

export function choicesOf(save: unknown): Choices {
  const choices: Choices = {};
  for (const steps of PLACES) collect(choices, save, steps, 0, '');
  for (const [car, damage] of entriesOf(fieldsOf(save).dmgs))
    collect(choices, wearsOf(damage), ['*'], 0, `dmgs.${car}.w.`);
  return choices;
}

const same = (a: unknown, b: unknown): boolean => a === b || JSON.stringify(a || 0) === JSON.stringify(b || 0);

/** Those of `now` that were others before. */
export function choicesSince(before: Choices, now: Choices): Choices {
  const changed: Choices = {};
  for (const place of Object.keys(now)) if (!same(before[place], now[place])) changed[place] = now[place];
  for (const place of Object.keys(before)) if (before[place] && !now[place]) changed[place] = 0;
  return changed;
}

const WEAR = /^dmgs\..*\.w\./;

/** Another device's choices with what has changed here since `before`. A wear that both knew may have changed on both. */
export function withChoicesSince(before: Choices, now: Choices, theirs: Choices): Choices {
  const changed = choicesSince(before, now);
  for (const place of Object.keys(changed)) {
    const had = finite(before[place]);
    if (had && WEAR.test(place)) changed[place] = Math.max(0, finite(theirs[place]) + finite(now[place]) - had);
  }
  return { ...theirs, ...changed };
}

/**
 * An older game names no wears: all that it has stored counts as one, the wear `0`. Those that had names are taken out of
 * it again, unless it has less.
 */
export function nameWears(save: unknown, had: Choices): void {
  for (const [car, damage] of entriesOf(fieldsOf(save).dmgs)) {
    if (!isRecord(damage)) continue;
    const wears = wearsOf(damage);
    const place = `dmgs.${car}.w.`;
    const known = Object.entries(had).filter(([key]) => key.startsWith(place));
    const lost = known
      .map(([key, wear]) => [key.slice(place.length), finite(wear)] as const)
      .filter(([moment]) => moment !== UNNAMED && !wears[moment]);
    const sum = lost.reduce((total, [, wear]) => total + wear, 0);
    const unnamed = wears[UNNAMED] ?? 0;
    const holdsAll = unnamed > Math.min(1, finite(had[place + UNNAMED]) + sum) - ROUNDING;
    damage.w = holdsAll ? { ...wears, ...Object.fromEntries(lost), [UNNAMED]: Math.max(0, unnamed - sum) } : wears;
  }
}

const damagesIn = (save: Record<string, unknown>) => Object.values(fieldsOf(save.dmgs)).filter(isRecord);

/** Writes them into a save. */
export function choose(save: Record<string, unknown>, choices: Choices): void {
  for (const damage of damagesIn(save)) damage.w = wearsOf(damage);
  for (const [place, choice] of Object.entries(choices)) {
    const steps = place.split('.');
    const last = steps.pop() ?? '';
    let record = save;
    for (const step of steps) {
      const next = own(record, step);
      const inner = isRecord(next) ? next : {};
      record[step] = inner;
      record = inner;
    }
    record[last] = choice;
  }
  for (const damage of damagesIn(save)) damage.d = sumOfWears(damage.w);
}
