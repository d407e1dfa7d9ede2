/** No sound of a mission outlasts it. What each one sounds like is tested beside its code. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { peakOf } from '../art/sound/measure';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

beforeAll(async () => {
  game = await openGame({ sound: true, storage: { zq_music: '0' } });
  await game.eval('initAudio(); loadMissionCode()');
  // The menu's own cars are not the mission's.
  await game.eval('msesHazir(AC); MSES.bus.gain.value = 0');
});
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

/** In the page: starts a daily mission as if the server had opened a run, and has all its lasting sounds playing. */
const start = (kind: string, begin: string) => `
  GOREV.oturum = { sid: 'run', gun: '', gorev: '${kind}', tip: 'tam', sev: -1, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  missions.OGK_GIR = true;
  ${begin};
  missions.OGK_GIR = false;
  GOREV.oturum = null;
  ML.on = false`;
const HEIST = `${start('konteyner', 'msn3Start()')}; MSN3.ph = 'yetis'; MSN3.K.v = 30; msn3CopMake(1, S.dist - 20, 20);
  msn3SirenStart(); msn3DragTick(0); [MSN3.sir.length, MSN3.drag !== null]`;
const FLIGHT = `${start('kargo', 'kuStart()')}; kuCopMake(1, S.dist - 20, 20);
  KU.P = Object.assign(kuUcakYeni(S.dist, 60, 40), { buf: 0.9 }); KU.ph = 'yaklasma'; KU.dlgQ = [];
  kuKonus('icerde'); kuIletisimTick(0.6); kuUyariTick(); kuSirenTick(0.02); kuSesTick(0.02);
  [KU.dlg !== null, KU.horn !== null, KU.ses !== null]`;

test.each([
  ['the heist', HEIST, [2, true]],
  ['the cargo flight', FLIGHT, [true, true, true]],
])('%s is silent a second after it is left, or its page hidden', async (_, begin, sounding) => {
  for (const leave of [() => game.setHidden(true), () => game.tapOn('menuBarRect()')]) {
    await game.eval('bench.setHidden(false)');
    expect(await game.eval(begin)).toEqual(sounding);
    expect(peakOf(await game.render(0.3))).toBeGreaterThan(0.02);
    await leave();
    await game.render(1);
    expect(peakOf(await game.render(0.1))).toBeLessThan(1e-5);
  }
});
