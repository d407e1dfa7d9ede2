/** Crashes on demand, for the tests and for `npm run crashes`. */
import type { Game } from '../bench';

/** Starts a chase of the career in which crashes can be head-on, and waits until the wreck's mesh has come. */
export async function readyChase(game: Game): Promise<void> {
  await game.eval('loadMissionCode()');
  await game.eval(`startLevel(CHAPTERS.findIndex(({ key }) => key === 'takip'), 3)`);
  await game.loaded(true);
  while (!(await game.eval('kuPlHazir() && kuPlsKur() && composeRoad()'))) {
    await game.page.waitForTimeout(50);
    await game.frames(2);
  }
  await game.eval(`MSN.radioT = 0; MSN.t0S -= 10; LNS.trf = LNS.trf.filter((car) => car.msn); LS.trfD = 1e9`);
  await game.frames(2);
}

/** Runs the patrol car into a civilian of 1400 kg; speeds are m/s. */
export const headOn = (type: 'dik' | 'ezil', speed: number, closing: number): string => `
  POLIS2_EZIL.oran = ${type === 'ezil' ? 1 : 0};
  S.speed = ${speed};
  msnKafaKaza({ lane: S.laneVis, v: ${speed - closing} }, ${closing})`;

/** Stops the player, and sends a police wreck past, which is stepped and drawn as the cargo mission does. */
export const policeWreck = (request: string): string => `
  Object.assign(S, { speed: 0, running: false });
  globalThis.wreck = kuPlKaza({ tr: { lane: 0, v: 6 }, i: 0, ...${request} }, S.dist + 3);
  policeSeries.step = (dt) => { kuPlTick(dt); kuFxTick(dt); };
  chase.draw.overCars = () => { kuPlSahne(); kuFxCiz(); };
  undefined`;
