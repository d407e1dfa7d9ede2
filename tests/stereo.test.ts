import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

const folder = mkdtempSync(join(tmpdir(), 'torvessa-songs-'));
let game: Game;

/** Ten minutes of silence as a WAV file of 8 bits at 3 kHz. */
function silentSong(): Buffer {
  const song = Buffer.alloc(44 + 1_800_000, 128);
  song.write('RIFF....WAVEfmt \x10\0\0\0\x01\0\x01\0\xb8\x0b\0\0\xb8\x0b\0\0\x01\0\x08\0data', 'latin1');
  song.writeUInt32LE(song.length - 8, 4);
  song.writeUInt32LE(song.length - 44, 40);
  return song;
}

const heard = () => game.eval<{ i: number; p: number; v: number }>('JSON.parse(ZQMUS.state())');

async function openDeckInLevel(): Promise<void> {
  await game.eval('startLevel(0, 0)');
  await game.loaded();
  await game.tapOn('musRects().btn');
  expect(await game.get('TAPE.ui')).toBe(true);
}

beforeAll(async () => {
  for (let song = 1; song <= 10; song++) writeFileSync(join(folder, `${song}.wav`), song === 2 ? '?' : silentSong());
  writeFileSync(join(folder, 'cover.jpg'), '');
  game = await openGame();
  const picker = game.page.waitForEvent('filechooser', { timeout: 0 });
  await openDeckInLevel();
  const { x, y } = await game.get<{ x: number; y: number }>('MUSR.pick');
  await game.page.mouse.click(x + 9, y + 9);
  await (await picker).setFiles(folder);
  await vi.waitFor(async () => expect(await heard()).toMatchObject({ n: 10 }), 60_000);
  await game.frames(45, 20);
});

afterAll(async () => {
  await closeGames();
  rmSync(folder, { recursive: true });
});

it('plays the songs of a folder, and passes over one that is broken', async () => {
  await game.tapOn('MUSR.play');
  expect(await heard()).toMatchObject({ i: 0, p: 1 });
  await game.tapOn('MUSR.next');
  await expect.poll(heard).toMatchObject({ i: 2, p: 1 });
  for (const button of ['pgDn', 'pgDn', 'rows[1]', 'rows[5]']) await game.tapOn(`MUSR.${button}`);
  expect(await heard()).toMatchObject({ i: 9, name: '10' });
});

it('is silent while the page is hidden, and then plays on', async () => {
  await game.eval(`{ const { pause } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.pause = function () { globalThis.element = this; pause.call(this); }; }`);
  await game.setHidden(true);
  expect(await game.get('element.paused')).toBe(true);
  await game.setHidden(false);
  expect([await game.get('element.paused'), (await heard()).p]).toEqual([false, 1]);
});

it('follows a finger on the volume, and lets go with it', async () => {
  const { x, y, w } = await game.get<{ x: number; y: number; w: number }>('MUSR.track');
  await game.down(x + w, y);
  await game.move(x + w / 4, y + 90);
  await game.up(0, 0);
  expect([(await heard()).v, await game.get('TAPE.volDrag')]).toEqual([0.25, false]);
});

it.each([
  ['lvlDoneT = 1', 659, 332, 1],
  [`levelFail('Süre doldu!')`, 375, 318, 0],
])('gives way to the card of %s', async (end, x, y, level) => {
  await game.eval('TAPE.ui = false');
  await openDeckInLevel();
  const song = (await heard()).i;
  await game.eval(end);
  await game.frames(30, 20);
  await game.tap(x, y);
  await game.frames(10, 20);
  expect([await game.get('[LEVEL.idx, levelOver()]'), (await heard()).i]).toEqual([[level, false], song]);
  expect(game.errors).toEqual([]);
});
