import type { Rect } from '../core/geometry';
import { hook } from '../core/hook';

/** The crew's call ("çağrı") to the league hour. */
export const ligCagriTick = hook((): void => {});

/** The frame that marks a card during the league hour. */
export const ligCagriCerceve = hook((_r: Rect): void => {});
