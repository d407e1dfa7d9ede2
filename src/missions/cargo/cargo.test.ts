import { afterEach, describe, expect, it, test } from 'vitest';
import { FRAME } from '../../career/testKit';
import { kuHy } from '../../crash3d/view';
import { LNS, newTraffic } from '../../drive/lanes';
import { curMap } from '../../drive/maps/current';
import { leaveModes } from '../../drive/mode';
import { trfPos } from '../../drive/traffic';
import { weather } from '../../drive/weather/state';
import { EU_COURSE, EU_ROTA } from '../../maps/europe/route';
import { keyboardPedals } from '../../physics/controls/pedals';
import { physics } from '../../physics/physics';
import { fovX, fovY } from '../../render/camera';
import { laneGroundY } from '../../render/lanes';
import { OWN_X, PXM } from '../../shell/raceLayout';
import { keys, shell } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { GOREV } from '../state';
import { kuCamDY, kuCamZ } from './camera';
import { withCargoMissions } from './cargo.fixture';
import { kuStart } from './dailyFlight/start';
import { touchedDown } from './flight/landing';
import { kuSwAyar } from './flight/levers';
import { kuBurun } from './flight/obstacleCheck';
import { kuTemas } from './flight/physics';
import { kuRampaGeo } from './flight/rampGeometry';
import { wreckMiddle } from './flight/wreck';
import { kuBtn, kuGazY, kuSwIdx } from './hud/cockpit/layout';
import { kuRelease } from './hud/touches';
import { kuLeave } from './leave';
import { kuHit } from './outcome';
import { kuCopMake } from './police/make';
import { kuKonus } from './radio/dialogue';
import { KU } from './state';
import { flyPlane, startDailyCargo } from './testKit';
import { KU_CFG } from './tuning.data';
import type { Failure, Phase, Plane } from './types';

const [EASY, HARD] = [0, 2];

withCargoMissions(7);

afterEach(() => {
  GOREV.oturum = GOREV.sonuc = null;
});

interface Drive {
  kmh?: number;
  each?: () => void;
}

/** Drives at a steady speed, and then flies, until something is so. */
function play(done: () => boolean, { kmh = 90, each }: Drive = {}): void {
  for (let frame = 0; frame < 200 / FRAME && !done(); frame++) {
    S.time += FRAME;
    if (!KU.oto) S.speed = kmh / KMH_PER_MS;
    flyPlane();
    each?.();
    physics(FRAME);
  }
}

/** Keeps the ramp shut until the plane has become slow. */
function rollOut(): void {
  if (KU.P && KU.ph === 'inis') KU.P.rampCmd = 0;
}

const until = (phase: Phase, drive?: Drive) => play(() => KU.ph === phase, drive);
const events = () => KU.log.ev.map(([name]) => name);

/** How far from the corridor's start the nose was when these events came. */
function whereabouts(names: readonly string[], drive?: Drive): number[] {
  const places = new Map<string, number>();
  play(() => KU.ph === 'zafer' || KU.ph === 'cakilma', {
    ...drive,
    each: () => {
      for (const name of events()) if (!places.has(name)) places.set(name, kuBurun() - (KU.kor?.bas ?? 0));
    },
  });
  return names.map((name) => places.get(name) ?? Number.NaN);
}

/** Within 3 per cent. */
const nearly = (figure: number) => expect.closeTo(figure, -Math.log10(0.06 * figure));

it('starts in fourth gear at 90 km/h on a flat road by day, once it is permitted', () => {
  weather.NIGHT = true;
  expect(startDailyCargo(EASY)).toBe(true);
  expect([S.gear, Math.round(S.rpm), S.speed, S.lane, KU.ph]).toEqual(['4', 3279, 25, 1, 'radio']);
  expect([curMap().eu3d, KU.duzluk, weather.NIGHT]).toEqual([true, true, false]);
  kuLeave();
  expect([kuStart(), KU.on]).toEqual([false, false]);
});

describe('the escape', () => {
  it('begins with three police cars behind, and there are never more', () => {
    startDailyCargo(EASY);
    physics(FRAME);
    expect(KU.cops.map(({ tr }) => [Math.round(trfPos(tr) - S.dist), Math.round(tr.lane)])).toEqual([
      [-70, 2],
      [-84, 3],
      [-98, 0],
    ]);
    let most = 0;
    until('yaklasma', {
      each: () => {
        most = Math.max(most, KU.cops.filter(({ st }) => st === 'kov').length);
      },
    });
    expect(most).toBe(3);
  });

  it.each([0, 3])('at a steady 108 km/h goes by the timetable, sooner by %i near misses', (misses) => {
    startDailyCargo(EASY);
    const drive: Drive = { kmh: 108, each: () => Object.assign(KU, { hp: 100 }) };
    until('kacis', drive);
    for (let i = 0; i < misses; i++) LNS.trf.push(newTraffic(S.dist, 1.8, 0, 'devriye', 0));
    const at: number[] = [];
    for (const done of [() => events().includes('final:ok'), () => KU.oto, () => KU.ph === 'inis']) {
      play(done, drive);
      at.push(KU.t + misses);
    }
    for (const [i, t] of [67, 69.5, 74].entries()) expect(Math.abs(at[i] - t)).toBeLessThan(0.3);
  });

  it('the police stay apart from the passing of the plane to its take-off', () => {
    startDailyCargo(EASY);
    play(() => KU.oto);
    let nearest = Number.POSITIVE_INFINITY;
    until('kalkis', {
      each: () => {
        const cars = KU.cops.filter(({ st }) => st === 'kov').map(({ tr }) => ({ x: trfPos(tr), lane: tr.lane }));
        for (const a of cars)
          for (const b of cars)
            if (a !== b && Math.abs(a.lane - b.lane) < 0.5) nearest = Math.min(nearest, Math.abs(a.x - b.x));
      },
    });
    expect(nearest).toBeGreaterThan(5.9);
  });
});

describe('the whole flight', () => {
  it('lands, takes the car aboard and is over the mountain in time', () => {
    startDailyCargo(EASY);
    until('yaklasma');
    const began = KU.t;
    const [down, up] = whereabouts(['temas:yumusak', 'kalkti']);
    expect([down, up]).toEqual([nearly(1681), nearly(2603)]);
    expect(KU_CFG.korSanal - (KU.st.kalkisPay ?? 0)).toEqual(nearly(3169));
    expect(KU.t - began).toEqual(nearly(71));
    until('sonuc');
    expect(KU.res).toMatchObject({ ok: true, why: null, engel: 'tepe', kor: 5800 });
  });

  it.each([
    [EASY, true, null],
    [HARD, false, 'engel'],
  ])('after an escape at 300 km/h, difficulty %i: won %s', (sev, ok, why) => {
    startDailyCargo(sev);
    until('zafer', { kmh: 300 });
    if (ok) expect(KU_CFG.korSanal - (KU.st.kalkisPay ?? 0)).toEqual(nearly(4187));
    expect(KU.res).toMatchObject({ ok, why });
  });

  it('takes a star for a scraped tail', () => {
    startDailyCargo(EASY);
    until('kalkis');
    if (KU.P) KU.P.tailNew = true;
    until('zafer');
    expect(KU.res).toMatchObject({ ok: true, puan: 2, yildiz: 2 });
  });
});

describe('a lost escape', () => {
  it.each([
    ['hasar', () => kuHit('cop', 100)],
    ['kistirildi', () => Object.assign(KU, { pinT: 5 })],
    ['sure', () => Object.assign(KU, { t: KU_CFG.maxT })],
  ])('ends as "%s", and everybody comes to a stop without touching', (why, lose) => {
    startDailyCargo(EASY);
    until('kacis');
    const police = [8, 14].map((behind) => kuCopMake(1, S.dist - behind, S.speed + 5).tr);
    lose();
    let nearest = Number.POSITIVE_INFINITY;
    for (let frame = 0; frame < 8 / FRAME; frame++) {
      S.time += FRAME;
      physics(FRAME);
      const [first, second] = police.map(trfPos);
      nearest = Math.min(nearest, S.dist - first, first - second);
    }
    expect(KU.res).toMatchObject({ ok: false, why });
    expect([nearest >= KU_CFG.carLen, ...police.map(({ v }) => v)]).toEqual([true, 0, 0]);
  });
});

test.each<Phase>(['inis', 'sonuc'])('in "%s" no key works the car\'s pedals', (phase) => {
  startDailyCargo(EASY);
  until('kacis');
  if (phase === 'sonuc') kuHit('cop', 100);
  until(phase);
  keys.d = true;
  keyboardPedals(FRAME);
  keys.d = false;
  expect(S.gas).toBe(0);
});

test.each<[Failure, (plane: Plane) => void]>([
  ['govde', (plane) => Object.assign(plane, { gear: 0 })],
  ['sert', ({ h }) => h < 60 && Object.assign(KU, { joy: -1 })],
  ['stall', () => Object.assign(KU, { thrCmd: 0, joy: 1 })],
  // It has rolled on, and left the car far behind.
  ['engel', ({ gnd }) => gnd && Object.assign(KU, { thrCmd: 0.55, joy: 0 })],
])('a landing lost by "%s" ends in a wreck, which the next run does not find', (why, spoil) => {
  startDailyCargo(EASY);
  until('cakilma', {
    each: () => {
      if (KU.P) spoil(KU.P);
      kuKonus('inis');
    },
  });
  expect(KU.res).toMatchObject({ ok: false, why, yildiz: 0 });
  expect([KU.dlg, KU.dlgQ]).toEqual([null, []]);
  const onScreen: number[] = [];
  const look = () => onScreen.push(fovX(OWN_X + ((wreckMiddle() ?? 0) - S.dist) * PXM + S.wOff) / shell.DW);
  play(() => KU.ph === 'sonuc' && KU.tPh > 4, { each: look });
  expect([Math.min(...onScreen) > 0.1, Math.max(...onScreen) < 0.9, kuCamDY()]).toEqual([true, true, 0]);
  expect(onScreen.at(-1)).toBeCloseTo(0.5, 1);
  expect([KU.wr === null, kuLeave()]).toEqual([false, true]);
  expect([KU.P, KU.wr, KU.fx.length, EU_COURSE.ROTA]).toEqual([null, null, 0, EU_ROTA]);
});

test('of a plane that never came down, the view follows the pieces', () => {
  startDailyCargo(EASY);
  until('cakilma', { each: () => Object.assign(KU, { thrCmd: 0.7, joy: -0.15 * (KU.P?.vy ?? 0) }) });
  expect(KU.P?.h).toBeGreaterThan(60);
  let highest = shell.DH;
  const look = () => {
    const parts = KU.wr?.parts ?? [];
    const height = parts.reduce((sum, { y }) => sum + y, 0) / parts.length;
    highest = Math.min(highest, fovY(laneGroundY(KU_CFG.lnPl) - kuHy(height)) + kuCamDY());
  };
  play(() => KU.ph === 'sonuc' && KU.tPh > 4, { each: look });
  // The status box ends above that.
  expect(highest).toBeGreaterThan(100);
});

test.each<Phase>(['radio', 'kacis', 'yaklasma', 'inis', 'yukleme', 'kalkis', 'zafer'])(
  'leaving in "%s" gives everything back, and reports a run without a result as given up',
  (phase) => {
    weather.NIGHT = true;
    S.dmg = 0.2;
    startDailyCargo(EASY);
    KU.gorev = 1;
    GOREV.oturum = { sid: 'run', gun: '', gorev: 'kargo', tip: 'tam', sev: EASY, son: 0, sk: 0, uid: '' };
    until(phase, { each: rollOut });
    expect(kuLeave()).toBe(true);
    leaveModes();
    expect([EU_COURSE.ROTA, LNS.trf.some(({ ku }) => ku)]).toEqual([EU_ROTA, false]);
    expect([weather.NIGHT, S.dmg]).toEqual([true, 0.2]);
    expect(GOREV.sonuc?.res.why).toBe(phase === 'zafer' ? undefined : 'vazgec');
    expect(kuLeave()).toBe(false);
  },
);

test.each([
  [3.5, 0],
  [3.6, 1],
  [7.1, 4],
])('a touchdown at %f m/s costs %i points', (sink, points) => {
  startDailyCargo(EASY);
  const landing = { th: 0, v: 50, stall: false, hava: false };
  const sonuc = kuTemas(-sink, 0, 50, true);
  expect(touchedDown({ tip: 'temas', vy: -sink, sonuc, ...landing })).toBe(false);
  expect([KU.st.pdmgSum, KU.st.inisVy]).toEqual([points, sink]);
});

test('the levers obey only where they may', () => {
  startDailyCargo(EASY);
  until('inis');
  expect([kuSwAyar('kapak', 1), kuSwAyar('takim', 1), kuSwAyar('flap', 2)]).toEqual([false, true, true]);
  play(() => KU.P?.gnd === true);
  expect([kuSwAyar('takim', 0), kuSwAyar('kapak', 1), kuSwAyar('kapak', 1)]).toEqual([false, true, false]);
  play(() => KU.car.st === 'binis');
  expect(kuSwAyar('kapak', 0)).toBe(false);

  const slot = kuBtn('flap');
  expect([0, 0.5, 1].map((share) => kuSwIdx('flap', slot.y + share * slot.h))).toEqual([0, 1, 2]);
  const { y, h } = kuBtn('gaz');
  expect([y, y + h, (y + 40 + y + h - 14) / 2].map((at) => kuGazY({ y: at }))).toEqual([1, 0, 0.5]);
  Object.assign(KU, { joy: 0.7, thrCmd: 0.7 });
  KU.ptr.set(1, { t: 'joy', y0: 0 }).set(2, { t: 'gaz' });
  for (const pointerId of [1, 2]) kuRelease({ pointerId });
  expect([KU.joy, KU.thrCmd, KU.ptr.size]).toEqual([0, 0.7, 0]);
});

test('the ramp hangs on the road, whatever the pitch', () => {
  const swing = (th: number) => kuRampaGeo({ th, salTh: 0, gnd: true }, true).dl;
  expect([swing(0), swing(3)]).toEqual([expect.closeTo(0.024, 3), expect.closeTo(-0.093, 3)]);
});

test('the camera widens as the plane climbs', () => {
  startDailyCargo(EASY);
  until('inis');
  const zoomAt = (h: number) => {
    if (KU.P) KU.P.h = h;
    return kuCamZ();
  };
  expect([0, 9, 18, 120].map(zoomAt)).toEqual([0.62, expect.closeTo(0.49), 0.36, 0.36]);
});
