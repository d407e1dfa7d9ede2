/** Makes a thing once for each pair of names, so that asking for it in every frame costs nothing. */
export function oncePerPair<T>(make: (first: string, second: string) => T): (first: string, second: string) => T {
  const made = new Map<string, Map<string, { thing: T }>>();
  return (first, second) => {
    const known = made.get(first)?.get(second);
    if (known) return known.thing;
    const thing = make(first, second);
    made.set(first, (made.get(first) ?? new Map()).set(second, { thing }));
    return thing;
  };
}

/** The key (anahtar) of an engine's bank in one version. */
export const anahtar = oncePerPair((engine, version) => `${version}:${engine}`);

/** The key of a bank as one car plays it. */
export const carKey = oncePerPair((key, car) => `${key}:${car}`);

export const engineOf = (key: string): string => key.slice(key.indexOf(':') + 1);

/** Whether the engine is a car's (araç) own. */
export const aracMi = (engine: string): boolean => engine.startsWith('C_');

/** Whether its version follows the car, as with a car's own engine and with a family's (aile). */
export const aileMi = (engine: string): boolean => aracMi(engine) || engine.startsWith('A_');

export const words = (text: string): string[] => text.split(' ');

/** A table from rows that name one value and all that have it. */
export const byName = <T>(rows: readonly (readonly [T, string])[]): Map<string, T> =>
  new Map(rows.flatMap(([value, names]) => words(names).map((name) => [name, value] as const)));
