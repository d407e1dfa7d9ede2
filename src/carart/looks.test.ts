/*
 * Pins what can be known of a car without composing it: the key, pictures and paint of a look, the
 * scale of lane sprites, the caliper choice and the chassis drawing. The cases expect strings,
 * numbers and part names, not pixels. They share one loaded game, and what a case writes to its
 * catalogues or state stays for those after it.
 */
import { describe, expect, it, vi } from 'vitest';
import { SKIN } from '../garage/state';
import { loadGame } from '../load';
import { shell } from '../shell/state';
import { CAR_ART } from '../vehicle/carArt';
import { KALIPER, kaliperAci, kaliperIdx, kaliperSec, kaliperTh, kaliperTip } from './calipers/choice';
import { sasiCarSpec } from './chassis/carChassis';
import { SASI } from './chassis/schematic';
import { compNeeds, lookKey, paintOfLook, parseLook } from './look';
import { peerLook } from './peers/composePeer';
import { laneSpriteScale, sprKq } from './peers/laneScale';
import { peerCarFix } from './peers/store';

// Vitest hoists this above the imports, so modules that load later see build 430; the rest of the
// module stays real.
vi.mock('../host/appBuild', async (original) => ({ ...(await original<object>()), zqKbuild: () => 430 }));

loadGame();

describe('looks', () => {
  // Fields 0 to 2 are paint, wing and exhaust, then come the slots, with wheels at 8 and kit at 9,
  // and the skin last. The last row shows the limits: "x" and -4 become 0, exhaust 9 becomes 3,
  // wheels 999 become 14, and another car's skin is dropped. A skin of the whole car shortens the
  // key to its name, as nothing else shows.
  it.each([
    ['supra', '3|0|2|0|0|0|0|0|5|4', 'supra|3|0|2|5|L|4|0|0|0|0|0|0|0|0', ['supra_base', 'supra_kit_4', 'wheel_5']],
    [
      'z350',
      '0|0|0|0|0|0|0|0|0|1|z350',
      'z350|0|0|0|0|Lz350_skin_p|1|0|0|0|0|0|0|0|0',
      ['350z_base', 'z350_skin_p', '350z_kit_1'],
    ],
    ['m2', '3|0|0|0|0|0|0|0|0|0|m2_proto', 'm2|skin:m2_proto', ['m2_base', 'm2_skin_1']],
    ['hatch', 'x|-4|9|0|0|0|0|0|999|../a|supra', 'hatch|0|0|3|14|L|0|0|0|0|0|0|0|0|0', ['hatch_base', 'wheel_14']],
  ])('%s with "%s" is %s', (car, text, key, pictures) => {
    const look = parseLook(car, text);
    expect([lookKey(look), compNeeds(look)]).toEqual([key, pictures]);
  });

  it('makes raised pop-up lamps a look of their own', () => {
    // The area is needed as well as the picture's name: a layer without one is filtered out.
    CAR_ART.rx7 = { prefix: 'rx7', popup: 'rx7_popup', rects: { popup: [0, 0, 9, 9] } };
    const [off, running] = [false, true].map((running) => ({ ...parseLook('rx7', ''), running }));
    expect([lookKey(off) === lookKey(running), compNeeds(running)]).toEqual([false, ['rx7_base', 'rx7_popup']]);
  });

  it('paints bots in factory colours, and leaves traffic and skins unpainted', () => {
    SKIN.eq.hatch = 'hatch';
    const colour = (uid: string, text: string) => paintOfLook(peerLook(uid, 'hatch', text))?.c[1];
    // A bot's own paint 5 is ignored for a colour derived from its uid; two of these four share
    // one.
    expect(new Set(['bot1', 'bot2', 'bot3', 'bot4'].map((uid) => colour(uid, '5'))).size).toBe(3);
    // The rival keeps paint 5, traffic has no factory colour to fall back on, and the preview
    // wears the skin set above, which rules out paint.
    expect([colour('rival', '5'), colour('trf:hatch:0', '0'), colour('_preview', '5')]).toEqual([
      '#c0392b',
      undefined,
      undefined,
    ]);
  });

  it('shows a car that the app is too old for as the stand-in', () => {
    expect(peerCarFix('f40', '3|1|x|1|1|1|1|1|7|4|f40_grigio')).toEqual(['golf8', '3|1|0|0|0|0|0|0|0|0|']);
  });

  it('bakes no sprites between two lanes', () => {
    shell.RSD = 2;
    const scales = [1, 1.2, 1.5, 1.9, 1.999].map((lane) =>
      sprKq(laneSpriteScale(lane, 1, true), lane, 1, true).toFixed(3),
    );
    // Comparing sets asks two things: each lane gives one of the two whole-lane sizes, and both
    // occur.
    expect(new Set(scales)).toEqual(new Set([1, 2].map((lane) => laneSpriteScale(lane, 1, true).toFixed(3))));
  });
});

describe('calipers', () => {
  it('reads a damaged colour as red, and stores a choice beside the others', () => {
    localStorage.setItem('zq_kaliper', '{"a":8,"b":2.5,"c":"3","d":4}');
    // Clearing this makes the next call read storage again; the second time it proves that the
    // choice for hatch was written there.
    KALIPER.m = null;
    expect([kaliperSec('hatch', 8), kaliperSec('hatch', 3)]).toEqual([false, true]);
    KALIPER.m = null;
    expect(['a', 'b', 'c', 'd', 'hatch', 'constructor'].map(kaliperIdx)).toEqual([0, 0, 0, 4, 3, 0]);
  });

  it('places and chooses them by car', () => {
    expect(['golf8', 'supra', 'hatch', 'r34'].map((car) => kaliperAci(car).on)).toEqual([205, 150, 145, 170]);
    // The two facings mirror each other about the vertical: -180 + 30 = -150 degrees.
    expect([-1, 1].map((facing) => Math.round((kaliperTh('fordgt05', 1, facing) * 180) / Math.PI))).toEqual([
      -30, -150,
    ]);
    expect(['hatch', 'huracan', 'cuda70', ''].map(kaliperTip)).toEqual([0, 1, 0, 0]);
  });
});

describe('chassis', () => {
  // Passes the game's own data for the car; testa86 can be drawn only with it.
  const chassisOf = (car: string) => SASI.geometry(car, { car: sasiCarSpec(car) });

  it('lines up engine, clutch and gearbox, and drives the driven axles', () => {
    const { parts, links } = SASI.geometry('supra');
    // Rounding removes floating-point noise before the exact comparison.
    const lefts = [parts.engine, parts.clutch, parts.gearbox, parts.turbo].map(({ shapes }) => +shapes[0].x.toFixed(3));
    expect([lefts, links[0].at(-1)]).toEqual([[0.23, 0.35, 0.372, 0.266], { x: 0.75, y: 0.5 }]);
    expect(['hatch', 'lfa', 'r34'].map((car) => SASI.geometry(car).links.length)).toEqual([2, 3, 4]);
  });

  it('has the turbo that can be heard', () => {
    const counts = (car: string) =>
      [chassisOf(car).parts.turbo, chassisOf(car).parts.intercooler].map(({ shapes }) => shapes.length);
    // Each pair counts turbo shapes, then intercooler shapes.
    expect(['golf', 'passat', 'p993'].map(counts)).toEqual([
      [0, 0],
      [1, 1],
      [1, 2],
    ]);
    expect(chassisOf('p993').parts.radiator.available).toBe(true);
  });

  it('refuses what it cannot draw', () => {
    expect(() => SASI.geometry('db5')).toThrow('Bilinmeyen araç: db5');
    expect(() => SASI.geometry('testa86')).toThrow('Geçersiz');
    expect(chassisOf('testa86').car.engineLayout).toBe('V12');
  });

  it('finds the part at a point', () => {
    const chassis = SASI.geometry('supra');
    expect(
      [
        [0.3, 0.9],
        [0.25, 0.29],
        [0.41, 0.5],
        [0.6, 0.1],
      ].map(([x, y]) => SASI.hitTest(chassis, x, y)),
    ).toEqual(['engine', 'tyres', 'gearbox', null]);
  });
});
