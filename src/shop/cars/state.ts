import type { Rect } from '../../core/geometry';

export type QuickTab = 'all' | 'own' | 'fav' | 'yeni' | 'seri';
/** By stock rating, price, name, or when the car was added. */
export type SortOrder = 'zqr' | 'fiyat' | 'ad' | 'ekl';
/** Era, origin, body, drive and rating band. */
export type Group = 'era' | 'koken' | 'govde' | 'cekis' | 'band';

const emptyGroups = (): Record<Group, Set<string>> => ({
  era: new Set(),
  koken: new Set(),
  govde: new Set(),
  cekis: new Set(),
  band: new Set(),
});

/** The car shop's filters. Times are monotonic ms. */
export const SHOPF = {
  q: 'all' as QuickTab,
  /** The chosen series' letter. */
  seri: '',
  /** The options that are on, and those that any car of the catalogue has. */
  f: emptyGroups(),
  opt: emptyGroups(),
  sort: 'zqr' as SortOrder,
  dir: 1 as 1 | -1,
  /** The open panel (filters or series), when it was last drawn, its rectangle and its tap zones. */
  panel: '' as '' | 'f' | 'seri',
  pseen: 0,
  pr: null as Rect | null,
  hit: [] as { r: Rect; act(): void }[],
  /** The list, whether it is out of date, when and in which language it was made, and its keys as one text. */
  c: [] as readonly string[],
  dirty: true,
  ct: 0,
  cl: '',
  sig: '',
  /** Cars in the catalogue. */
  tot: 0,
  /** The clear button under "no cars", while that is drawn. */
  bosR: null as Rect | null,
  /** An error has been recorded. */
  iz: false,
};

/** The warm-up of the big pictures. Times are monotonic ms. */
export const GYK = {
  /** The cover ("kat") over the shop: on, since when, its cars, and whether what lies behind it is painted ("ready"). */
  kat: false,
  katT: 0,
  katL: [] as string[],
  hazir: false,
  /** The screen has been opened, and has had no frame yet. */
  geldi: false,
  /** The shop's last frame, and the last real composition. */
  sonCiz: Number.NEGATIVE_INFINITY,
  sonIs: Number.NEGATIVE_INFINITY,
  /** When each car was last on the stage or composed. */
  u: new Map<string, number>(),
  /** The start: cars still to compose, thumbnails still to make, when it began (null: not yet), whether it is over. */
  boot: [] as string[],
  thb: [] as string[],
  bootT0: null as number | null,
  bootBitti: false,
  /** The count of memory warnings at the first look; -1 before. */
  memN0: -1,
};
