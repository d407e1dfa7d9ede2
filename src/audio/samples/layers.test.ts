/*
 * Drives the whole engine sound on a fake audio context and checks what the graph would let be
 * heard: which way each car sounds, the hybrid bands, lifts, the loop players, whines and pops.
 * The tests share one context and one synthesiser graph. A test typically races a car, holds a
 * state for some seconds of frames, and then reads gains, rates and links back from the fake
 * nodes. Banks are forgotten before each test and mocks are restored after it, but tables that a
 * test changes by hand it must put back itself.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { upgMax } from '../../garage/levels';
import { RTOP } from '../../vehicle/revs';
import { S, UPG } from '../../vehicle/state';
import { sesProfil } from '../engine/activeProfile';
import { egzPopFx } from '../hooks';
import { pvAt } from '../pops/voice';
import { SND_PROF } from '../profiles/table';
import { limiterPop } from '../sfx/limiter';
import { silenceEngine } from '../silence';
import { audio, KTM } from '../state';
import { FakeNode, FakeSource, fake, targetOf } from '../testing/fakeContext';
import { hold, sitIn } from '../testing/rig';
import { engineTick } from '.';
import { __ES_EK, readBankFile } from './bankFile';
import { par } from './hybrid/settings';
import { hybrid } from './hybrid/tick';
import { liste, modMu, sel } from './modes';
import { URETIM } from './modes.data';
import { G } from './output';
import { popSay } from './pops/gate';
import { popPlan } from './pops/planner';
import { sessizP, toneShare } from './quietProfile';
import { GK, V7D } from './single/state';
import { ust2 } from './single/upsample';
import { __ES_VERI, ES, heard } from './state';
import { aileAyarla } from './storedChoice';
import { bankBytes, forgetBanks, line, loadsDone, race, runningLoops, startLayers } from './testKit';
import { SURUM } from './versions.data';
import { KARAR } from './whine/tick';

const { ac, graph } = startLayers();
beforeEach(forgetBanks);
afterEach(() => void vi.restoreAllMocks());

/**
 * A missing value becomes NaN here instead of throwing, so it shows up in the compared list.
 */
const rounded = (values: readonly (number | undefined)[] = [], digits = 3) =>
  values.map((x) => Number(x?.toFixed(digits)));
const dB = (gain: number) => 20 * Math.log10(gain);
/**
 * The layers multiply every loop's rate by the engine's pitch factor. Dividing it out leaves the
 * plain ratio of engine speed to recorded speed.
 */
const rateOf = (source: FakeSource) => targetOf(Reflect.get(source, 'playbackRate')) / KTM.fMul;
/**
 * True while the synthesiser runs straight into its gain. Splicing in a hybrid graph breaks this
 * link, so the tests take its absence as the sign of the hybrid way.
 */
const plainChain = () => fake(graph.engRes2, FakeNode).outputs.has(fake(graph.engGain, FakeNode));

describe('ways', () => {
  test('every row of the production table is a mode that its car can have', () => {
    const cars = [...URETIM.keys()];
    const hybrids = cars.filter((car) => modMu(sel(car)));
    expect(cars.filter((car) => sel(car) !== URETIM.get(car))).toEqual([]);
    // These totals change whenever the production table gains or loses a car, or a car moves
    // between the speaker chain and the limiter.
    expect([cars.length, hybrids.length, hybrids.filter((car) => par(sel(car), car).spk).length]).toEqual([73, 67, 54]);
    expect(liste('passat').join(' ')).toBe('orj h1 h2 h3 h4 h5 h6 h8 h8a h8b h8c ege');
    expect(liste('demon170').slice(6).join(' ')).toBe('karar d1 d2 d3 d4 dk40 dh4k dh5k');
  });

  test.each([
    ['rx7', undefined, 'synthesiser'],
    ['civicr', 'a6a__C_honda', 'hybrid'],
    ['scirocco', 'a6a__C_golf8', 'hybrid'],
    ['c8z06', 'v5e__rs6', 'player'],
    ['rs6c8', 'v5e__rs6', 'player'],
    ['demon170', 'a6a__C_demon170', 'player'],
    ['charger69', 'v7t__C_camaro69', 'player'],
  ])('the %s loads %s and is heard through the %s', async (car, file, way) => {
    await race(car);
    expect(line.asked).toEqual(file ? [file] : []);
    // The two signs exclude each other: a hybrid breaks the plain chain and keeps the synthesiser
    // audible, while a player leaves the chain whole and turns the synthesiser's gain to 0. With
    // neither, the synthesiser sounds alone.
    expect([!plainChain(), targetOf(graph.engGain.gain) === 0]).toEqual([way === 'hybrid', way === 'player']);
    // `every` is true of an empty list, hence the test of the length as well. Without a file, no
    // loop may be running.
    expect(runningLoops().length > 0 && runningLoops().every((loop) => loop.reaches(audio.MOTOR_BUS!))).toBe(!!file);
  });

  test('profiles are patched on copies that keep their identity', async () => {
    const before = structuredClone(SND_PROF);
    await race('passat');
    const passat = sesProfil();
    expect([passat.red[0], ...passat.formants]).toEqual([6500, 260, 1.2961, 5.5, 900, 0.9, 3]);
    // The idle levels are both 9.5 dB below the -5 and -2 that the mode starts from, and the drive
    // is 6 instead of 1. The torque band and the lope still have the mode's starting values, 0 and
    // 0.
    expect(par('h8a', 'passat')).toMatchObject({ spk: true, spkG: 6, oRol: -14.5, rolL: -11.5, tork: 0, lope: 0 });
    await race('scirocco');
    expect(sesProfil()).toMatchObject({ mix: [SND_PROF.golf8.mix[0], 0.04, 0.26, 0.09], burn: SND_PROF.golf8.burn });
    await race('rs6c8');
    const quiet = audio._state!.profile;
    expect(quiet.volume).toEqual([0, 0, 0, 0]);
    expect(rounded(quiet.pv)).toEqual([240, 0.7, 520, 1, 120, 5.75, 0.12, 0.24, 9, 0, 0.06, 1.5, 0.012, 0.45, 0.05]);
    hold(0.1);
    // Compared by identity: frames at a steady speed must get the same quiet copy again, not an
    // equal new one.
    expect(audio._state!.profile).toBe(quiet);
    await race('passat');
    expect(sesProfil()).toBe(passat);
    expect(SND_PROF).toEqual(before);
  });

  test('another car, as in the film, is not heard through the loops', async () => {
    await race('evo8');
    silenceEngine();
    // The layers tell the player's car by identity, not by its values. So even an exact copy
    // counts as another car, and its frames must take the hybrid graph out and stop the loops.
    const filmed = { ...S };
    hold(0.3, {}, () => engineTick(SND_PROF.hatch, filmed, UPG, 0.4, 0, 1, 1));
    expect([plainChain(), runningLoops()]).toEqual([true, []]);
    hold(0.1);
    expect(plainChain()).toBe(false);
  });

  test.each(['demon170', 'camaro69'])('nothing of the %s is left for the next race', async (car) => {
    await race(car, { gas: 1 });
    const levels = () => [G.out, KARAR.komp?.out].map((out) => (out ? targetOf(out.gain) : 0));
    expect(levels()[0]).toBeGreaterThan(0.1);
    silenceEngine();
    // No frame runs between the silencing and this check, so the targets must be 0 at once. A
    // later frame would raise them again, as the next step shows.
    expect(levels()).toEqual([0, 0]);
    hold(0.1);
    expect(levels()[0]).toBeGreaterThan(0.1);
  });
});

test.each(['rs6c8', 'demon170', 'camaro69'])('the loops of the %s stutter on the limiter', async (car) => {
  // The car must be seated first, because `RTOP()` is evaluated as an argument, before `race`
  // itself starts.
  sitIn(car);
  await race(car, { gas: 1, rpm: RTOP() });
  const level = () => targetOf(G.out!.gain);
  const open = level();
  limiterPop();
  hold(0.03);
  expect(level() / open).toBeLessThan(0.08);
  hold(0.2);
  expect(level() / open).toBeGreaterThan(0.7);
});

describe('the hybrid sound', () => {
  // A compressor node delays its input by 6 ms, so 12 ms is what two in a row add. The gurgle
  // bypasses that chain and needs a delay of its own to stay in time with the engine.
  test.each([
    ['mclarenf1', 6],
    ['m3gtr', 12],
  ])('the gurgle of the %s is as late as its engine: %i ms', async (car, chainMs) => {
    await race(car);
    const late = [...fake(graph.engOsc, FakeNode).outputs].filter(
      (node) => node instanceof FakeNode && node.kind === 'delay',
    );
    // 128 samples at 48 kHz are 2.67 ms, so the longest delays expected are 8.67 and 14.67 ms.
    const shaperMs = (1000 * 128) / 48_000;
    const delays = late.map((node) => 1000 * targetOf(Reflect.get(node, 'delayTime')));
    expect(Math.max(...delays)).toBeCloseTo(chainMs + shaperMs);
  });

  const voices = () => hybrid.g!.ses.filter((voice) => !!voice);
  // An open loop's gain is weight × levelling gain × trim, so dividing by the last two leaves the
  // weight. This holds only with the throttle open, since a closed one sends the open loop to 0
  // whatever its weight.
  const weights = () => voices().map(({ node, la, kL }) => [node.r, ...rounded([targetOf(la.gain) / node.na / kL], 2)]);

  test('two nodes sound together only while one takes over, and the throttle switches loops', async () => {
    await race('hatch', { rpm: 3000, gas: 1 });
    // Open and closed loop of the one node both run, at 3000 / 2860 = 1.049, though only one of
    // them is audible.
    expect([weights(), rounded(runningLoops().map(rateOf))]).toEqual([[[2860, 1]], [1.049, 1.049]]);
    // 3090 lies 0.51 of the way in pitch from 2860 to 3330. With the default window from 0.35 to
    // 0.65 that becomes 0.53, short of the 0.6 that it takes to leave a node. The same speed is
    // therefore heard from 2860 here, and from 3330 below, when it is reached from above.
    hold(1, { rpm: 3090 });
    expect(weights()).toEqual([[2860, 1]]);
    // A takeover lasts 0.08 s, so after 0.05 s it is a little over halfway, and both weights are
    // well inside 0.2 to 0.8.
    hold(0.05, { rpm: 3200 });
    expect(weights().map(([rpm, weight]) => [rpm, weight > 0.2 && weight < 0.8])).toEqual([
      [2860, true],
      [3330, true],
    ]);
    // The old voice must be silent for longer than the 0.4 s of grace before it is removed. Until
    // then it would still be listed, with weight 0.
    hold(1);
    hold(1, { rpm: 3090 });
    expect(weights()).toEqual([[3330, 1]]);
    hold(1, { gas: 0 });
    const [{ la, lk, node, kL }] = voices();
    expect(rounded([targetOf(la.gain), dB(targetOf(lk!.gain) / node.nk / kL)], 1)).toEqual([0, -2]);
  });

  test('a loop joins in step with the one that it takes over from', async () => {
    await race('sahin', { rpm: 2900, gas: 1 });
    hold(0.1, { rpm: 3200 });
    const [first, second] = voices().map(({ node, sources }) => {
      // An offset less the loop's start, divided by the length of a cycle at the node's own speed
      // (120 / rpm seconds), gives the place in the cycle at which the loop was started.
      const { startAt, offset } = fake(sources[0], FakeSource);
      return { t: startAt!, place: (offset - node.a.ls - (node.a.bas ?? 0)) / (120 / node.r) };
    });
    // Engine cycles between the two starts: 2900 rpm is 24.2 cycles a second. The second loop
    // starts as soon as the speed jumps, so the time at 3200 does not count.
    const turns = ((second.t - first.t) * 2900) / 120;
    expect((first.place + turns) % 1).toBeCloseTo(second.place, 2);
  });

  test('each band is held against the synthesiser, and keeps its ratio through silence', async () => {
    await race('golf', { rpm: 850, gas: 1 });
    const { anO, anOL, bands } = hybrid.g!;
    const hears = (meter: AnalyserNode, level: number) => {
      // The RMS of a constant signal is that constant, so each meter can be set to an exact level.
      meter.getFloatTimeDomainData = (samples) => samples.fill(level);
    };
    const gains = () =>
      rounded(
        [bands.low, bands.torque!].map(({ level }) => dB(targetOf(level.gain))),
        1,
      );
    // The band has no ratio to the synthesiser yet, and a band without one is held at 0 rather
    // than at a guess.
    expect(targetOf(bands.low.level.gain)).toBe(0);
    for (const [meter, level] of [
      [anOL, 1],
      [bands.low.meter, 0.1],
      [anO, 0.1],
      [bands.torque!.meter, 1],
    ] as const)
      hears(meter, level);
    hold(1);
    // The low band is measured at a tenth of its reference, which asks for +20 dB, and the torque
    // band at ten times its own, which asks for -20. The rest is what the car's settings add at
    // this throttle, load and speed.
    expect(gains()).toEqual([20 + 3.5, -20 - 10.2]);
    // A silent reference would give a ratio of 0. It is ignored, and the last ratio stays.
    hears(anOL, 0);
    hold(1);
    expect(gains()[0]).toBe(23.5);
  });

  test.each(['golf', 'charger70', 'rs6c8', 'demon170'])(
    'the %s builds nothing while it swings across a node',
    async (car) => {
      await race(car, { gas: 1 });
      const swing = () => {
        // Each side lasts 0.3 s, less than the 0.4 s of grace, so a voice is needed again before
        // it would be stopped. The first swing may build nodes, and the later ones may not.
        for (const rpm of [2700, 3300]) hold(0.3, { rpm });
      };
      swing();
      const built = ac.nodes.length;
      for (let i = 0; i < 10; i++) swing();
      expect(ac.nodes).toHaveLength(built);
    },
  );

  test('a graph that cannot be built leaves the synthesiser alone, until it can', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    vi.spyOn(ac, 'createWaveShaper').mockImplementation(() => {
      throw new Error('no shaper');
    });
    await race('mustanggt');
    expect([plainChain(), sesProfil().mech]).toEqual([true, SND_PROF.mustanggt.mech]);
    vi.mocked(ac.createWaveShaper).mockRestore();
    hold(0.1);
    // Nothing is reset between failure and success: the next frames try again by themselves once
    // the shaper can be made.
    expect([plainChain(), sesProfil().mech[2]]).toEqual([false, 1300]);
  });
});

describe('a lift near the red line', () => {
  test.each(['enzo', 'rx7'])('the %s dies away for its bangs, and then growls again', async (car) => {
    await race(car, { rpm: 8000, gas: 1 });
    const level = () => dB(targetOf(graph.engGain.gain));
    // The hush sets in with a time constant of 0.02 s, so the level is still falling at 0.03 s.
    // Afterwards it relaxes towards half its depth with one of 1.2 s, which is why the engine is
    // louder again after 4 s.
    hold(0.03, { gas: 0 });
    const atOnce = level();
    hold(0.15);
    const soft = level();
    hold(4);
    expect([atOnce > soft + 1.5, level() > soft + 2]).toEqual([true, true]);
  });

  test('no clutch wakes a coasting engine, and a lift without bangs needs no hush', async () => {
    await race('enzo', { rpm: 8000, gas: 1 });
    hold(0.5, { gas: 0 });
    const coasting = dB(heard.left);
    // After 0.3 s off the throttle in gear the engine counts as coasting, and from then on the
    // clutch no longer lifts the hush. The comparison is loose because the hush goes on relaxing
    // meanwhile.
    hold(0.1, { clutch: 1 });
    expect(dB(heard.left)).toBeCloseTo(coasting, 0);
    // How strong a hush will be is settled while the throttle is open, so the low speed has to be
    // reached before the lift, not after it.
    hold(0.5, { gas: 1, clutch: 0, rpm: 3000 });
    hold(0.5, { gas: 0 });
    expect(heard.left).toBeCloseTo(1);
  });
});

describe('the players', () => {
  test.each([
    ['rs6c8', 6800, 1],
    ['rs6c8', 7500, 1.03],
    ['c8z06', 8600, 1],
    ['demon170', 6500, 1],
    ['c8z06', 850, 1],
  ])('the %s at %i rpm plays one node at the rate %f', async (car, rpm, rate) => {
    await race(car, { rpm });
    expect(rounded(runningLoops().map(rateOf))).toEqual([rate, rate]);
  });

  test('the clean player takes up each loop where the cycle stands, and does not flutter between two', async () => {
    await race('camaro69', { rpm: 2000, gas: 1 });
    const steadily = () => engineTick({ ...SND_PROF.camaro69, ktm: undefined }, S, UPG, 0, 0, 1, 1);
    hold(0.5, { gas: 0 }, steadily);
    hold(0.5, { gas: 1 }, steadily);
    const first = V7D.cur!;
    const changes = V7D.gecis;
    hold(0.5, { gas: 0 }, steadily);
    const closed = V7D.cur!;
    // At 2000 rpm a cycle lasts 0.06 s. The cycles between the two starts, added to the place
    // where the first loop began, give the place at which the second must begin.
    const turns = ((closed.t0 - first.t0) * 2000) / 120 + (fake(first.s, FakeSource).offset - 0.04) / first.cycle;
    expect([closed.node === first.node, closed.open]).toEqual([true, false]);
    expect((fake(closed.s, FakeSource).offset - 0.04) / closed.cycle).toBeCloseTo(turns % 1, 2);

    const { rs } = ES.tampon.get('v7t:C_camaro69')!;
    // The geometric mean is the middle in pitch: both nodes are equally far from it as a ratio of
    // rates.
    const middle = Math.sqrt(rs[V7D.ni] * rs[V7D.ni + 1]);
    // Each step crosses the middle, so a player that switched exactly there would change five
    // times. The count below runs from before the throttle closed and still allows only two
    // changes.
    for (const share of [1.005, 0.995, 1.015, 0.995, 1.005]) hold(0.2, { rpm: share * middle });
    expect([V7D.gecis - changes, runningLoops().length]).toEqual([2, 1]);
  });

  test('doubling the rate keeps a tone', () => {
    const tone = (length: number, step: number) => Float32Array.from({ length }, (_, i) => Math.sin(step * i));
    const doubled = new Float32Array(400);
    ust2(tone(200, 2), doubled);
    // The first and last 30 samples are left out, because the interpolation lacks neighbours at
    // the ends.
    const errors = tone(400, 1).map((x, i) => Math.abs(x - doubled[i]));
    expect(Math.max(...errors.subarray(30, -30))).toBeLessThan(0.002);
  });

  test('a whine follows its curve and the throttle, and is built anew for another car', async () => {
    await race('demon170', { rpm: 3500, gear: 'N' });
    const demon = KARAR.komp!;
    expect(dB(targetOf(demon.out.gain))).toBeCloseTo(-47, 1);
    // The second harmonic: 3500 rpm is 58.3 turns a second, times 12.93 and 2 gives about 1508 Hz.
    expect(targetOf(demon.harmonics[1].tone.frequency) / KTM.fMul).toBeCloseTo((2 * 12.93 * 3500) / 60);
    expect(G.eq.map(({ type }) => type)).toEqual(['lowshelf', 'peaking', 'highshelf']);
    await race('camarozl1', { rpm: 6500, gas: 1, gear: 'N' });
    // `demon` still refers to the first car's whine, so this shows both that the old one is
    // silenced and that the new one has its own output.
    expect([targetOf(demon.out.gain), dB(targetOf(KARAR.komp!.out.gain))].map(Math.round)).toEqual([0, -38]);
    await race('hatch');
    expect(KARAR.komp).toBeNull();
  });
});

describe('pops', () => {
  const flames: string[] = [];
  egzPopFx.define((_, kind) => flames.push(kind));
  // Closes the throttle in equal parts over so many frames, so 1 is a sharp lift and 45 a slow
  // one. The function returned tells how many pops have fired since just before the lift, whenever
  // it is called.
  const lift = (frames: number) => {
    const before = popSay.v3;
    for (let i = 1; i <= frames; i++) hold(0, { gas: 1 - i / frames });
    return () => popSay.v3 - before;
  };

  test('a salvo thins out and fades', () => {
    const plan = popPlan(0.8, () => 0.5);
    expect(
      rounded(
        plan.map(([time]) => time),
        4,
      ),
    ).toEqual([0.04, 0.1195, 0.2067, 0.3015, 0.404, 0.5142]);
    expect(
      rounded(
        plan.map(([, level]) => level),
        2,
      ),
    ).toEqual([1, 0.31, 0.26, 0.21, 0.17, 0.14]);
    expect([0.41, 0.5].map((rn) => popPlan(rn, () => 0.9).length)).toEqual([0, 2]);
  });

  test('only a sharp lift plans one, the throttle ends it, and the synthesiser’s own is refused', async () => {
    vi.spyOn(Math, 'random').mockReturnValue(0.5);
    await race('supra', { rpm: 0.8 * SND_PROF.supra.red[0], gas: 1 });
    const refused = popSay.ret;
    flames.length = 0;
    let fired = lift(1);
    hold(1);
    expect([fired(), flames, popSay.ret > refused]).toEqual([6, ['salvo'], true]);
    hold(0.3, { gas: 1 });
    fired = lift(1);
    // By the plan above, pops are due at 0.04 and 0.12 s and the third only at 0.21 s. Opening the
    // throttle after 0.15 s therefore leaves two.
    hold(0.15);
    hold(1, { gas: 0.35 });
    expect(fired()).toBe(2);
    hold(0.3, { gas: 1 });
    fired = lift(45);
    hold(1);
    expect(fired()).toBe(0);
  });

  test('a faint chance pop does not cut the bang short', async () => {
    vi.spyOn(Math, 'random').mockReturnValue(0);
    await race('hatch', { rpm: 6500, gas: 1, gear: '3', speed: 30 });
    hold(0.05, { gas: 0 });
    audio._state!.popReady = 0;
    // One more frame with the wait for a pop removed. A faint one that overwrote the bang's level
    // would bring it below 0.5.
    hold(0);
    expect(audio._state!.pop).toBeGreaterThan(0.5);
  });

  test('a downshift still pops, and nobody else may', async () => {
    await race('m3gtr', { gear: '4', rpm: 4500, speed: 30, clutch: 1 });
    // A direct call, outside the gate, must not even build the pop chain.
    pvAt(SND_PROF.m3gtr, ac.currentTime, 1, false);
    expect(audio.PV).toBeNull();
    hold(0.1, { gear: '3' });
    hold(1, { clutch: 0, rpm: 6500 });
    expect(audio.PV).not.toBeNull();
  });

  test('the pop chain feeds one bus, whichever cars were driven', async () => {
    for (const [car, motor, bus] of [
      ['supra', 0, 'SFX_BUS'],
      ['golf', upgMax('motor'), 'MOTOR_BUS'],
    ] as const) {
      await race(car, { rpm: 6500, gas: 1 });
      Object.assign(UPG, { motor, exhaust: 3 });
      hold(0.2, { gas: 0 });
      let end = fake(audio.PV?.out, FakeNode);
      for (let step = 0; step < 6; step++) end = fake([...end.outputs][0], FakeNode);
      // The whole set of links is compared, so a link left over from the car before would show as
      // a second bus.
      expect([...end.outputs]).toEqual([audio[bus]]);
    }
  });
});

describe('what the production table never chooses', () => {
  async function raceWith(car: string, choice: string, state: Partial<typeof S> = {}): Promise<void> {
    ES.fixed = false;
    aileAyarla(car, choice);
    await race(car, state);
    await loadsDone();
    hold(1);
  }

  test('every mode of every kind sounds', async () => {
    for (const car of ['passat', 'demon170', 'impreza']) {
      const production = URETIM.get(car)!;
      for (const mode of liste(car).slice(1)) {
        URETIM.set(car, mode);
        await race(car, { gas: 1 });
        // The mode is passed as the message, since a failure in this loop would not otherwise tell
        // which one was at fault.
        expect([runningLoops().length > 0, !plainChain(), !!KARAR.komp], mode).toEqual([
          true,
          modMu(mode),
          car === 'demon170',
        ]);
      }
      URETIM.set(car, production);
    }
  });

  test('a stored version counts only where choices are free', async () => {
    await raceWith('supra', 'a6c');
    expect([G.m, G.eq.length, audio._state!.profile.volume[0]]).toEqual([
      'a6c:C_supra:supra',
      1,
      0.5 * SND_PROF.supra.volume[0],
    ]);
    // The share rises from 0 to 0.5 and falls back towards the red line. Its middle value is the
    // 0.5 by which the volume above is scaled.
    expect([1470, 1480, 1830, 5320, 5860].map((rpm) => toneShare(SURUM.a6c, rpm, 7200))).toEqual([
      0, 0.25, 0.5, 0.25, 0,
    ]);
    expect(sessizP(SND_PROF.supra, 'a6b').intake[0]).toBeCloseTo(0.7 * SND_PROF.supra.intake[0]);
    ES.fixed = true;
    hold(0.5);
    expect([G.m, hybrid.g]).toEqual(['', null]);
  });

  test('a family bank is shared, hands over above its range, and gives way where it is missing', async () => {
    await raceWith('sahin', 'gk');
    expect(ES.durum.get('gk:C_sahin')).toBe('hata');

    await raceWith('camaro69', 'oto');
    readBankFile(bankBytes('v7t__C_camaro69'));
    const record = __ES_VERI.get('v7t:C_camaro69')!;
    // The car's own loops are registered again as a family's bank with a range of 1000 to 4000
    // rpm. Both banks then hold the same sound, and only the key tells which one plays.
    __ES_EK('gk', 'G_V8C', { dongu: structuredClone(record.dongu), kapsam: [1000, 4000] });
    await raceWith('camaro69', 'gk');
    const heardAt = (rpm: number) => {
      hold(0.3, { rpm });
      return G.m.split(':')[0];
    };
    // The order matters: 4500 lies between the two thresholds and keeps the bank that is playing.
    // The family's bank still plays at 4700, gives way by 4750, and returns only by 4400.
    expect([4700, 4750, 4500, 4400].map(heardAt)).toEqual(['gk', 'v7t', 'v7t', 'gk']);
    await raceWith('golf', 'a6a');
    expect([GK.aktifAile, ES.tampon.has('gk:C_camaro69')]).toEqual(['', false]);
  });
});
