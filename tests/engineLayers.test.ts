/*
 * Measures the recorded engine loops and their mix with the synthesiser by rendering real audio
 * and comparing levels. All tests share one game with the music off and the gain of MSES.bus at 0,
 * so neither counts in the measurements. Most begin with drive(), which picks the car, waits for
 * its bank and gets past the loading screen before anything is rendered.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { decibels, meanSquare, peakOf, RATE, sharpest } from '../art/sound/measure';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

let game: Game;
beforeAll(async () => {
  game = await openGame({ sound: true, storage: { zq_music: '0' } });
  await game.eval('initAudio(); msesHazir(AC); MSES.bus.gain.value = 0');
});

/** A free drive whose bank has come behind the loading screen. */
async function drive(car: string, key: string): Promise<void> {
  await game.eval(`CAR = '${car}'; startFreeRide()`);
  // The map holds a promise, which the evaluation waits for; 'hazir' is what it gives once the
  // bank can be used.
  expect(await game.eval(`ES.yukP.get('${key}')`)).toBe('hazir');
  await game.loaded();
}

test('the real decoder keeps each loop in its place, so that it closes without a step', async () => {
  await drive('hatch', 'a6a:C_hatch');
  // What sounds before the jump back is the end of the loop, so the 960 samples before the end are
  // compared with the 960 before the start. Their mean squared difference in decibels, less a.rms,
  // is the step. A loop whose first sample differs from the one at its end yields 0, which breaks
  // the limit of -10.
  const steps = await game.eval<number[]>(`ES.tampon.get('a6a:C_hatch').nodes.map(({ acik, sa, a }) => {
    const wave = acik.getChannelData(0), [start, end] = sa.map((time) => Math.round(time * acik.sampleRate));
    const differences = wave.subarray(start - 960, start).map((x, i) => (x - wave[end - 960 + i]) ** 2);
    return wave[start] === wave[end] ? 10 * Math.log10(differences.reduce((x, y) => x + y) / 960) - a.rms : 0;
  })`);
  expect(steps).toHaveLength(15);
  expect(Math.max(...steps)).toBeLessThan(-10);
});

test.each([
  [100, -37],
  [1000, 0],
])('of the synthesiser a hybrid car passes %i Hz at %i dB', async (hz, db) => {
  await drive('mclarenf1', 'a6a:C_mclarenf1');
  await game.render(0.1, 'S.running = true; S.rpm = 3000; updateAudio()', false);
  await game.eval(`silenceEngine(); { const { inp, sum, bands } = hybrid.g, tone = AC.createOscillator(), level = AC.createGain();
    graph.engRes2.disconnect(); bands.low.level.disconnect();
    tone.frequency.value = ${hz}; level.gain.value = 0.05; tone.connect(level).connect(inp); tone.start(); sum.connect(sfxOut()); }`);
  // The first 0.6 s are dropped and the last 0.2 s measured, when the start of the tone has died
  // away.
  const wave = (await game.render(0.8, '', false)).subarray(0.6 * RATE);
  await game.eval('hybrid.g.sum.disconnect(); removeHybrid(AC.currentTime)');
  // A sine of amplitude 0.05 has a mean square of 0.05² / 2 = 0.00125, so the quotient is the gain
  // of the path alone.
  expect(Math.abs(decibels(meanSquare(wave) / (0.05 ** 2 / 2)) - db)).toBeLessThan(1);
});

test.each([
  ['rs6c8', 'v5e:rs6'],
  ['demon170', 'a6a:C_demon170'],
])('a race in the %s left at full throttle leaves no engine for the next', async (car, key) => {
  await drive(car, key);
  const pull = await game.render(0.6, 'Object.assign(S, { running: true, rpm: 6000, gas: 1 }); updateAudio()', false);
  expect(peakOf(pull)).toBeGreaterThan(0.3);
  await game.eval(`go('menu')`);
  await game.render(0.3, '', false);
  await drive(car, key);
  expect(peakOf(await game.render(0.2, 'S.running = false; updateAudio()', false))).toBeLessThan(1e-4);
  expect(game.errors).toEqual([]);
});

test.each([
  ['mustanggt', 'a6a:C_mustanggt'],
  ['demon170', 'a6a:C_demon170'],
])('the loops of the %s slip in when they come in the middle of a drive', async (car, key) => {
  await drive(car, key);
  const pull = 'Object.assign(S, { running: true, rpm: 3600 / KTM.fMul, gas: 1, gear: "3" }); updateAudio()';
  await game.eval(`forget('${key}'); ES.durum.set('${key}', 'yukleniyor')`);
  const alone = (await game.render(1.2, pull, false)).subarray(-RATE / 2);
  // The bank is forgotten again, prepared and waited for between two renders, so that its loops
  // join an engine that is already sounding.
  await game.eval(`forget('${key}'); prepareEngineSound(); ES.yukP.get('${key}')`);
  const joined = await game.render(0.5, pull, false);
  // Twenty windows of 25 ms cover the half second, so a short dip at the handover can't hide in
  // the average.
  const levels = Array.from({ length: 20 }, (_, i) =>
    meanSquare(joined.subarray((i * RATE) / 40, ((i + 1) * RATE) / 40)),
  );
  expect(decibels(Math.min(...levels) / meanSquare(alone))).toBeGreaterThan(-3);
  expect(sharpest(joined)).toBeLessThan(3 * sharpest(alone));
});
