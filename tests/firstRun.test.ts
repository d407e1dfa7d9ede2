/*
 * Follows a new player through the tutorial, the first choices and the film, and then examines the
 * card shown after a failed level. Each group shares one game, and its tests depend on their
 * order: the first needs the screens in the sequence a player meets them, and the second leaves
 * the card with its last tap.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { closeGames, type Game, INTRODUCED, openGame } from './bench';

afterAll(closeGames);

describe('a new player on a very wide phone', () => {
  let game: Game;
  beforeAll(async () => {
    game = await openGame({ firstLaunch: true, storage: INTRODUCED, width: 1200, height: 405, sound: true });
  });

  it('gets from the tutorial through both choices and the film to the menu', async () => {
    await game.frames(60);
    await game.loaded();
    expect(await game.texts()).toContain('1/7 — KONTAK: motoru çalıştır');
    await game.tapOn('ONB_SKIP');
    for (const target of ['starterCard(0, 3)', 'STARTER_BTN', 'shiftCard(1)', 'swapCard(0)', 'SHSEL_BTN']) {
      await game.tapOn(target);
    }
    expect(await game.get('[SCREEN, INTRO.car, SHIFT_MODE, SWAP_VF]')).toEqual(['intro', 'sahin', 'seq', false]);

    // The film is stepped by hand in ticks of 0.05 s instead of being waited for in frames. The
    // layout is worked out before each tick.
    await game.eval('while (INTRO.ph < 9) { introGeo(); introTick(0.05); }');
    await game.frames(2);
    // The window is 1200 × 405, and 540 × 1200 / 405 = 1600.
    expect(await game.get('DW')).toBe(1600);
    expect(await game.get("gameModules['src/firstrun/film/stage.ts'].G.logo.y")).toBeGreaterThan(0);
    await game.tap(800, 300);
    expect(await game.get('SCREEN')).toBe('menu');
    expect(game.errors).toEqual([]);
  });

  it('hears the film, and nothing of it after the back button', async () => {
    const peak = (samples: Float32Array) => samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
    // The music is switched off first, so that the sound measured here is the film's own.
    await game.eval('MUS.on = false; introStart(); while (INTRO.ph < 6) { introGeo(); introTick(0.05); }');
    expect(peak(await game.render(0.3))).toBeGreaterThan(0.02);
    await game.eval('zqBack()');
    // These three seconds are rendered and thrown away to let fading sounds end; the silence is
    // judged in the piece after them.
    await game.render(3, '', false);
    expect(await game.get('SCREEN')).toBe('menu');
    expect(peak(await game.render(0.2, '', false))).toBeLessThan(0.001);
  });

  it('sees smooth smoke in it, where many puffs lie over one another', async () => {
    const row = await game.eval<number[]>(`{
      ctx.save();
      ctx.resetTransform();
      box('#000', 0, 0, 200, 200);
      drawPuffs((draw) => {
        for (let i = 0; i < 140; i++) draw(90 + (i % 20), 90 + (i % 21), 60 + (i % 30), 0.02);
      });
      ctx.restore();
      [...ctx.getImageData(100, 100, 90, 1).data].filter((_, i) => i % 4 === 0);
    }`);
    // Without this a black row, where nothing was drawn, would pass as smooth.
    expect(row[0]).toBeGreaterThan(100);
    // Going right from the middle of the cloud, no pixel may be more than 2 brighter than its left
    // neighbour, or an edge would show. The first has no neighbour; the comparison with undefined
    // is false.
    expect(row.filter((bright, i) => bright > row[i - 1] + 2)).toEqual([]);
  });
});

describe('the card of a failure, and the mentor on it', () => {
  let game: Game;
  beforeAll(async () => {
    game = await openGame();
    await game.eval(`for (let i = 0; i < 3; i++) {
      startLevel(CHAPTERS.findIndex(({ key }) => key === 'sehir'), 0);
      ML.on = false;
      levelFail('Süre doldu!');
    }`);
    await game.frames(40);
  });

  it('breaks a long reason, and squeezes none', async () => {
    const reason = 'RAKİP KAZANDI! Aynı araç — daha GEÇ (yüksek devir) vites atarsan geçebilirsin.';
    await game.set('LS.reason', reason);
    // The pieces are found as parts of the reason. Joined by blanks they must give it back whole,
    // so no word is lost or cut at the break.
    const lines = (await game.texts()).filter((text) => text.length > 9 && reason.includes(text));
    expect([lines.length, lines.join(' ')]).toEqual([2, reason]);
  });

  it('keeps a text without blanks in his bubble', async () => {
    await game.eval(`ustaSay('wide', 'エンジンブレーキを使うと、'.repeat(5), { fail: true })`);
    await game.frames(30);
    // The font has to be set before the widths are taken, since measureText uses the context's
    // current one.
    const widest = await game.get(
      'ctx.font = boldFont(14), Math.max(...MENTOR.lines.map((line) => ctx.measureText(line).width))',
    );
    // With a DW of 960 the limit is 0.42 × 960 - 28 = 375.2.
    expect(widest).toBeLessThanOrEqual(await game.get<number>('0.42 * DW - 28'));
  });

  it('leaves the pass button and its note free', async () => {
    expect(await game.get('MENTOR.on')).toBe(true);
    expect(await game.get('MENTOR.bubble.y')).toBeGreaterThan(await game.get<number>('LVB_R3.y + LVB_R3.h + 30'));
    await game.wait(1);
    // The tap lands 2 units inside the button's left edge, so anything that covered even this
    // border would catch it.
    await game.tap(await game.get<number>('LVB_R3.x + 2'), await game.get<number>('LVB_R3.y + 20'));
    expect(await game.get('SCREEN')).toBe('levels');
    expect(game.errors).toEqual([]);
  });
});
