/*
 * Checks what the weather, thunder and police effects leave behind, in sound, in state and on the
 * drawing context. One game with sound, a car and its police skin is opened for all the tests, and
 * drive() starts a fresh free ride in it with rain off before it runs a test's own script. Sound
 * is judged by the last samples of a render, so a fade may take up the time before them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

const rms = (samples: Float32Array) => Math.sqrt(samples.reduce((sum, x) => sum + x * x, 0) / samples.length);
const tail = (samples: Float32Array) => samples.subarray(-4800);
/**
 * The closing 0 gives the evaluation a plain number as its result, whatever the script before it
 * yields.
 */
const drive = (script: string) =>
  game.eval(`startFreeRide(); ML.on = weather.RAINY = false; WX.nextT = 999; ${script}; 0`);

beforeAll(async () => {
  game = await openGame({ sound: true });
  await game.eval("initAudio(); setCar('rs6c8'); SKIN.own.rs6c8_polis = 1; SKIN.eq.rs6c8 = 'rs6c8_polis'; 0");
});
afterAll(closeGames);

test('a lock that rises in a rainy race silences rain, thunder and siren within 1.5 s', async () => {
  await drive('weather.RAINY = true; pfxToggle(); thunder()');
  expect(rms(tail(await game.render(1)))).toBeGreaterThan(0.02);
  await game.eval('kilitAc()');
  expect(rms(tail(await game.render(1.5)))).toBeLessThan(0.0001);
  await game.eval('kilitKaldir()');
});

test('hiding the page switches the police lights off', async () => {
  await drive('pfxToggle()');
  await game.frames(2);
  expect(await game.get('PFX.on')).toBe(true);
  await game.setHidden(true);
  expect(await game.get('PFX.on')).toBe(false);
  await game.setHidden(false);
});

test('every effect can be drawn, the dormant ones too, and leaves the context as it found it', async () => {
  await drive(`maps.CUR_MAP = MAPS.findIndex((map) => map.key === 'bogaz'); S.dist = 570; shell.EQN = 2;
    weather.NIGHT = weather.RAINY = WINDSCREEN.on = JMP.on = S.running = true; S.nosOn = S.nosT = 1;
    jmpSetup(1160, 1); boltSpawn(6); impactFx(0.5); cheerStart(); egzPopFx(1, 'clp'); oilDrop(575, 0, 9); pfxToggle();
    globalThis.__DRAFT_ALT = { i: 0, demo: 1 }`);
  // Run once a frame, the script takes i through 0 to 5 four times in 24 frames, and __SMOKE_V
  // through 2 to 6.
  await game.frames(
    24,
    60,
    'S.spinVis = 1; __DRAFT_ALT.i = (__DRAFT_ALT.i + 1) % 6; globalThis.__SMOKE_V = 2 + (__DRAFT_ALT.i % 5)',
  );
  const calls = (await game.drawn()).map(({ name }) => name);
  await game.eval('WINDSCREEN.on = globalThis.__DRAFT_ALT = globalThis.__SMOKE_V = false');
  expect(game.errors).toEqual([]);
  expect(calls.filter((name) => name === 'save')).toHaveLength(calls.filter((name) => name === 'restore').length);
});
