/*
 * Exercises the life of recorded engine loops, from bank file to playing sound. The first tests
 * check the shipped files and the pure steps on nodes: pairing, idle matching, levelling and seam
 * mending. The later ones load through `yukle` or a whole `race`, then read the shared state in
 * `ES` and `__ES_VERI`, while `line` sets how downloads behave and records which files were asked
 * for.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sesProfil } from '../engine/activeProfile';
import { SND_PROF } from '../profiles/table';
import { FakeNode, fake } from '../testing/fakeContext';
import { hold, sitIn } from '../testing/rig';
import { prepareEngineSound } from '.';
import { dikisOnar, dugumler, type Loop, normla, rolantiEsle } from './bank';
import { __ES_EK, readBankFile } from './bankFile';
import { __ES_DIS } from './cars.data';
import { engineOf } from './keys';
import { yukle } from './player';
import { __ES_VERI, ES, HB } from './state';
import { bankBytes, forgetBanks, line, loadsDone, race, runningLoops, startLayers } from './testKit';

const { ac, graph } = startLayers();
const context = graph.engGain.context;
// The audio graph is built once for all tests, but banks must not carry over, because tests
// compare whole download lists and bank counts.
beforeEach(forgetBanks);

/**
 * The empty `ogg` suits only tests that never decode; the failing loads below swap in real data.
 */
const loop = (ad: string, rpm: number, gaz: number, rms?: number): Loop => ({
  ad,
  rpm,
  gaz,
  rms,
  ls: 0,
  le: 1,
  ogg: [],
});
const node = (rpm: number, rms?: number) => [loop('a', rpm, 1, rms), loop('k', rpm, 0)];
const readyEngines = () => [...ES.tampon.keys()].map(engineOf).sort();

test('every listed file holds its bank: whole cycles, a lead-in, an idle loop, and a correction for each node of a car', () => {
  for (const path of new Set(__ES_DIS.values())) readBankFile(bankBytes(path.slice('es/'.length)));
  for (const [key] of __ES_DIS) {
    // Both cars share one file, whose bank is registered under camaro69 alone.
    const bank = __ES_VERI.get(key.replace('charger69', 'camaro69'))!;
    const nodes = dugumler(bank);
    // The idle node uses one loop for both throttle positions, so n nodes need 2n - 1 loops.
    expect([nodes[0].rol, nodes[0].r, nodes[1].r, 2 * nodes.length - 1], key).toEqual([
      true,
      850,
      1000,
      bank.dongu.length,
    ]);
    // A four-stroke cycle takes two turns, hence 120: at 1000 rpm, 1.2 s holds 10 cycles. A
    // fraction would make the loop jump at its seam.
    const cycles = bank.dongu.map(({ ls, le, rpm }) => ((le - ls) * rpm) / 120);
    expect(Math.max(...cycles.map((count) => Math.abs(count - Math.round(count)))), key).toBeLessThan(0.002);
    expect(
      bank.dongu.every(({ ls, rms = 0 }) => ls === 0.04 && rms < -6 && rms > -24),
      key,
    ).toBe(true);
    if (key.startsWith('a6')) expect(Object.keys(bank.kor ?? {}), key).toHaveLength(nodes.length);
  }
  expect(() => readBankFile(bankBytes('v5e__rs6').slice(0, 100_000))).toThrow();
});

test.each([
  ['replaces the nodes near it', 888, [850, 1000]],
  ['stays where it is above the lowest', 1010, [900, 1000, 1010]],
])('the idle loop %s, and half a node is none', (_, idle, speeds) => {
  // The 1500 loop has no closed partner, so it yields no node. An idle at 888 is moved to 850 and
  // displaces 900; one at 1010 keeps its speed and displaces nothing.
  const dongu = [...node(1000), loop('rolanti', idle, 0), loop('a', 1500, 1), ...node(900)];
  expect(rolantiEsle(dugumler({ dongu }), 850).map(({ r }) => r)).toEqual(speeds);
});

test('loops are brought to the upper median of the open ones', () => {
  const nodes = dugumler({ dongu: [-14, -12, -10, -8].flatMap((rms, i) => node(1000 + i, rms)) });
  normla(nodes);
  // Of the four levels the upper median is -10 dB, so -14 needs +4 dB and -8 needs -2 dB.
  expect(nodes.map(({ na }) => Math.round(20 * Math.log10(na)))).toEqual([4, 2, 0, -2]);
});

test.each([
  [0.1, 0.2, 480],
  [0.1, 0.105, 240],
  [0.1, 0.5, 0],
])('the seam of a loop from %f to %f s is mended over %i samples', (ls, le, fade) => {
  const buffer = ac.createBuffer(1, 24000, 48000);
  const signal = buffer.getChannelData();
  // On a ramp each sample holds its own index, so a value tells where it was copied from. The
  // start takes what follows the loop's end: 9600 for an end at 0.2 s. The fade is 240 when the
  // loop is only that long, and 0 when the buffer ends with the loop.
  signal.set(signal.map((_, i) => i));
  expect(dikisOnar(buffer, ls, le)).toBe(fade);
  expect([signal[4800], signal[4800 + fade]]).toEqual([fade ? le * 48000 : 4800, 4800 + fade]);
});

test('one file serves three versions and two cars, and is asked for once', async () => {
  const first = yukle('C_golf', context, 'a6a');
  expect(yukle('C_golf', context, 'a6a')).toBe(first);
  expect([await first, await yukle('C_golf', context, 'a6b')]).toEqual(['hazir', 'hazir']);
  await race('camaro69');
  await race('charger69');
  expect(line.asked).toEqual(['a6a__C_golf', 'v7t__C_camaro69']);
  expect(ES.tampon.get('v7t:C_charger69')?.nodes.every(({ kapali }) => kapali.sampleRate === 96000)).toBe(true);
});

test('only the last engines are kept, and never is the borrowed bank that plays dropped', async () => {
  for (const car of ['hatch', 'supra', 'golf', 'hatch']) await race(car);
  // Loading golf pushed hatch out together with its compressed data, so the second hatch race
  // downloads again.
  expect([readyEngines(), __ES_VERI.size]).toEqual([['C_golf', 'C_hatch'], 6]);
  expect(line.asked.filter((file) => file.endsWith('hatch'))).toHaveLength(2);

  // With no earlier engines kept, only those in use and the one just loaded survive. The i20n
  // plays golf8's bank, which must therefore outlast the supra load.
  ES.TUT = 0;
  await race('i20n');
  await yukle('C_supra', context, 'a6a');
  expect(readyEngines()).toEqual(['C_golf8', 'C_supra']);
});

test.each([
  ['veri yok a6a:C_nobody', undefined],
  ['dugum az', [...node(900), loop('rolanti', 850, 0)]],
  ['kisa a', [...node(1000), ...node(2000).map((one) => ({ ...one, le: 9 }))]],
])('a load fails with "%s"', async (text, loops) => {
  readBankFile(bankBytes('v5e__rs6'));
  // Real audio lets decoding succeed, so the last case fails on its 9 s loop end and not on bad
  // data.
  const [{ ogg }] = __ES_VERI.get('v5e:rs6')!.dongu;
  if (loops) __ES_EK('a6a', 'C_nobody', { dongu: loops.map((one) => ({ ...one, ogg })) });
  expect([await yukle('C_nobody', context, 'a6a'), ES.hata]).toEqual(['hata', text]);
});

test.each(['passat', 'civicr', 'scirocco', 'c8z06', 'demon170', 'camaro69'])(
  'without its file the %s is its own synthesiser alone, and asks once for each race',
  async (car) => {
    line.state = 'down';
    await race(car);
    await race(car);
    // One request per race: a key already tried is skipped until `forgetMissedFiles` clears it.
    expect(line.asked).toHaveLength(2);
    expect(ES.hata).toMatch(/^dis yuklenemedi es\//);
    expect({ ...sesProfil(), pv: SND_PROF[car].pv }).toEqual(SND_PROF[car]);
    expect(fake(graph.engRes2, FakeNode).outputs).toEqual(new Set([graph.engGain]));
    expect(runningLoops()).toEqual([]);

    line.state = 'up';
    await race(car);
    expect(runningLoops()).not.toEqual([]);
  },
);

test('a file that never comes is given up after 15 s', async () => {
  // The clock must be faked before the load starts, or its timeout would run in real time.
  vi.useFakeTimers();
  line.state = 'silent';
  sitIn('hatch');
  prepareEngineSound();
  await vi.advanceTimersByTimeAsync(14_900);
  hold(0);
  expect(HB.durum).toBe('yukleniyor');
  await vi.advanceTimersByTimeAsync(200);
  await loadsDone();
  hold(0);
  expect([HB.durum, ES.hata]).toEqual(['hata', 'dis zaman asimi']);
  vi.useRealTimers();
});
