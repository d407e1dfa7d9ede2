import { fieldsOf, finite, listOf, numberFrom, own } from '../../core/json';

/** What can be bought only once. A car is its `id`; air suspension names its own as `car` or as `id`. */
interface Item {
  kind: string;
  id?: string;
  lvl?: number;
  car?: string;
}

/** Whether a save holds the thing. */
export function holds({ cars, gar, neon }: Record<string, unknown>, { kind, id = '', lvl = 0, car }: Item): boolean {
  if (kind === 'car') return Boolean(own(fieldsOf(cars), id));
  if (kind === 'neon') return Boolean(fieldsOf(neon).own);
  const { o, b } = fieldsOf(own(fieldsOf(gar), car || id));
  if (kind === 'upg') return finite(own(fieldsOf(o), id)) >= lvl;
  // The suspension is kept as a body part's variant.
  const [slot, variant] = kind === 'air' ? ['air', 1] : [id, lvl];
  return listOf(fieldsOf(own(fieldsOf(b), slot)).own).some((owned) => numberFrom(owned) === variant);
}
