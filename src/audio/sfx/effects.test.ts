/*
 * Plays the sound effects, tyre voices and vibrations against a fake audio context and judges them
 * by what they leave behind: which sources were created, where they lead, when they stop and what
 * their gains aim at. The rig supplies the context and the race frames; `hold` lets time pass with
 * given inputs, and `sitIn` seats a fresh car before each test. The node list is shared by the
 * whole file, so tests that count new nodes remember its length first and look at what came after.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MODES, setModes } from '../../drive/mode';
import { bridges } from '../../host/bridges';
import { S, UPG } from '../../vehicle/state';
import { sfxOut } from '../buses';
import { SND_PROF } from '../profiles/table';
import { audio } from '../state';
import { FakeNode, FakeParam, FakeSource, fake } from '../testing/fakeContext';
import { hold, sitIn, startRig } from '../testing/rig';
import { blowOff, bovKis } from './blowOff';
import { BLOW_OFF_VARIANTS } from './blowOffVariants';
import * as chimes from './chimes';
import { titres, titresNorm, titresSet } from './haptics';
import { laneSwish } from './laneSwish';
import { LIMITER_VOICES, limiterPop } from './limiter';
import { ignitionClick, playStarter } from './starter';
import { sfx, TITRES } from './state';
import { turboSesK, turboVarMu } from './turbo';
import { TYRE_LEVEL } from './tyreVoice';
import { bijonSes, fetchWrench } from './wrench';

// Downloads fail, while `loadAsset` hands over a one-byte buffer at once, within the call. The
// wrench test relies on both.
vi.mock('../../shell/assets', () => ({
  askAgain() {},
  downloadAsset: (file: string) => Promise.reject(new Error(file)),
  loadAsset: (_: string, arrived: (bytes: ArrayBuffer) => void) => arrived(new ArrayBuffer(1)),
}));

const { ac } = startRig();
beforeEach(() => sitIn('supra', { boost: 1 }));

/**
 * Creation order is what makes this work: whatever lies beyond the old length of `ac.nodes` was
 * built by `sound`.
 */
function sourcesOf(sound: () => void): FakeSource[] {
  const before = ac.nodes.length;
  sound();
  return ac.nodes.slice(before).filter((node) => node instanceof FakeSource);
}

function expectShortAndHeard(name: string, sound: () => void): void {
  const sources = sourcesOf(sound);
  expect(sources.length, name).toBeGreaterThan(0);
  for (const source of sources) {
    expect(source.reaches(audio.SFX_BUS!), name).toBe(true);
    expect(source.stopAt - ac.currentTime, name).toBeLessThan(1.5);
  }
}

test('every effect ends on the effects bus, stops by itself, and builds nothing while muted', () => {
  // Spreading the module takes in all exports of `chimes`, so a new chime is tested without being
  // listed here, provided it can be called without arguments.
  const effects = { ...chimes, ignitionClick, laneSwish, blowOff, limiterPop, starter: () => playStarter(3) };
  for (const [name, sound] of Object.entries(effects)) expectShortAndHeard(name, sound);
  S.muted = true;
  for (const sound of Object.values(effects)) expect(sourcesOf(sound)).toEqual([]);
});

test('so do the blow-off and limiter voices that no car has', () => {
  // The variants are called directly, past the choice that a car's profile would make.
  for (const [number, variant] of Object.entries(BLOW_OFF_VARIANTS)) {
    for (const shift of [false, true]) {
      expectShortAndHeard(`blow-off ${number}`, () =>
        variant(audio.AC!, ac.currentTime, { boost: 1.8, shift, speed: 1, size: 'buyuk', twin: true }),
      );
    }
  }
  // Without a turbo, `thump` takes its valve tick instead of the chatter, and 8 cylinders lower
  // its body band. A rate of 10 caps the shaped voices at 0.08 s.
  const hit = { cylinders: 8, turbo: false, rotary: false, firing: 400, near: 1, rate: 10, level: 0.8, color: 1 };
  // The first voice of each list is enough: the second one of character 6 is the `thump` that
  // character 5 already brings.
  for (const [voice] of Object.values(LIMITER_VOICES))
    expectShortAndHeard('limiter', () => voice(audio.AC!, ac.currentTime, hit, sfxOut()!));
});

test('a blow-off passes through its attenuation, which is withdrawn even when it fails', () => {
  // The attenuated output exists just while `bovKis` runs its callback, so it has to be caught
  // from inside.
  let during: GainNode | null = null;
  const sources = sourcesOf(() =>
    bovKis(true, () => {
      during = sfxOut();
      blowOff();
    }),
  );
  expect(during).toMatchObject({ gain: { value: 0.32 } });
  expect(sources.every((source) => source.reaches(during!))).toBe(true);
  // The callback throws on purpose; the line below then shows that the plain bus is back.
  expect(() => bovKis(false, () => JSON.parse(''))).toThrow();
  expect(sfxOut()).toBe(audio.SFX_BUS);
});

test.each([
  ['supra', 0, true, 0.42],
  ['rx7', 2, true, 0.855],
  ['golf', 0, false, 0],
  ['golf', 1, true, 1],
  ['passat', 0, false, 0],
  ['g70', 0, true, 0.42],
  ['sahin', 1, false, 1],
])('the %s with turbo upgrade %i', (car, level, has, factor) => {
  sitIn(car);
  UPG.turbo = level;
  expect(turboVarMu()).toBe(has);
  expect(turboSesK(car, level, SND_PROF[car])).toBeCloseTo(factor);
});

test('the tyres are heard while they slide, in every voice, and write nothing once they are steady', () => {
  // A tyre voice counts as heard when its gain aims at 0.34 and it still leads to the effects bus.
  // The target is compared, not the momentary value.
  const tyreLevels = () =>
    ac.nodes
      .filter((node) => node.outputs.size && node.reaches(audio.SFX_BUS!))
      .map((node) => Reflect.get(node, 'gain'))
      .filter((gain) => gain?.target === 0.34);
  sitIn('sahin', { speed: 20 });
  for (const variant of [1, 2, 4, 5, 6]) {
    sfx.spinOverride = variant;
    hold(0.3, { spinVis: 0.3 });
    expect(tyreLevels()).toHaveLength(1);
    hold(0.3, { spinVis: 0 });
    expect(tyreLevels()).toHaveLength(0);
  }
  hold(0.1, { brake: 0.55 });
  expect(tyreLevels()).toHaveLength(0);
  hold(0.1, { brake: 1 });
  const [level] = tyreLevels().filter((gain) => gain instanceof FakeParam);
  // This copies the count of writes as a number, so a further second of unchanged braking can be
  // compared with it.
  const { writes } = level;
  hold(1);
  expect(level.writes).toBe(writes);
});

test('the wrench plays as soon as a clip is there, and never the same one twice', async () => {
  const before = ac.nodes.length;
  const clips = () =>
    ac.nodes
      .slice(before)
      .filter((node) => node.kind === 'player')
      .map((node) => Reflect.get(node, 'buffer'));
  // Each decoding yields a new object, so clips can be told apart by identity.
  Object.assign(ac, { decodeAudioData: async () => ({}) });
  // Without its files it leaves the fitting to the synthesised sound.
  expect(bijonSes(0.16)).toBe(false);
  fetchWrench();
  expect(bijonSes(0.16)).toBe(true);
  // `bijonSes` has already answered true, but decoding is asynchronous and the player appears
  // later, hence the polling.
  await expect.poll(() => clips()).toHaveLength(1);
  for (let i = 0; i < 20; i++) bijonSes();
  // For the first clip `all[-1]` is undefined, which equals no clip.
  expect(clips().some((clip, i, all) => clip === all[i - 1])).toBe(false);
});

// Pulses are held to 5–200 ms and pauses to 500 ms, after rounding. Ten entries exceed the limit
// of nine, and 200 + 500 + 200 + 500 = 1400 ms exceeds the total of 1200, so both give null.
test.each([
  [250, 200],
  [2, 5],
  [Number.NaN, null],
  [[30], 30],
  [
    [40, 515, 40.4],
    [40, 500, 40],
  ],
  [Array(10).fill(10), null],
  [[200, 500, 200, 500], null],
])('a vibration of %j becomes %j', (request, result) => expect(titresNorm(request)).toEqual(result));

test('vibrations go to the native shell, twenty in a second at most, and not while switched off', () => {
  const shellSide = { vib: vi.fn(() => true), desen: vi.fn(() => true), dur: vi.fn() };
  bridges.ZQHAP = shellSide;
  // Pulses from the past second would count towards the limit, so the list starts empty.
  TITRES.son.length = 0;
  titresSet(false);
  expect([titres(20), shellSide.dur.mock.calls.length]).toEqual([false, 1]);
  titresSet(true);
  // Switching on has already spent one of the twenty on its 25 ms pulse, which leaves 19 of these
  // 25 requests.
  expect(Array.from({ length: 25 }, () => titres([45, 30, 75])).filter(Boolean)).toHaveLength(19);
  expect([shellSide.vib.mock.calls, shellSide.desen.mock.lastCall]).toEqual([[[25]], ['45,30,75']]);
});

test('sliding tyres fall silent while the tutorial holds time still', () => {
  const bus = fake(sfxOut(), FakeNode);
  const levelOf = (node: FakeNode) => fake(Reflect.get(node, 'gain'), FakeParam).target;
  const tyreVoices = () =>
    ac.nodes.filter((node) => node.outputs.has(bus) && 'gain' in node && levelOf(node) === TYRE_LEVEL);
  hold(0.2, { speed: 20, spinVis: 1, lockup: true });
  expect(tyreVoices()).toHaveLength(2);
  setModes([...MODES, { on: () => true, frozen: true }]);
  hold(0);
  // The frozen mode is removed before the assertion, so a failure cannot leave it behind for other
  // tests.
  setModes(MODES.slice(0, -1));
  expect(tyreVoices()).toEqual([]);
});
