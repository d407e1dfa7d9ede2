/*
 * Checks what one frame draws for cars: whether the own car's light beams appear in a given light,
 * and whether traffic, a lorry and a rival get their texts and picture. One game serves the whole
 * file and its state carries over from case to case. So each case hands a scene script to a helper
 * that first resets light, engine and traffic, then records the drawing calls of the next frame.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { closeGames, type DrawCall, type Game, openGame } from './bench';

let game: Game;

beforeAll(async () => {
  game = await openGame();
  await game.eval('startFreeRide(); LNS.trf = []; LS.trfD = 1e9');
  await game.loaded();
  await game.wait(2);
  await game.frames(5);
});
afterAll(closeGames);

/** The calls of the next frame, once the scene is set. Without effects a beam is a plain shape that can be told from the rest. */
async function frameOf(scene: string): Promise<DrawCall[]> {
  // The resets run before the scene, so a case names only what differs. MPR.on and the rival are
  // not among them and would stay for a test added after the last one.
  await game.eval(
    `weather.NIGHT = weather.RAINY = S.running = false; AIRK.sel = 0; shell.EQN = 0; LNS.trf = []; ${scene}`,
  );
  return game.drawn();
}

/** A wedge of light, stretched along the road. */
const isBeam = ({ name, fill, transform: [along, , , up] }: DrawCall) =>
  name === 'fill' && fill === 'gradient' && along > 30 * up && up > 0.5;
const PARKED = "newTraffic(S.dist + 12, 1, 0, 'hatch', 1)";

it.each([
  ['by day', 'S.running = true', false],
  ['at night with the engine off', 'weather.NIGHT = true', false],
  ['at night', 'weather.NIGHT = S.running = true', true],
  ['in rain', 'weather.RAINY = S.running = true', true],
  ['on high beam by day, engine off', 'AIRK.sel = 1', true],
])("the own car's beams %s", async (_, scene, shining) => {
  const calls = await frameOf(scene);
  expect(calls.some(isBeam)).toBe(shining);
});

it('draws traffic, a lorry and a rival by night and in rain, and leaves the context as it was', async () => {
  const scene = `weather.NIGHT = weather.RAINY = MPR.on = true; shell.EQN = 2;
    LNS.trf = [{ ...${PARKED}, cop: 1 }, { ...${PARKED}, lane: 2, wreck: 1 }, { ...${PARKED}, lane: 3, tir: 1, spr: 3 }];
    MP.peers.rival = { d: S.dist + 6, v: 0, l: 2, c: 'hatch', as: 2, b: 1, br: 2 };
    MPL.players = [{ uid: 'rival', name: 'A VERY LONG NAME INDEED' }]`;
  for (let composition = 0; composition < 4; composition++) {
    await frameOf(scene);
    await game.wait(1);
  }
  const calls = await frameOf(scene);
  const count = (name: string) => calls.filter((call) => call.name === name).length;
  // Only first arguments are compared: a text call's text or a drawn picture. The rival's name has
  // 23 characters and must come out cut to its first 14.
  expect(calls.map(({ args }) => args[0])).toEqual(
    expect.arrayContaining(['POLİS', 'A VERY LONG NA', expect.stringContaining('eu_tir_tenteli')]),
  );
  // A save without its restore would leak its transform or clip into whatever is drawn next.
  expect(count('restore')).toBe(count('save'));
  expect(game.errors).toEqual([]);
});
