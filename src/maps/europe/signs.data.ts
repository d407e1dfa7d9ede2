/** Dutch, Swiss and German place signs, and direction signs in blue ("mavi") and green ("yeşil"). */
export type SignStyle = 'nl' | 'ch' | 'de' | 'deB' | 'mavi' | 'yesil';

/** A name, and where its sign stands as a share of the region. */
export type Named = readonly [share: number, name: string];

export interface SignPlan {
  /** The styles of its place ("yer") and direction ("yön") signs. */
  yer: SignStyle;
  yon?: SignStyle;
  /** Its place signs and its fixed direction signs. */
  y: readonly Named[];
  d: readonly Named[];
  /** What any other direction sign says after the last ("son") place. */
  son?: string;
}

/** The named ("adlı") signs of each region. */
// biome-ignore format: a table
export const EU_ADL: Readonly<Record<string, SignPlan>> = {
  ams: { yer: 'nl', y: [[0.135, 'Amsterdam']], d: [] },
  pld: { yer: 'nl', y: [[0.12, 'Weesp'], [0.36, 'Muiden'], [0.6, 'Naarden'], [0.84, 'Elburg']], d: [] },
  obn: { yer: 'de', yon: 'mavi', y: [], d: [[0.8, 'Köln']], son: 'Köln' },
  ren: { yer: 'de', y: [[0.2, 'Oberwesel'], [0.62, 'Bacharach']], d: [] },
  bav: { yer: 'de', yon: 'mavi', y: [[0.195, 'Lindau']], d: [[0.62, 'München']] },
  alp: {
    yer: 'ch', yon: 'yesil', y: [[0.06, 'Walenstadt'], [0.3, 'Weesen'], [0.55, 'Andermatt'], [0.78, 'Hospental']],
    d: [[0.93, 'Gotthard']], son: 'Gotthard',
  },
};

/** Each style's board and lettering by day, then by night. */
export const EU_LVR: Readonly<Record<SignStyle, readonly [string, string, string, string]>> = {
  nl: ['#1d4f9e', '#f4f6f4', '#1a3462', '#9fb0c4'],
  ch: ['#1d4f9e', '#f4f6f4', '#1a3462', '#9fb0c4'],
  de: ['#f2c81a', '#151515', '#6a5a18', '#0e0e0e'],
  deB: ['#f4f4f0', '#151515', '#8c8c86', '#0e0e0e'],
  mavi: ['#1d4f9e', '#f2f6f2', '#1a3a66', '#9fb8c8'],
  yesil: ['#1d6b3f', '#f2f6f2', '#1c4c34', '#9fb8a6'],
};

/** Whether German place signs are yellow ("sarı") and not white. */
export const EU_DE_SARI: boolean = false;

/** What the overpasses' signs say: out of Amsterdam, and on to the German motorway. */
export const EU_UST_AD = [['Weesp', 'Naarden'], ['Köln']];
