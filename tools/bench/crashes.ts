/** A frame with a wreck in 3D. Without a graphics chip its rendering is paid for by the processor too. */
import type { Game } from '../../tests/bench';
import { headOn, readyChase } from '../../tests/bench/crashes';
import type { Figure } from './figure';
import { measureScene } from './frame';

/** In the page: the wreck skids on for ever. */
const HOLD = `() => Object.assign(MSN.pk.w.kzf, { t: 0, vx: 15 })`;

async function stage(game: Game): Promise<void> {
  await readyChase(game);
  await game.eval(`${headOn('dik', 50, 30)}; void (globalThis.holdScene = ${HOLD})`);
  await game.frames(90, 60, 'holdScene()');
}

export const measure = (): Promise<Figure[]> =>
  measureScene({ name: 'a skidding wreck in its smoke', reach: 3.2, stage });
