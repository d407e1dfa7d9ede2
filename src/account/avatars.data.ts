/** Series, rare, legendary, ranked, special. */
export type AvatarTier = 'seri' | 'nadir' | 'efsanevi' | 'ranked' | 'ozel';

/** Normal, ranked, honorary, classic honorary. */
export type AvatarAtlas = 'n' | 'r' | 'o' | 'legacy';

/**
 * One entry of `AVATARS`. Its index there and its cell `k` are different numbers: they agree for
 * the pictures of atlas `n`, but the first ranked one has index 40 and cell 0.
 */
export interface Avatar {
  /** Its Turkish name, and the English one where that differs. */
  n: string;
  en?: string;
  /** Atlas and cell. */
  g: AvatarAtlas;
  /**
   * Counted from 0, row by row, with `AVA_COLS` cells to a row. Cell 29 is in column 5 of row 3,
   * so with cells of 192 px it is cut out at 960, 576.
   */
  k: number;
  /** The tint and the emoji that stand in for a missing picture. */
  c: string;
  e: string;
  t: AvatarTier;
  /** The trophy that unlocks it. */
  lock?: string;
  /**
   * Set only by `honoraryPair`; such pictures have no `lock`, so no trophy is named for them.
   */
  honorary?: boolean;
}

/**
 * The meaning of the last column depends on the list: an emoji in `SERIES`, the id of a trophy in
 * the others, which get one emoji for the whole list from `earned`.
 */
type Row<Last> = [n: string, en: string | undefined, tint: string, last: Last];

/**
 * A row's position is at once its cell in atlas `n` and its index in `AVATARS`. The first row is
 * also what `avaIdx` falls back to for a value that it cannot use. A row added here, even at the
 * end, would move the index of all the later lists and the cells of the rare and legendary ones.
 */
const SERIES: Row<string>[] = [
  ['Neon Vizör', 'Neon Visor', '#41dfea', '😎'],
  ['Gece Hayaleti', 'Night Ghost', '#cb41ea', '🤠'],
  ['Turbo Salyangoz', 'Turbo Snail', '#eac641', '😈'],
  ['Vites Ustası', 'Gear Master', '#41bdea', '👽'],
  ['Garaj Kurdu', 'Garage Pro', '#ea9341', '🤖'],
  ['Asfalt Kralı', 'Asphalt King', '#eacb41', '👻'],
  ['Drag Lordu', 'Drag Lord', '#ea414f', '💀'],
  ['Debriyaj Yiyici', 'Clutch Eater', '#eacb41', '🐺'],
  ['Makasçı', 'Weaver', '#41e7ea', '🦊'],
  ['Zengin Bebe', 'Rich Kid', '#eacb41', '🐱'],
  ['Most Wanted', undefined, '#416eea', '🐯'],
  ['Drift Ustası', 'Drift Master', '#ea41e7', '🦁'],
  ['Baron', undefined, '#e441ea', '🐼'],
  ['Efsane', 'Legend', '#eaa441', '🐸'],
  ['Mekanik', 'Mechanic', '#ea9e41', '🐵'],
  ['Profesyonel', 'Professional', '#41b5ea', '🦅'],
  ['Buz Adam', 'Iceman', '#41dfea', '🦈'],
  ['Kaslı Pistonlar', 'Muscle Pistons', '#ea5841', '🐉'],
  ['Lastik Adam', 'Tire Man', '#a9ea41', '🔥'],
  ['Pist Faresi', 'Track Rat', '#ea41ea', '⚡'],
  ['Şanzıman Gazi', 'Gearbox Veteran', '#ea9641', '⭐'],
  ['VIP', undefined, '#eacb41', '🌙'],
  ['Pompacı Kız', 'Pump Girl', '#ea5241', '🏁'],
  ['Galerici Abi', 'Dealer Bro', '#eaac41', '👑'],
  ['Boksör Motor', 'Boxer Engine', '#ea41ea', '🏁'],
  ['Nitro Adam', 'Nitro Man', '#41c0ea', '🏁'],
  ['Sıcak Egzoz', 'Hot Exhaust', '#ea6641', '🏁'],
  ['Son Disk Bükücü', 'The Last Disc Bender', '#9eea41', '🏁'],
];

/**
 * These follow the 28 series pictures in the same atlas, in cells 28 to 33.
 */
const RARE: Row<string>[] = [
  ['Filtre Kirpisi', 'Filter Hedgehog', '#41dcea', 'egitim'],
  ['Sanayi Şamanı', 'Workshop Shaman', '#ea8841', 'sehir'],
  ['Baskı Balata Kontu', 'Count Clutch', '#ea41ea', 'gun7'],
  ['Hararetli Çaydanlık', 'Overheated Teapot', '#ea6b41', 'win1'],
  ['Vuruntu Dedektifi', 'Knock Detective', '#b241ea', 'car10'],
  ['Çekici Azrail', 'Tow Reaper', '#eacb41', 'manevra'],
];

/**
 * Cells 34 to 39 of atlas `n`, since the count goes on after the rare ones.
 */
const LEGENDARY: Row<string>[] = [
  ['10 Numara Lokma', 'Size 10 Socket', '#418dea', 'win25'],
  ['Kayıp 6. Vites', 'Lost 6. Gear', '#5541ea', 'drag'],
  ['Debriyaj Perisi', 'Clutch Fairy', '#bd41ea', 'race100'],
  ['Egzoz Cini', 'Exhaust Genie', '#419bea', 'carall'],
  ['Garajın Görünmezi', 'Garage Ghost', '#4158ea', 'gun30'],
  ['Asfalt Hükümdarı', 'Asphalt Ruler', '#4174ea', 'kariyer'],
];

/**
 * An atlas of their own, so the cells start again at 0 while the indices run from 40 to 45. Some
 * trophies here also stand in the lists above, such as `gun30` and `kariyer`: a trophy can unlock
 * more than one picture, and a search by `lock` must not stop at the first.
 */
const RANKED: Row<string>[] = [
  ['Drag İmparatoru', 'Drag Emperor', '#e0483e', 'dragimp'],
  ['Pist Hükümdarı', 'Track Ruler', '#4ecdc4', 'win100'],
  ['Drift İmparatoru', 'Drift Emperor', '#d24fd8', 'manevra'],
  ['Turbo Hükümdarı', 'Turbo Ruler', '#3ecf6a', 'kariyer'],
  ['Gece Komutanı', 'Night Commander', '#8a5cf0', 'polis'],
  ['Apex Muhafızı', 'Apex Guardian', '#e0b04e', 'gun30'],
];

/**
 * Turns rows into pictures with consecutive cells from `firstCell`. For the legendary ones that is
 * 28 + 6 = 34, so the third row, 'Debriyaj Perisi', gets cell 36.
 */
const earned = (rows: Row<string>[], t: AvatarTier, g: AvatarAtlas, firstCell: number, e: string): Avatar[] => rows.map(([n, en, c, lock], i) => ({ n, en, g, k: firstCell + i, c, e, t, lock }));

/**
 * Two pictures from cells 0 and 1 of the atlas, alike in name, tint and emoji. Only the cell tells
 * them apart, so a name does not identify a picture.
 */
const honoraryPair = (g: AvatarAtlas, n: string, en?: string): Avatar[] => [0, 1].map((k) => ({ n, en, g, k, c: '#ffd166', e: '👑', t: 'ozel', honorary: true }));

/** The profile pictures. A position here is what saves and servers hold: never reorder. */
export const AVATARS: readonly Avatar[] = [
  ...SERIES.map(([n, en, c, e], k): Avatar => ({ n, en, g: 'n', k, c, e, t: 'seri' })),
  ...earned(RARE, 'nadir', 'n', SERIES.length, '🏁'),
  ...earned(LEGENDARY, 'efsanevi', 'n', SERIES.length + RARE.length, '🏁'),
  ...earned(RANKED, 'ranked', 'r', 0, '🏆'),
  ...honoraryPair('o', 'Developer'),
  ...honoraryPair('legacy', 'Developer · Klasik', 'Developer · Classic'),
];
