/*
 * Checks the convoy's geometry, the trailer's sway and the choice of pictures for the turned
 * container against worked figures. The geometry tests measure the real pictures' data and pass
 * the result to `konvoyKontrol`, which returns an empty list when everything fits. The sway tests
 * step a state by hand, so they need no clock. The picture tests read the sheet's data only and
 * load no image. The container's picture is module state shared by the tests, so it is cleared
 * after each one.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { konvoyKontrol } from './check.fixture';
import { konvoyGeometri } from './geometry';
import { type ConvoyMeasures, MSN3_OLCUM } from './measures';
import { KONVOY } from './settings';
import { sallanmaDurum, sallanmaGuncelle } from './sway';
import { mafsalAcisi } from './vehicles';
import { msn3YawBlend, msn3YawPick } from './yaw';
import { MSN3_YAW } from './yawSheet';

const RADIANS = Math.PI / 180;

const measured = (measures: ConvoyMeasures = MSN3_OLCUM) =>
  konvoyGeometri(measures, MSN3_OLCUM.oyunOlcek, { tekerYuva: true });

afterEach(() => {
  // A picture left behind would change the container's mode and height in the tests that follow.
  KONVOY.sprite = null;
});

describe('the convoy', () => {
  it('has the lengths that the heist reckons with', () => {
    const { tir, dorse, konteyner, hiza } = measured();
    const wheels = [...tir.tekerler, ...dorse.tekerler].flatMap(({ x, r }) => [x, r]);
    // Lengths and places first, then x and radius of each wheel, tractor before trailer and rear
    // to front. The expected list has the same order.
    const figures = [konteyner.w, konteyner.h, konteyner.x, dorse.postUst, dorse.aksX, hiza.dy, ...wheels];
    const expected = [208.22, 64.55, -91.18, -44.86, -148.79, 0.57];
    expected.push(-30.82, 15.98, 20.73, 15.98, 137.36, 15.98, -173.27, 15.04, -124.31, 15.04);
    expect(figures.map((figure) => figure.toFixed(2))).toEqual(expected.map((figure) => figure.toFixed(2)));
  });

  it('fits together, with its container painted or as a picture', () => {
    expect(konvoyKontrol(measured())).toEqual([]);
    // The geometry reads nothing but these two sizes, so a plain object will do: 208.22 × 606 /
    // 1329 gives the height of 94.95.
    KONVOY.sprite = { naturalWidth: 1329, naturalHeight: 606 } as HTMLImageElement;
    const withPicture = measured();
    expect(withPicture.konteyner.h).toBeCloseTo(94.95, 2);
    expect(konvoyKontrol(withPicture)).toEqual([]);
  });

  it('says what does not fit', () => {
    const { tir, dorse } = MSN3_OLCUM;
    // Raising the pin from row 401 to 381 lifts it to -36.16, against -31.76 for the coupling: the
    // miss of -4.40. The lower edge of the beam at 440 comes down to -21.49, below the -29.76
    // allowed.
    const raised = { ...dorse, kingpin: { ...dorse.kingpin, y: 381 }, kirisAlt: 440 };
    const sunken = { ...tir, plaka: { ...tir.plaka, ust: 440 }, tekerler: [{ x: 280, y: 580, r: 76 }] };
    // Wheels keep their measured size here. If they filled their arches, they would be set on the
    // road and the wheel that floats by 1.53 would go unnoticed.
    const problems = konvoyKontrol(konvoyGeometri({ ...MSN3_OLCUM, tir: sunken, dorse: raised }, 0.1989));
    expect(problems).toEqual([
      'hiza dy -4.40 > 2',
      'teker tir#0 zemin sapması -1.53',
      'tır plakası dorse kirişinin üstüne taşıyor',
      'dorse kirişi tır şasisinin altına iniyor',
    ]);
  });

  it('bends no further than a right angle', () => {
    expect(mafsalAcisi(measured(), 10)).toBe(0);
    expect(mafsalAcisi(measured(), 500, 0)).toBe(Math.PI / 2);
  });
});

describe('the sway', () => {
  const settings = { aciMax: 8, kDeg: 10, kademe: 2, laneW: 40 };

  // Ten degrees a lane, in steps of two and capped at 8: a whole lane gives 8 instead of 10.
  // Halves go upwards, so 1 degree becomes 2 but -1 becomes 0, and -3 becomes -2.
  it.each([
    [1, 8],
    [0.1, 2],
    [-0.1, 0],
    [0.3, 4],
    [-0.3, -2],
  ])('aims at a step for %f lanes', (lanes, degrees) => {
    const state = sallanmaDurum(0, settings);
    Object.assign(state, { y: lanes * 40 });
    sallanmaGuncelle(state, 0, lanes * 40);
    expect(state.aciHedef).toBeCloseTo(degrees, 10);
  });

  it('follows the tractor half a second late, and settles', () => {
    const state = sallanmaDurum(40, settings);
    const drive = (seconds: number) => {
      // Steps of a sixtieth of a second, with the tractor sent one lane over, from 40 to 80.
      for (let i = 0; i < seconds * 60; i++) sallanmaGuncelle(state, 1 / 60, 80, 0);
    };
    drive(0.5);
    // The tractor is most of the way across while the trailer is still where it began.
    expect([state.y, state.dorseY]).toEqual([expect.closeTo(73.3, 1), expect.closeTo(40, 1)]);
    drive(0.3);
    expect(state.dorseY).toBeCloseTo(60, 0);
    expect(Math.abs(state.aci)).toBeLessThanOrEqual(8);
    drive(5);
    expect([state.dorseY, state.aciRad]).toEqual([80, expect.closeTo(0, 2)]);
    // After 348 steps the history must have been trimmed, or it would grow for as long as the
    // convoy drives.
    expect(state.gecmis.length).toBeLessThan(40);
  });
});

describe('the pictures of the turned container', () => {
  const frames = Object.values(MSN3_YAW.sets).flatMap(({ kareler }) => kareler);

  it('lie apart on their sheet', () => {
    expect([MSN3_YAW.W, MSN3_YAW.H, frames.length]).toEqual([2048, 1994, 85]);
    for (const a of frames) {
      expect(a.x + a.w).toBeLessThanOrEqual(2046);
      // Two frames count as touching unless at least two pixels separate them across or down.
      const touching = frames.filter(
        (b) => b !== a && a.x < b.x + b.w + 2 && b.x < a.x + a.w + 2 && a.y < b.y + b.h + 2 && b.y < a.y + a.h + 2,
      );
      expect(touching).toEqual([]);
    }
  });

  // The angle, the two frames on either side of it, and the weight of the second. -175 is the same
  // turn as 185, hence halfway from 180 to 190; an angle that has its own frame gives weight 0.
  it.each([
    [175, 170, 180, 0.5],
    [-175, 180, 190, 0.5],
    [180, 180, 190, 0],
    [-170, 190, 200, 0],
    [-60, -60, -55, 0],
    [1, 0, 2, 0.5],
    [65, 60, 70, 0.5],
  ])('are blended at %i degrees', (degrees, a, b, weight) => {
    const blend = msn3YawBlend(degrees * RADIANS);
    expect([blend.a.f.r, blend.b.f.r, blend.w]).toEqual([a, b, expect.closeTo(weight, 6)]);
  });

  it('stay as they are near the limit of the swing', () => {
    const swing = msn3YawPick(60 * RADIANS);
    const spin = msn3YawPick(70 * RADIANS);
    expect([swing.set, spin.set]).toEqual(['sw', 'sp']);
    // The set in use is kept for a while past the limit: 63 degrees stays with the swing and 64.5
    // with the spin, and only at 61 does the spin give way. `toBe` asks for the very same object
    // back.
    expect(msn3YawPick(63 * RADIANS, swing)).toBe(swing);
    expect(msn3YawPick(64.5 * RADIANS, spin)).toBe(spin);
    expect(msn3YawPick(61 * RADIANS, spin).set).toBe('sw');
    expect(msn3YawPick(-1.4 * RADIANS, msn3YawPick(0)).f.r).toBe(0);
  });
});
