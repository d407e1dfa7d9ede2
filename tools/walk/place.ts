/** A place on the walk: its name, and the script that leads there from the one before. */
export interface Place {
  name: string;
  script: string;
  /** Frames to let pass at 10 Hz before the look; 3 unless given. */
  frames?: number;
  /** Runs before each of them. */
  each?: string;
  /** A row of cards goes on past the edge, which cuts their texts. */
  runsOn?: true;
  /** The tests go there too. */
  main?: true;
}

export const at = (name: string, script: string, more: Partial<Place> = {}): Place => ({ name, script, ...more });
/** One of the main screens. */
export const mainly = (name: string, script: string, more: Partial<Place> = {}): Place =>
  at(name, script, { ...more, main: true });

export const chapter = (key: string): string => `CHAPTERS.findIndex(({ key }) => key === '${key}')`;
export const level = (key: string, index = 0): string =>
  `startLevel(${chapter(key)}, ${index}); mlEnd(); isitSifirla()`;
