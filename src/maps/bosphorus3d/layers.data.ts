/** The pictures of the Bosphorus, and where they stand. */

import type { Shore } from './route';

const KEYS = ['ufukU', 'kuzeyK', 'guneyK', 'avrU', 'asyU', 'avrO', 'asyO', 'kiz', 'hisarK'];
const B3_OS = 2;

/** The tunnel's wall, and the undersea one ("deniz"). */
export const B3_TUNEL = ['tunel', 'tunelD'];
/** Its mouth ("ağız"). */
export const B3_AGIZ = 'agiz';
/** The canopy before that. */
export const CANOPY = 'kanopi';

/** The legs of the bridges' towers ("kule"), and their anchorage ("ankraj"). */
const LEGS = ['kule0', 'kule1'];
export const B3_ANKRAJ = 'ankraj';

/** Every file, with its pixels to the design unit. Each layer of the land has a night picture and a winter picture. */
// biome-ignore format: a table
export const B3_SRC: Readonly<Record<string, number>> = Object.fromEntries([
  ...[...KEYS, ...LEGS, B3_ANKRAJ, B3_AGIZ, CANOPY].flatMap((key) => [[key, B3_OS], [`${key}N`, B3_OS], [`${key}W`, 1]]),
  ...B3_TUNEL.map((key) => [key, B3_OS]),
]);

/** The strait seen from a bridge (and the horizon band), a far ridge, a shore, and the Maiden's Tower. */
export type LayerKind = 'bogazU' | 'uzak' | 'orta' | 'kiz';

/** Each kind's parallax, and how far above the horizon it stands. */
export const B3_P: Readonly<Record<LayerKind, number>> = { bogazU: 0.03, uzak: 0.05, orta: 0.1, kiz: 0.13 };
export const B3_TAB: Readonly<Record<LayerKind, number>> = { bogazU: 34, uzak: 36, orta: 0, kiz: 4 };

export interface Piece {
  key: string;
  /** Metres from the section's start to its left edge; to the tower's middle. */
  at: number;
  kind: LayerKind;
}

/** What is seen from each shore: the opposite one. */
export const B3_REL: Readonly<Record<Shore, readonly Piece[]>> = {
  avrupa: [
    { key: 'asyO', at: -70, kind: 'orta' },
    { key: 'asyU', at: 796, kind: 'uzak' },
    { key: 'kiz', at: 1250, kind: 'kiz' },
  ],
  asya: [
    { key: 'avrO', at: -100, kind: 'orta' },
    { key: 'avrU', at: 796, kind: 'uzak' },
  ],
};

/** And from each bridge: the strait to the north, and to the south. */
export const B3_REL_KOPRU: readonly (readonly Piece[])[] = [[{ key: 'kuzeyK', at: 905, kind: 'bogazU' }], [{ key: 'guneyK', at: 905, kind: 'bogazU' }]];

/** The fortress at a bridge's European foot ("ayak"): parallax, height above the horizon, metres inside the span. */
export const B3_AYAK = { p: 0.35, tab: -4, ic: 20, anah: [null, 'hisarK'] } as const;
