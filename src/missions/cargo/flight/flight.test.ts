/*
 * Flies prepared planes through the physics frame by frame and checks when, how and in what state
 * each flight ends. Two builders set the start, in the air or on the runway, and a loop steps
 * `kuFizik` until an event, a condition or the time limit. The loop changes the plane it is given,
 * so tests read the outcome from that same object, and some fly it on in a second stage.
 */
import { describe, expect, it, test } from 'vitest';
import type { Plane } from '../types';
import { type FlightMode, kuTrimTh, kuVr } from './aero';
import { type FlightEvent, kuFizik, kuTemas } from './physics';
import { kuUcakYeni } from './plane';

/** As the player takes it over: level, clean, at 240 km/h. */
function handedOver(changes: Partial<Plane> = {}): Plane {
  const plane = Object.assign(kuUcakYeni(0, 120, 66.7), { gear: 0, gearPos: 0 });
  // The trim is reckoned before `changes` go in, so a plane given other flaps or another speed
  // keeps the pitch found for 66.7 m/s.
  plane.th = kuTrimTh(plane);
  return Object.assign(plane, changes);
}

const onRunway = (v: number, changes: Partial<Plane> = {}): Plane =>
  Object.assign(kuUcakYeni(0, 0, v), { flap: 1, thr: 1 }, changes);

interface Flight {
  fps?: number;
  thr?: number;
  joy?: number;
  mode?: FlightMode;
  seconds?: number;
  until?: (plane: Plane) => boolean;
}

/** Flies until something happens, and tells when and what. */
function fly(plane: Plane, { fps = 60, thr = 0, joy = 0, mode = 'inis', seconds = 60, until }: Flight = {}) {
  let event: FlightEvent | null = null;
  let frames = 0;
  // The condition is asked before each step, so a plane that meets it at once is not moved. The
  // defaults allow 60 × 60 = 3600 frames.
  while (frames < seconds * fps && !event && !until?.(plane)) {
    event = kuFizik(plane, { thr, joy }, 1 / fps, mode);
    frames++;
  }
  return { t: frames / fps, event };
}

describe.each([30, 60, 120])('at %i frames a second', (fps) => {
  it('climbs a little when nobody touches it', () => {
    const plane = handedOver();
    fly(plane, { fps, thr: 0.55, seconds: 10 });
    // With 0 digits the height may be off by less than 0.5 m, so all three frame rates must give
    // nearly the same flight.
    expect(plane.h).toBeCloseTo(129.2, 0);
    expect(plane.v).toBeCloseTo(73.16, 1);
  });

  it('glides down to a hard landing with gear and flaps out and the engines idle', () => {
    const { t, event } = fly(handedOver({ gear: 1, flap: 2 }), { fps });
    expect(t).toBeCloseTo(26.6, 0);
    expect(event).toMatchObject({ sonuc: 'sert', stall: false, vy: expect.closeTo(-8.76, 1) });
  });

  it('stalls when the stick is held back', () => {
    const plane = handedOver();
    const { t } = fly(plane, { fps, thr: 0.55, joy: 1, until: ({ stall }) => stall });
    expect(t).toBeCloseTo(1.5, 0);
    expect(plane.th).toBeCloseTo(10.4, 0);
  });
});

test.each([
  [7, 0, 60, true, 'yumusak'],
  [7.01, 0, 60, true, 'sert'],
  [10.01, 0, 60, true, 'cakilma'],
  [1, -6.1, 60, true, 'cakilma'],
  [1, 0, 90.1, true, 'cakilma'],
  [1, 0, 60, false, 'govde'],
])('a touchdown at %f m/s, %f° and %f m/s, gear down: %s, is "%s"', (sink, pitch, v, gear, outcome) => {
  expect(kuTemas(-sink, pitch, v, gear)).toBe(outcome);
});

it('lands on its belly while the gear still travels', () => {
  // The lever is already down, but the outcome hangs on the gear's travel, still at 0.8.
  const plane = handedOver({ h: 0.2, vy: -3, gear: 1, gearPos: 0.8 });
  expect(fly(plane).event).toMatchObject({ sonuc: 'govde' });
  expect(plane).toMatchObject({ kirik: true, gnd: true, h: 0 });
});

it('breaks when it sinks back with its gear half up, though it would bounce off again', () => {
  const plane = onRunway(68, { h: 0.004, gnd: false, vy: -0.6, th: 5, gear: 0, gearPos: 0.4 });
  expect(fly(plane, { fps: 30, thr: 1, mode: 'kalkis' }).event).toMatchObject({ sonuc: 'govde' });
});

describe('on the runway', () => {
  it('takes off only in the take-off, with the nose up and near the rotation speed', () => {
    const rotation = kuVr(1);
    expect(fly(onRunway(rotation), { thr: 1, joy: 1, mode: 'kalkis' }).event?.tip).toBe('kalkti');
    expect(fly(onRunway(rotation), { thr: 1, joy: 1, seconds: 10 }).event).toBeNull();
    expect(fly(onRunway(rotation), { thr: 1, mode: 'kalkis', seconds: 5 }).event).toBeNull();
    // Rotation speed is 1.1 times the stall speed, so this is 0.88 of the stall speed.
    const slow = onRunway(0.8 * rotation);
    fly(slow, { thr: 1, joy: 1, mode: 'kalkis', seconds: 0.1 });
    expect([slow.th, slow.uyari]).toEqual([0, 'hiz']);
  });

  it('scrapes its tail when the nose is pulled too high, and reports the strike once', () => {
    const plane = onRunway(52, { th: 12.4, flap: 0 });
    fly(plane, { thr: 1, joy: 1, until: ({ tail }) => tail });
    expect(plane).toMatchObject({ tailNew: true, uyari: 'kuyruk' });
    // Cleared by hand, so that a second report of the same lasting scrape would show; each report
    // costs the player points.
    plane.tailNew = false;
    fly(plane, { thr: 1, joy: 1, seconds: 0.1 });
    expect(plane).toMatchObject({ tail: true, tailNew: false });
  });
});

it('warns below 180 km/h in the air, and falls below 150', () => {
  // 49 m/s is 176 km/h, just under the warning speed; the 41 m/s set below is 148 km/h.
  const plane = handedOver({ v: 49, gear: 1, gearPos: 1, flap: 2 });
  fly(plane, { thr: 0.55, seconds: 0.05 });
  expect(plane.yavasUy).toBe(true);
  plane.v = 41;
  const { event } = fly(plane, { seconds: 1 });
  expect(event).toMatchObject({ sonuc: 'cakilma', stall: true, hava: true });
  expect(plane.h).toBeGreaterThan(100);
});

it.each([0, -1, Number.NaN])('stands still for a frame of %f seconds', (dt) => {
  const plane = handedOver();
  // A copy, because `kuFizik` writes into the plane itself.
  const before = { ...plane };
  kuFizik(plane, { thr: 1, joy: 1 }, dt, 'inis');
  expect(plane).toEqual(before);
});
