import { hook } from '../../core/hook';
import type { Peer } from '../../multiplayer/state';

/** One clap of thunder. */
export const thunder = hook((): void => {});

/** One bang from the exhaust. */
export const exhaustPop = hook((_loud: boolean): void => {});

/** Whether the worn skin has this effect switched on. */
export const kfxOn = hook((_effect: string): boolean => false);

/** Moves the scraping's sound to a level; 0 fades it out. */
export const kfxSnd = hook((_dt: number, _level: number): void => {});

/** The flame of one exhaust pop that the engine's sound has played; `level` is 0 to 1. Counts the tongues made. */
export const egzPopFx = hook(
  (_level: number, _kind: 'clp' | 'shp' | 'salvo' | 'pv', _peer?: string | Peer): number => 0,
);
