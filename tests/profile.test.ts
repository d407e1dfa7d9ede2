/*
 * Works the settings, the player's card and the picture choice by touch, mostly at fixed points of
 * the screen, and reads the outcome from the game's variables and the texts it drew. One game
 * serves all the tests, so settings, name and showcase car carry over from one to the next. The
 * test of the failing server even replaces fetch, which lasts until the reload in the last test.
 * Errors are checked after each test, so they show up where they arose.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

beforeAll(async () => {
  game = await openGame({ storage: { zq_cars: { hatch: 1, sahin: 1 } } });
});
afterEach(() => expect(game.errors).toEqual([]));
afterAll(closeGames);

/**
 * Tab and scroll position are set before the screen is pushed, so no test starts where the last
 * one left the list.
 */
const openSettings = (tab: string) =>
  game.eval(`navReset(); SETV.tab = '${tab}'; SETV.scroll = 0; navPush('settings')`);

/**
 * One move between down and up, then a frame in which the game can act on it.
 */
async function drag(x: number, y: number, dx: number, dy: number): Promise<void> {
  await game.down(x, y);
  await game.move(x + dx, y + dy);
  await game.up(x + dx, y + dy);
  await game.frames(1);
}

test('the drive tab scrolls, and takes a short drag as a tap on the row that is then under the finger', async () => {
  await openSettings('drive');
  await drag(850, 205, 0, -9);
  // Nine units already scroll the list. Eight, at the end of this test, still count as a tap: the
  // list stays at 0 and the mode changes from h to seq.
  expect(await game.get('[SETV.scroll, SHIFT_MODE]')).toEqual([9, 'h']);
  await drag(400, 440, 0, -600);
  // The drag of 600 stops at the end of the list. There the row with index 7 stands at 198 + 7 *
  // 72 - 428 = 274, where the next tap goes.
  expect(await game.get('SETV.scroll')).toBe(428);
  await game.tap(850, 274);
  expect(await game.get('FREN_MOD')).toBe('tut');

  await drag(400, 170, 0, 600);
  await drag(850, 205, 0, -8);
  // The end of the list has moved from 428 to 356, by one row of 72, because the tab shows one row
  // fewer in this mode.
  expect(await game.get('[SETV.scroll, SHIFT_MODE, setScrollMax()]')).toEqual([0, 'seq', 356]);
});

test('no tab card reaches under the panel', async () => {
  await openSettings('drive');
  // Opens the sound tab, 68 below the first one. The next tap is level with the first tab but
  // further right, on the panel, and must not switch back.
  await game.tap(235, 130 + 68);
  await game.tap(260, 130);
  expect(await game.get('SETV.tab')).toBe('snd');
});

test('a slider follows its finger, unmutes, and ignores its percentage', async () => {
  await openSettings('snd');
  const closed = async () => (await game.texts()).filter((text) => text === 'KAPALI').length;
  await game.set('S.muted', true);
  // Muting shows both sliders as off, although their levels are kept.
  expect(await closed()).toBe(2);
  await game.tap(712, 272);
  expect([await game.get('[MUS_LVL, S.muted]'), await closed()]).toEqual([[0.5, false], 0]);
  await game.set('S.muted', true);
  await game.tap(712, 200);
  // This is where the percentage stands. The level stays at the 0.5 of the tap before.
  await game.tap(860, 200);
  expect(await game.get('[SFX_VOL, S.muted]')).toEqual([0.5, false]);
  // The finger ends 150 below its slider, past the one for music, yet it still moves the slider it
  // began on, down to zero.
  await drag(712, 200, -132, 150);
  expect(await game.texts()).toContain('KAPALI');
});

test('a resolution makes the quality custom, and a preset takes both back', async () => {
  await openSettings('gfx');
  await game.tap(815, 296);
  expect(await game.get('[GFX_OZEL, RES_MODE]')).toEqual([true, '2']);
  await game.tap(600, 200);
  expect(await game.get('[GFX_OZEL, RES_MODE, GQUAL]')).toEqual([false, 'auto', 'lo']);
});

test('the name editor keeps the old name when it refuses one', async () => {
  await openSettings('acc');
  // The first name is accepted without its accents and its space. The second is protected, so the
  // first remains and the reason is shown.
  for (const [typed, name] of [
    ['Çağ rı', 'Cagri'],
    ['torvessa1', 'Cagri'],
  ]) {
    await game.tap(830, 174);
    await game.page.fill('input.line', typed);
    await game.eval('txtFin()');
    expect(await game.get('NICK.n')).toBe(name);
  }
  expect(await game.texts()).toContain('Bu isim kullanilamaz - korumali.');
});

test('the card leads to the pictures, of which a locked one says what it takes', async () => {
  await game.eval('navReset(); pcardOpen()');
  await game.tap(124, 136);
  await game.tapOn('avaRect(3)');
  await game.tapOn('avaRect(28)');
  // The tap on the locked picture changes nothing: number 3, chosen just before, is still the one.
  expect(await game.get('[SCREEN, AVA.i]')).toEqual(['avasel', 3]);
  expect((await game.texts()).join()).toContain('Akademi Mezunu');
});

test('a tile of the strip becomes the showcase car; the gap beside it only closes the strip', async () => {
  await game.eval('navReset(); pcardOpen()');
  const { x, y } = await game.get<{ x: number; y: number }>('PCARD.gar');
  // The gap at 123 comes first, while hatch is still the showcase car, so a tap that wrongly chose
  // something would show. The tile at 60 then changes it to sahin. The strip is closed after both.
  for (const [along, car] of [
    [123, 'hatch'],
    [60, 'sahin'],
  ] as const) {
    await game.tapOn('PCARD.vitBox');
    await game.tap(x + along, y + 20);
    expect(await game.get('[SCREEN, PC.vsec, favCar()]')).toEqual(['pcard', false, car]);
  }
});

test('a server that fails is not asked for the friend code on every frame', async () => {
  await game.eval(`globalThis.asked = []; globalThis.fetch = async (url) => { asked.push(url); return new Response('{}', { status: 500 }) };
    CLOUD.uid = 'u1'; FRND.code = ''; navReset(); pcardOpen()`);
  // The pauses between the five rounds let the failed answer arrive, so a game that asked again at
  // once would be caught.
  for (let i = 0; i < 5; i++) await game.frames(2);
  expect(await game.get('asked.filter((url) => url.endsWith("/mp/friends")).length')).toBe(1);
  expect(await game.texts()).toContain('Çevrimiçi veriler alınamadı');
});

test('a trophy is announced over the card of the level that earned it', async () => {
  await game.eval("CLOUD.uid = ''; CHAPTERS[0].levels.forEach((_, lesson) => winLevel(0, lesson))");
  await game.frames(30);
  const texts = await game.texts();
  // Texts are listed in the order they are drawn, and what is drawn later lies on top. A missing
  // announcement gives -1 and fails the comparison.
  const at = (beginning: string) => texts.findLastIndex((text) => text.startsWith(beginning));
  expect(at('🏆 KUPA: Akademi Mezunu')).toBeGreaterThan(at('BÖLÜM 13'));
});

test('every setting survives the restart that a change of unit or language brings', async () => {
  await game.reload();
  // Scrolls a row to the top, or as far as the list allows, and taps where it then stands. A row
  // with index 2 has the offset 144; if the list scrolls that far, the tap goes to 198. The index
  // is looked up each time because rows come and go with the mode.
  const tapRow = async (key: string, x: number) => {
    const offset = `72 * setDriveRows().findIndex((row) => row.key === '${key}')`;
    await game.eval(`SETV.scroll = Math.min(setScrollMax(), ${offset})`);
    await game.tap(x, await game.get(`198 + ${offset} - SETV.scroll`));
  };
  const restarted = () => game.restartedBy(() => game.wait(2));
  const settings =
    '[SHIFT_MODE, SWAP_VF, H_ASSIST, MENTOR.off, FOV.on, FREN_MOD, PEDG.ayar, SFX_VOL, MUS_LVL, EQNB, RES_MODE, FPS_MODE, SPD_MPH]';
  // An earlier test left the mode at seq, in which a row is missing. All the rows tapped below
  // have to be there.
  await game.eval("setShiftMode('h'); frenModSet('acik')");
  const before = await game.get<unknown[]>(settings);

  await openSettings('snd');
  for (const y of [200, 272]) await game.tap(650, y);
  await openSettings('gfx');
  await game.tap(740, 248);
  await game.tap(815, 296);
  await game.tap(600, 344);
  await openSettings('drive');
  await tapRow('swapvf', 600);
  // The order matters: shift takes a row away, so it comes after the others, and spdu is last
  // because a change of unit restarts the game.
  for (const key of ['hassist', 'usta', 'fov', 'frenmod', 'pedipu', 'shift', 'spdu']) await tapRow(key, 880);
  const chosen = await game.get<unknown[]>(settings);
  // Lists the settings that are still as before. It must be empty, or one that was never changed
  // would seem to survive the restart.
  expect(chosen.filter((value, i) => value === before[i])).toEqual([]);
  await restarted();

  await openSettings('lang');
  await game.tapOn('langRects()[1]');
  await restarted();
  expect(await game.get(`[LANG, ${settings}]`)).toEqual(['en', chosen]);
});
