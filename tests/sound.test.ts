import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { decibels, meanSquare, peakOf, RATE, sharpest, spectrum } from '../art/sound/measure';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

async function openWithSound(storage: Record<string, string> = {}): Promise<Game> {
  const opened = await openGame({ sound: true, storage: { zq_music: '0', ...storage } });
  await opened.eval('initAudio(); buildEngine()');
  return opened;
}

let game: Game;
beforeAll(async () => {
  game = await openWithSound();
});

/** The peak with which a 200 Hz sine into the effects bus reaches the device. */
async function throughChain(game: Game, amplitude: number): Promise<number> {
  await game.eval(`{ const tone = AC.createOscillator(), level = AC.createGain();
    tone.frequency.value = 200; level.gain.value = ${amplitude};
    tone.connect(level).connect(sfxOut()); tone.start(); tone.stop(AC.currentTime + 0.8); }`);
  return peakOf((await game.render(1, '', false)).subarray(0.6 * RATE, 0.75 * RATE));
}

test('quiet sounds pass the output chain unchanged, and loud ones are rounded off', async () => {
  expect(peakOf(await game.render(0.2))).toBe(0);
  expect(Math.abs((await throughChain(game, 0.05)) / 0.05 - 1)).toBeLessThan(0.03);
  const bare = await openWithSound({ zq_ses_komp: '0' });
  expect(await throughChain(bare, 1)).toBeCloseTo(0.836, 2);
  expect(await throughChain(bare, 2)).toBeCloseTo(0.84, 3);
});

test('a steady V8 is heard at its firing frequency, with its half and its third', async () => {
  await game.eval(`CAR = 'm3gtr'; Object.assign(S, { running: true, rpm: 5760, gas: 1, gear: '3' }); motorBusBagla()`);
  const wave = await game.render(1.5, 'engineTick(SND_PROF.m3gtr, { ...S }, UPG, 0.8, 0.25, 1, 1)', false);
  const share = spectrum(wave.subarray(0.5 * RATE));
  const [half, firing, third] = [192, 384, 1152].map((hz) => decibels(share(0.98 * hz, 1.02 * hz)));
  expect(firing).toBeGreaterThan(-3);
  expect(Math.abs(firing - half - 13)).toBeLessThan(2.5);
  expect(Math.abs(firing - third - 9)).toBeLessThan(2.5);
  expect((await game.targets()).engGain).toBeCloseTo(0.1205, 4);
});

test('the end of a touch and every key wake a sleeping context, however recent the last attempt', async () => {
  const asleep = await openGame({ storage: { zq_music: '0' } });
  await asleep.eval(`initAudio(); globalThis.attempts = 0;
    Object.defineProperties(AC, { state: { value: 'suspended' }, resume: { value: () => new Promise(() => attempts++) } }); 0`);
  await asleep.down(480, 200);
  for (const gesture of [() => asleep.up(480, 200), () => asleep.keyDown('d')]) {
    const before = await asleep.get<number>('attempts');
    await gesture();
    expect(await asleep.get('attempts')).toBeGreaterThan(before);
  }
  await asleep.close();
});

test('the music plays on while the menu is not drawn, but waits for the first picture of another screen', async () => {
  const menu = await openWithSound({ zq_music: '0.5' });
  const playsOn = async () => {
    await menu.eval('MUS.next = 0');
    await menu.wait(0.3);
    return menu.get<boolean>('MUS.next > 0');
  };
  await menu.frames(1);
  expect(await playsOn()).toBe(true);
  await menu.eval("go('garage')");
  expect(await playsOn()).toBe(false);
  await menu.close();
});

test('a drive is heard from the key on, up to the limiter, and never too loud', async () => {
  await game.eval(`silenceEngine(); CAR = 'evo8'; startFreeRide()`);
  await game.loaded();
  await game.wait(8);
  await game.eval(`Object.assign(S, { gear: 'N', running: false }); tryStart()`);
  const starting = await game.render(1.5);
  await game.keyDown('d');
  const revving = await game.render(3);
  await game.keyUp('d');
  expect(await game.get('[AC.currentTime - KES.last < 0.5, SES_SOK.n > 0]')).toEqual([true, true]);
  expect(meanSquare(revving)).toBeGreaterThan(2 * meanSquare(starting));
  expect(meanSquare(starting)).toBeGreaterThan(1e-4);
  expect(peakOf(revving)).toBeLessThan(0.85);
});

test('an engine and an opponent that are cut off at full throttle end without a click', async () => {
  await game.eval(`silenceDrive(); CAR = 'm3gtr'; startFreeRide()`);
  await game.loaded();
  const pull = `Object.assign(S, { running: true, rpm: 6000, gas: 1, gear: 'N' }); updateAudio()`;
  const rival = `MPR.on = true; MP.peers = { a: { uid: 'a', d: S.dist, v: 0, r: 6000, a: 1, c: 'evo8' } }; peerAudioTick()`;
  for (const frame of [pull, rival]) {
    const playing = await game.render(0.6, frame, false);
    await game.eval('silenceDrive(); MPR.on = false; MP.peers = {}');
    const end = await game.render(0.1, '', false);
    expect(peakOf(end)).toBeGreaterThan(0.01);
    expect(sharpest(end)).toBeLessThan(sharpest(playing.subarray(-0.2 * RATE)));
  }
});

test('at full throttle a crash takes the place of the engine, whatever pops, and a mute does not click', async () => {
  await game.eval(`silenceDrive(); CAR = 'm3gtr'; startFreeRide()`);
  await game.loaded();
  const pull = (seconds: number) =>
    game.render(seconds, `Object.assign(S, { running: true, rpm: 6000, gas: 1, gear: 'N' }); updateAudio()`, false);
  const usual = meanSquare((await pull(0.6)).subarray(0.3 * RATE));
  await game.eval('crashSnd(1); pvAt(SND_PROF.rx7, AC.currentTime + 0.03, 1, false)');
  const crash = await pull(0.05);
  expect(await game.get('motorEntrance.gain.value')).toBeLessThan(0.3);
  for (const wave of [crash, (await pull(0.75)).subarray(0.15 * RATE)]) {
    expect(decibels(meanSquare(wave) / usual)).toBeGreaterThan(-3);
  }

  for (let time = 0; time < 4; time++) {
    const playing = await pull(0.4);
    await game.eval('setMuted(true)');
    const end = await pull(0.1);
    expect(sharpest(end)).toBeLessThan(1.5 * sharpest(playing.subarray(-0.2 * RATE)));
    await game.eval('setMuted(false)');
  }
});

describe('a drive in a storm, with nitro and horn, is silent 1.5 s after', () => {
  beforeAll(async () => {
    // The menu's own cars are not the drive's.
    await game.eval('msesHazir(AC); MSES.bus.gain.value = 0');
  });

  async function leaveByCard(): Promise<void> {
    await game.eval('winLevel(1, 0)');
    // The applause ends by itself, after 2.8 s.
    await game.render(1.4);
    await game.tapOn('lvlDoneBtns().menu');
  }
  const script = (text: string) => () => game.eval(text);
  test.each([
    ['the menu button', () => game.tapOn('menuBarRect()')],
    ['Escape', () => game.press('Escape')],
    ['the back button', script('zqBack(); zqBack()')],
    ['the result card', leaveByCard],
    ['a tow with the engine running', script('S.tow = 99')],
    ['a way out that silences nothing itself', script(`go('menu')`)],
    ['a gate', script('kilitAc()')],
    ['a hidden page', () => game.setHidden(true)],
  ])('%s, and the next is heard again', async (_, leave) => {
    await game.eval(`CAR = 'huracan'; startFreeRide()`);
    await game.loaded();
    await game.eval(`RAINY = true; Object.assign(S, { running: true, rpm: 3000, gear: 'N' })`);
    await game.render(0.1);
    await game.eval('thunder(); nosSfxStart(); AIRK.on = true; airkHornStart()');
    await game.render(0.1);
    expect(await game.get('[MOTOR_BAGLI, WX4.rain.size, WX4.thunder.size > 0, !!AIRK.horn]')).toEqual([
      true,
      1,
      true,
      true,
    ]);

    await leave();
    await game.render(1.5);
    expect(peakOf(await game.render(0.1))).toBeLessThan(1e-6);

    await game.eval(`kilitKaldir(); bench.setHidden(false); go('game'); RAINY = false; S.running = true; S.rpm = 3000`);
    expect(peakOf(await game.render(0.2))).toBeGreaterThan(0.05);
    expect(game.errors).toEqual([]);
  });
});

test('a car that has crossed the line of a prize race does not scream on under the panel', async () => {
  await game.eval(`startFreeRide()`);
  await game.loaded();
  await game.eval(`RAINY = false; Object.assign(S, { running: true, rpm: 6800, speed: 60 })`);
  expect(peakOf(await game.render(0.2))).toBeGreaterThan(0.05);
  await game.eval(`Object.assign(MPR, { on: true, prize: true, green: true, fin: 12.3 }); prizeFinished()`);
  await game.render(1.5);
  expect(peakOf(await game.render(0.3))).toBeLessThan(1e-6);
  await game.eval(`Object.assign(MPR, { on: false, prize: false, fin: null }); silenceDrive()`);
});

test('the recordings decode, and the starter holds ten pulses in its loop', async () => {
  const files = ['crank_hatch.mp3', 'horn_melodi.mp3', 'wrench_1.ogg', 'supra_drag.ogg', 'charger70_bl_drag.ogg'];
  const lengths = await game.eval<number[]>(
    `Promise.all(${JSON.stringify(files)}.map(async (file) => (await loadRecording(AC, file)).duration))`,
  );
  expect(lengths.map((seconds) => seconds.toFixed(2))).toEqual(['2.67', '2.45', '0.68', '6.20', '6.20']);
});
