/** Every kind of drive as most players meet it: where a design unit isn't a pixel, and behind its own loading screen. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame, openServer } from './bench';
import { fromEach, inRoom, until } from './bench/racing';

afterAll(closeGames);

const level = (chapter: string) => `startLevel(CHAPTERS.findIndex(({ key }) => key === '${chapter}'), 0)`;

const mission = (kind: string, start: string) => `
  GOREV.oturum = { sid: 'run', gun: '', gorev: '${kind}', tip: 'tam', sev: 0, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  missions.OGK_GIR = true;
  ${start};
  missions.OGK_GIR = false;
  GOREV.oturum = null`;

const DRIVES = {
  'a free drive': 'startFreeRide()',
  'the tutorial': 'onbStart(true)',
  'a level': level('sehir'),
  'a chase': level('takip'),
  'an escape': level('kacak'),
  'the daily chase': mission('polis', 'msnStart()'),
  'the daily heist': mission('konteyner', 'msn3Start()'),
  'the daily cargo flight': mission('kargo', 'kuStart()'),
  'a ghost race': 'mpGhostStart(null)',
};

/** Pink, which no drive paints. */
const UNPAINTED = 0xffff00ff;

/** In the page: the pixels that the last frame has not painted, and what it has left on the context. */
const LEFT = `({
  pixels: new Uint32Array(ctx.getImageData(0, 0, cv.width, cv.height).data.buffer)
    .filter((pixel) => pixel === ${UNPAINTED}).length,
  moved: !ctx.getTransform().isIdentity,
  miterLimit: ctx.miterLimit,
  leaks: KU_IZ.say.sizinti,
})`;
const NOTHING = { pixels: 0, moved: false, miterLimit: 10, leaks: 0 };

async function leftBy(game: Game): Promise<unknown> {
  // No clip protects what was there from new pixels that are put.
  await game.eval(`const pink = new ImageData(cv.width, cv.height);
    new Uint32Array(pink.data.buffer).fill(${UNPAINTED});
    ctx.putImageData(pink, 0, 0)`);
  // A menu may leave a frame to the work that it waits for.
  for (let frame = 0; frame < 3; frame++) await game.frames(1, 10);
  return game.get(LEFT);
}

test('each drive fills its window once its loading screen has gone, and so does the menu afterwards', async () => {
  const game = await openGame({ width: 1280, height: 720, maps: true });
  await game.eval('loadMissionCode()');
  const left: Record<string, unknown> = {};
  for (const [name, start] of Object.entries(DRIVES)) {
    await game.eval(start);
    expect(await game.get('SCREEN'), name).toBe('game');
    await game.loaded(true);
    await game.frames(12, 20);
    left[name] = await leftBy(game);
    await game.eval("navReset('menu')");
    // The race's last picture stays until the menu's is ready.
    do await game.frames(6, 20);
    while (await game.get('isOpening()'));
    left[`the menu after ${name}`] = await leftBy(game);
  }
  expect(left).toEqual(Object.fromEntries(Object.keys(left).map((name) => [name, NOTHING])));
  expect(game.errors).toEqual([]);
  await game.close();
}, 600_000);

test('so do a race in a room and a league match', async () => {
  const server = await openServer();
  const games = await inRoom(server, 'ANNA', 'BOBO');
  const racing = "SCREEN === 'game' && MPR.on && !ML.on && !raceIsOpening()";
  await games[0].eval('mpHostStart()');
  await until(server, games, racing, 60);
  expect(await Promise.all(games.map(leftBy))).toEqual([NOTHING, NOTHING]);

  await fromEach(games, "quitToMenu(), go('mplobby')");
  await until(server, games, '!MP.active');
  await fromEach(games, 'lig3Find()');
  await until(server, games, 'LIG_ONAY.on', 60);
  await fromEach(games, 'ligOnayKatil()');
  await until(server, games, racing, 80);
  expect(await fromEach(games, 'LIGE && LIGE.kind')).toEqual(['race', 'race']);
  expect(await Promise.all(games.map(leftBy))).toEqual([NOTHING, NOTHING]);
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
});
