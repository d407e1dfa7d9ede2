/*
 * Drives the synthesiser on a fake audio context and checks the targets its parameters are sent
 * to, not rendered sound. `sitIn` sets up a car, `hold` lets frames pass with changed inputs, and
 * `targetOf` reads where a parameter is heading. One context and one graph serve all tests, as do
 * the global car, shop and shell states, so each test seats itself afresh and what it changes
 * elsewhere can reach the next.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SKIN } from '../../garage/state';
import { CARSHOP_ALL } from '../../rules/carTables';
import { SKINS } from '../../rules/skins.data';
import { shell } from '../../shell/state';
import { RTOP } from '../../vehicle/revs';
import { S, UPG } from '../../vehicle/state';
import { SND_PROF } from '../profiles/table';
import { engineTick } from '../samples';
import { limiterPop } from '../sfx/limiter';
import { silenceEngine } from '../silence';
import { audio, KTM, VD } from '../state';
import { FakeNode, FakeParam, fake, targetOf } from '../testing/fakeContext';
import { hold, sitIn, startRig } from '../testing/rig';
import { updateAudio } from '../update';
import { carProfile, tryProfile } from './activeProfile';
import { vdR, vdTeker, vdTick } from './gearDrop';

const { ac, graph } = startRig();
const complaints = vi.spyOn(console, 'error');
// An error that is caught and merely logged would pass the other expectations unseen.
afterEach(() => expect(complaints).not.toHaveBeenCalled());

/** The lowest and the highest target of a parameter over some time. */
function span(param: AudioParam, seconds: number, frame?: () => void): [number, number] {
  const seen = Array.from({ length: seconds * 60 }, () => {
    hold(0, {}, frame);
    return targetOf(param);
  });
  return [Math.min(...seen), Math.max(...seen)];
}

test('a steady engine follows its laws', () => {
  sitIn('m3gtr', { rpm: 5760, gas: 1 });
  const frame = () => engineTick(SND_PROF.m3gtr, S, UPG, 0.8, 0.25, 1, 1);
  hold(0.5, {}, frame);
  const { engGain, engDrive, engTG, engHG, engFilt, engOsc } = graph;
  expect([engGain, engDrive, engTG, engHG].map((node) => targetOf(node.gain).toFixed(4))).toEqual([
    '0.1205',
    '1.9045',
    '0.2524',
    '0.2111',
  ]);
  expect(targetOf(engFilt.frequency)).toBeCloseTo(3536, 0);
  // 5760 rpm are 96 turns a second, and four firings a turn make 384 Hz. The jitter never lets the
  // pitch rest, hence a band of half a percent.
  for (const hz of span(engOsc.frequency, 2, frame)) expect(Math.abs(hz / 384 - 1)).toBeLessThan(0.005);
});

test('every car survives a drive with wild inputs, builds nothing once it runs, and is gone after silencing', () => {
  // The profiles are shared by all frames, so the table is compared as a whole at the end: no
  // layer may write into it.
  const table = JSON.stringify(SND_PROF);
  for (const car of CARSHOP_ALL) {
    sitIn(car, { rpm: 900 });
    hold(0.1);
    const built = ac.nodes.length;
    hold(0.3, { rpm: 6000, gas: 1, boost: 1 });
    expect(ac.nodes.length, car).toBe(built);
    hold(0.5, { gas: 0 });
    // Smoothed values start from their own last result, so a NaN let in once would stay. The sane
    // frames that follow must therefore bring an audible level back.
    hold(0.1, { rpm: Number.NaN, boost: Number.NaN, gas: Number.POSITIVE_INFINITY });
    hold(0.1, { rpm: 3000, boost: 0, gas: 0 });
    expect(targetOf(graph.engGain.gain), car).toBeGreaterThan(0.02);
    silenceEngine();
    expect(
      ac.playing().filter((source) => source.reaches(ac.device)),
      car,
    ).toEqual([]);
  }
  expect(JSON.stringify(SND_PROF)).toBe(table);
});

test('the starter churns, unless its recording plays', () => {
  sitIn('hatch', { running: false, cranking: 0.5, rpm: 200 });
  const [low, high] = span(graph.engGain.gain, 2);
  // These are 0.085 times the churn's extremes, 0.4 and 1. Two seconds hold about eight
  // compressions, enough to meet both.
  expect([low.toFixed(3), high.toFixed(3)]).toEqual(['0.034', '0.085']);
  // A recording that is still playing clears `crank`; with the engine off too, `audible` is 0 and
  // the gain exactly 0.
  hold(0, { sampleUntil: S.time + 1 });
  expect(targetOf(graph.engGain.gain)).toBe(0);
});

test('a limiter hit closes the gate for 40 ms and holds the pitch for a quarter of a second', () => {
  sitIn('sahin', { gas: 1 });
  hold(0.3, { rpm: 0.9 * RTOP() });
  const [open, pitch] = [targetOf(graph.engGain.gain), targetOf(graph.engOsc.frequency)];
  limiterPop();
  hold(0.03, { limCut: 0.06 });
  expect(targetOf(graph.engGain.gain) / open).toBeCloseTo(0.07, 2);
  hold(0.15);
  expect(targetOf(graph.engGain.gain)).toBeGreaterThan(open);
  // By now 0.18 s have passed: the gate is open again but the pitch is still held, at 0.973 / 0.9
  // = 1.081. One digit allows an error of 0.05, too little to confuse this with the free pitch of
  // 1.
  expect(targetOf(graph.engOsc.frequency) / pitch).toBeCloseTo(0.973 / 0.9, 1);
  hold(0.3, { limCut: 0 });
  expect(targetOf(graph.engOsc.frequency) / pitch).toBeCloseTo(1, 1);
});

test('after an upshift the heard speed glides down, meets the true one, and then shimmers', () => {
  sitIn('m3gtr', { gear: '2', rpm: 7000, speed: 1 });
  hold(0.1, { speed: 5000 / vdTeker('3') });
  hold(0.1, { gear: '3', clutch: 1 }, () => vdTick(1 / 60));
  // The glide concerns the heard speed alone; the car's own stays at 7000.
  expect([Math.round(vdR()), S.rpm]).toEqual([5864, 7000]);
  hold(1);
  expect([Math.round(vdR()), KTM.t0]).toEqual([5600, -1]);
  hold(0.25, { clutch: 0, rpm: 5000 });
  expect([VD.on, vdR()]).toEqual([false, 5000]);
  // 5000 rpm make 333.3 Hz here, so the peak has to pass 343.3, more than the half percent granted
  // to the jitter above.
  expect(span(graph.engOsc.frequency, 0.2)[1]).toBeGreaterThan((1.03 * 5000 * 4) / 60);
});

test('the equaliser takes over from the plain sound, and leaves no trace for a car without one', () => {
  const direct = () => fake(graph.engGain, FakeNode).outputs.has(fake(audio.MOTOR_BUS, FakeNode));
  sitIn('supra');
  hold(0.3);
  expect(direct()).toBe(false);
  sitIn('honda');
  hold(0.5);
  // A single output proves that no equaliser branch is left beside the direct way, and `fMul` 1
  // that the pitch is no longer bent.
  expect([direct(), fake(graph.engGain, FakeNode).outputs.size, KTM.fMul]).toEqual([true, 1, 1]);
});

test('a diesel changes its nature with speed', () => {
  const { lp, morph } = SND_PROF.fabiars;
  sitIn('fabiars');
  for (const [rpm, [base, perRpm]] of [
    [4000, morph!.B.lp!],
    [900, lp],
  ] as const) {
    hold(2, { rpm });
    expect(targetOf(graph.engFilt.frequency)).toBeCloseTo(base + perRpm * rpm, 0);
  }
});

test('the supercharged sound needs its skin owned and worn', () => {
  // Found by its picture, so the test does not depend on the skin's id.
  const skin = Object.keys(SKINS).find((id) => SKINS[id].img === SND_PROF.charger70_bl.bl)!;
  sitIn('charger70', { gas: 1, rpm: 5000 });
  SKIN.eq.charger70 = skin;
  // The skin is worn but not yet owned, which must not be enough.
  expect(carProfile()).toBe(SND_PROF.charger70);
  SKIN.own[skin] = 1;
  hold(0.1);
  // This is the whistle's ceiling in `steerTurbo`, reached by the blower alone.
  expect(targetOf(graph.whineGain.gain)).toBeCloseTo(0.022);
});

test.each([30, 60, 90, 120])('a pedal that springs back is a lift at %i frames a second', (hz) => {
  sitIn('supra', { rpm: 5000, gas: 1, boost: 1 });
  hold(0.3);
  shell.FDT = 1 / hz;
  while (S.gas > 0) {
    // The pedal takes the same real time at each rate, about 0.066 s: two frames at 30 a second,
    // eight at 120.
    S.gas = Math.max(0, S.gas - 15.15 / hz);
    ac.currentTime += 1 / hz;
    updateAudio();
  }
  shell.FDT = 1 / 60;
  expect(audio._state?.bov).toBeGreaterThan(0);
  expect(audio._state?.overrunUntil).toBeGreaterThan(ac.currentTime);
});

test('a steady engine leaves its levels alone, and has them back after a silence', () => {
  sitIn('honda', { gas: 1 });
  hold(0.5);
  const level = fake(graph.engGain.gain, FakeParam);
  const { writes, target } = level;
  hold(1);
  expect(level.writes).toBe(writes);
  silenceEngine();
  hold(0);
  // A value left alone while unchanged must still be written anew after a silence, or the engine
  // would stay mute.
  expect(level.target).toBe(target);
});

test('a trial profile is heard on its own car, without the fields that do not fit', () => {
  sitIn('honda');
  tryProfile({ ad: 'dull', lp: [500, 0, 0, 0], mix: [1], jitter: 'x' });
  hold(0.1);
  // With the other three entries at 0, neither speed nor throttle moves the cutoff.
  expect(targetOf(graph.engFilt.frequency)).toBe(500);
  // With `lp` put back nothing may differ, so the name, the short `mix` and the textual `jitter`
  // were all dropped.
  expect({ ...carProfile(), lp: SND_PROF.honda.lp }).toEqual(SND_PROF.honda);
  sitIn('sahin');
  expect(carProfile()).toBe(SND_PROF.sahin);
  sitIn('honda');
  tryProfile(undefined);
  expect(carProfile()).toBe(SND_PROF.honda);
});

test('where the parts of a sound take long to build, they come one after another, and in the end all are there', () => {
  /** How many nodes each of the first frames makes. */
  const nodesMade = (frames: number) => {
    silenceEngine();
    sitIn('fabiars');
    return Array.from({ length: frames }, () => {
      const before = ac.nodes.length;
      shell.last++;
      hold(0);
      return ac.nodes.length - before;
    });
  };
  // The echo's nodes outlast a silence.
  nodesMade(1);
  const [atOnce] = nodesMade(1);
  Object.assign(shell, { ctx: { canvas: shell.cv } });
  let ms = 0;
  // Each look at the clock finds 4 ms gone, which makes every part seem slow to build.
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => (ms += 4));
  const inTurn = nodesMade(5);
  clock.mockRestore();
  expect(inTurn.map((count) => count > 0)).toEqual([true, true, true, false, false]);
  // Equal sums mean that spreading the work neither loses a part nor builds one twice.
  expect(inTurn.reduce((sum, count) => sum + count)).toBe(atOnce);
});
