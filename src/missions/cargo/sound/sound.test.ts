import { beforeEach, expect, it, vi } from 'vitest';
import { audio } from '../../../audio/state';
import { targetOf } from '../../../audio/testing/fakeContext';
import { sitIn, startRig } from '../../../audio/testing/rig';
import { updateAudio } from '../../../audio/update';
import { setModes } from '../../../drive/mode';
import { placeTraffic } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { kuUcakYeni } from '../flight/plane';
import { cargoFlight } from '../mode';
import { kuCopMake } from '../police/make';
import { KU, kuYeni } from '../state';
import type { PoliceCar } from '../types';
import { silence } from '.';
import { kasTick } from './carFade';
import { KU_MOTOR_KAYIT, kuSesTick } from './engine/engine';
import { kuSesYukle } from './index';
import { kuSirenTick } from './sirens';
import { kuUyariTick } from './stallHorn';
import { kuKuyrukSurtTick } from './tailScrape';

vi.mock('../../../shell/assets', async (original) => ({
  ...(await original<object>()),
  loadAsset: (_: string, use: (bytes: ArrayBuffer) => void) => {
    use(new ArrayBuffer(1));
    return { failed: false };
  },
}));

const { ac } = startRig();
const FRAME = 0.05;

function pass(seconds: number, frame: (dt: number) => void): void {
  for (let i = 0; i < Math.round(seconds / FRAME); i++) {
    ac.currentTime += FRAME;
    S.time += FRAME;
    frame(FRAME);
  }
}

beforeEach(() => {
  silence();
  kuYeni();
  KU.on = true;
  S.dist = 5000;
  ac.currentTime += 10;
  ac.nodes.length = 0;
});

it('the engines spool up slowly, are fainter from afar and under the radio, and stop with the plane', async () => {
  kuSesYukle();
  const plane = kuUcakYeni(S.dist - 11, 20, 60);
  KU.P = plane;
  pass(1, kuSesTick);
  const engines = KU.ses;
  if (!engines) throw new Error('no engines');
  const idle = engines.thr;
  plane.thr = 1;
  pass(1.1, kuSesTick);
  expect((engines.thr - idle) / (1 - idle)).toBeCloseTo(0.63, 1);
  pass(20, kuSesTick);
  const level = () => targetOf(engines.m.gain);
  expect(level()).toBeCloseTo(0.351, 2);
  plane.x += 600;
  await expect.poll(() => KU_MOTOR_KAYIT.get('uzak')).toBeTruthy();
  pass(0.2, kuSesTick);
  expect(level()).toBeCloseTo(0.351 * 0.3625, 2);
  expect(ac.playing('player').map((source) => source.offset)).toEqual([0, 0.465, 1.155, 0, 0.37]);

  // The win is heard to its end, a wreck is not.
  Object.assign(KU, { res: {}, ph: 'zafer', zT: 4 });
  pass(0.2, kuSesTick);
  expect(KU.ses).toBe(engines);
  KU.ph = 'sonuc';
  pass(0.6, kuSesTick);
  expect([KU.ses, ac.playing()]).toEqual([null, []]);
});

it("a crashed police car's siren breaks down, and its voice then takes the next car", () => {
  KU.ph = 'kacis';
  const cars = [20, 60, 150].map((behind) => kuCopMake(1, S.dist - behind, 0)) as PoliceCar[];
  const tones = () => ac.playing('oscillator').filter((_, i) => i % 2 === 0);
  const pitches = () => tones().map((tone) => targetOf(Reflect.get(tone, 'detune')));
  pass(0.2, kuSirenTick);
  expect(pitches()).toEqual([0, 0]);
  cars[0].st = 'kaza';
  pass(0.3, kuSirenTick);
  expect([pitches(), KU.st.sirBoz]).toEqual([[-1200, 0], 1]);
  placeTraffic(cars[2].tr, S.dist - 130, 0);
  pass(0.4, kuSirenTick);
  placeTraffic(cars[2].tr, S.dist - 129, 0);
  pass(FRAME, kuSirenTick);
  expect(pitches()).toEqual([expect.closeTo(104, 0), 0]);

  for (const { tr } of cars) placeTraffic(tr, S.dist - 171, 0);
  pass(2.9, kuSirenTick);
  expect(tones()).toHaveLength(2);
  pass(1, kuSirenTick);
  expect(tones()).toEqual([]);
});

it('the stall horn beeps only in the air, and a tail that loses the road for a moment goes on scraping', async () => {
  const plane = Object.assign(kuUcakYeni(S.dist, 30, 40), { buf: 0.55 });
  KU.P = plane;
  pass(FRAME, kuUyariTick);
  expect(KU.horn).toBeNull();
  plane.buf = 0.56;
  S.time = 0.1 - FRAME;
  pass(FRAME, kuUyariTick);
  const level = KU.horn?.g.gain;
  if (!level) throw new Error('no horn');
  expect(targetOf(level)).toBe(0.075);
  pass(FRAME, kuUyariTick);
  expect(targetOf(level)).toBe(0);
  plane.gnd = true;
  pass(0.2, kuUyariTick);
  expect(ac.playing()).toEqual([]);

  Object.assign(plane, { tail: true, v: 35 });
  const loops = () => ac.playing('player');
  pass(FRAME, kuKuyrukSurtTick);
  const loopsLater = () => {
    pass(FRAME, kuKuyrukSurtTick);
    return loops();
  };
  await expect.poll(loopsLater).toHaveLength(1);
  const [loop] = loops();
  plane.tail = false;
  pass(0.2, kuKuyrukSurtTick);
  plane.tail = true;
  pass(0.2, kuKuyrukSurtTick);
  expect(loops()).toEqual([loop]);
  silence();
  expect(loops()).toEqual([]);
});

it("the car's own sound fades once the plane comes, and is back at once without it", () => {
  setModes([cargoFlight]);
  const bus = () => audio.MOTOR_BUS && targetOf(audio.MOTOR_BUS.gain);
  const drive = () => {
    kasTick();
    updateAudio();
  };
  sitIn('hatch');
  KU.P = kuUcakYeni(S.dist, 300, 80);
  KU.ph = 'kacis';
  pass(0.2, drive);
  expect([audio.MOTOR_BAGLI, bus()]).toEqual([true, 1]);
  KU.ph = 'yaklasma';
  pass(0.45, drive);
  expect(bus()).toBeCloseTo(0.5);
  pass(0.5, drive);
  expect(audio.MOTOR_BAGLI).toBe(false);
  KU.on = false;
  pass(FRAME, drive);
  expect([audio.MOTOR_BAGLI, bus()]).toEqual([true, 1]);
  setModes([]);
});
