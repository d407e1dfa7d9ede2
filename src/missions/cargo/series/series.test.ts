import { describe, expect, it, test, vi } from 'vitest';
import { CLOUD, GEMS } from '../../../account/state';
import { lvlDone } from '../../../career/progress/progress';
import { chapterIndex, FRAME } from '../../../career/testKit';
import { KU_PL_CFG } from '../../../crash3d/police/settings.data';
import { LNS } from '../../../drive/lanes';
import { CHAPTERS, career, LS, levelOver } from '../../../drive/level';
import { leaveModes, tidyModes } from '../../../drive/mode';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { garage } from '../../../garage/state';
import { physics } from '../../../physics/physics';
import { go } from '../../../shell/navigation';
import { shell } from '../../../shell/state';
import { TOAST } from '../../../shell/toast';
import { S, vehicle } from '../../../vehicle/state';
import { MSN3_CFG } from '../../heist/tuning.data';
import { withCargoMissions } from '../cargo.fixture';
import { kuKacinma } from '../police/avoidance';
import { kuPolisKaza } from '../police/crash';
import { kuSeritAyir } from '../police/formation';
import { civilian, eventsOf, police } from '../police/testKit';
import { KU_EMP } from '../police.data';
import { KU } from '../state';
import { KU_CFG } from '../tuning.data';
import type { PoliceCar } from '../types';
import { kuSpKzfGeo0 } from './crash/hit';
import { kuSpSelKor } from './flash';
import { kuSpKornaBirak, pressHorn } from './horn';
import { kuSpRutbe } from './result';
import { begin, drive, flee } from './testKit';
import { KC_TK } from './tuning.data';
import type { CrashCause } from './types';

withCargoMissions(5);

/** Keeps a police car at its place beside the player. */
const hold = (car: PoliceCar, ahead: number) => () => {
  placeTraffic(car.tr, S.dist + ahead, S.speed);
  Object.assign(car, { lcCd: 9, tgt: car.tr.lane });
};

describe('starting', () => {
  const settings = () => {
    const { kacisT, maxT, radioT, pinV } = KU_CFG;
    const { trfGap, trfCap } = MSN3_CFG;
    return { kacisT, maxT, radioT, pinV: Math.round(pinV * 3.6), trfGap, trfCap, ilk: KU_EMP.zor.ilk };
  };

  it('changes the settings for one run, however often it is started', () => {
    const usual = settings();
    expect(usual).toMatchObject({ kacisT: 65, maxT: 330, radioT: 3, trfGap: 333, trfCap: 6 });
    begin(29);
    begin(29);
    expect(settings()).toEqual({ kacisT: 150, maxT: 510, radioT: 2, pinV: 50, trfGap: 206, trfCap: 8, ilk: 4.05 });
    expect(KU).toMatchObject({ ph: 'radio', zor: 'zor', zorV: { cops: 4, spd: 1.29, dmg: 1.62, pin: 5 } });
    leaveModes();
    expect([settings(), KU.sp, vehicle.LOAN]).toEqual([usual, null, null]);
  });

  it('waits in the level list for a save, and then goes on by itself', async () => {
    vi.useFakeTimers();
    CLOUD.busy = true;
    begin(2);
    expect([KU.on, shell.SCREEN, TOAST.note]).toEqual([false, 'levels', 'Kaydediliyor…']);
    await vi.advanceTimersByTimeAsync(3000);
    expect(KU.on).toBe(false);
    CLOUD.busy = false;
    await vi.advanceTimersByTimeAsync(600);
    expect([KU.on, KU.sp?.idx, shell.SCREEN]).toEqual([true, 1, 'game']);
    vi.useRealTimers();
  });

  it('tells in the level list why it is refused', () => {
    GEMS.busy = true;
    begin(1);
    GEMS.busy = false;
    expect([KU.on, shell.SCREEN, career.LEVEL]).toEqual([false, 'levels', null]);
    expect(TOAST.note).toContain('Satın alma tamamlanıyor');
  });

  it('gives everything back where the plane would find no room to land', () => {
    const usual = settings();
    const level = CHAPTERS[chapterIndex('kacak')].levels[14].kacak;
    if (!level) throw new Error('the plane has no level');
    const { harita } = level;
    const { korMin } = KU_CFG;
    level.harita = ['us3d'];
    KU_CFG.korMin = 1e9;
    const complaints = vi.spyOn(console, 'error').mockImplementation(() => {});
    begin(15);
    expect(complaints).toHaveBeenCalledOnce();
    complaints.mockRestore();
    level.harita = harita;
    KU_CFG.korMin = korMin;
    expect([KU.on, KU.sp, vehicle.LOAN, shell.SCREEN]).toEqual([false, null, null, 'levels']);
    expect([settings(), TOAST.note]).toEqual([usual, expect.stringContaining('Görev yüklenemedi')]);
  });
});

describe('being caught', () => {
  test.each<[kmh: number, ahead: number, caught: boolean]>([
    [49, -6, true],
    [51, -6, false],
    [49, -7.5, false],
    [0, -13, true],
    [0, -14, false],
  ])('at %i km/h with a police car at %f m: %s', (kmh, ahead, caught) => {
    flee(1);
    S.speed = kmh / 3.6;
    const keep = hold(police(ahead, 1), ahead);
    drive(4.9, keep);
    expect([KU.res, KU.pinT > 4.8]).toEqual([null, caught]);
    drive(0.2, keep);
    expect(KU.res?.why).toBe(caught ? 'kistirildi' : undefined);
  });

  it('survives a short gap, but not a longer one', () => {
    const run = flee(1);
    S.speed = 10;
    const car = police(-6, 1);
    const counted = [0.25, 0.35].map((gap) => {
      drive(3, hold(car, -6));
      drive(gap, hold(car, -40));
      drive(0.1, hold(car, -6));
      const { yakT } = run;
      drive(1, hold(car, -40));
      return yakT;
    });
    expect(counted).toEqual([expect.closeTo(3.1, 1), expect.closeTo(0.1, 1)]);
    expect(run.kist).toBe(2);
  });
});

describe('the result', () => {
  it('comes five seconds sooner after five near misses, and nobody drives through the player', () => {
    flee(1);
    for (let i = 1; i <= 5; i++) civilian(60 * i, 1.75, 10);
    drive(54.9);
    expect([KU.nmN, KU.res]).toEqual([5, null]);
    const behind = police(-12, 1, 5);
    drive(0.2);
    expect([KU.res?.ok, KU.msg?.text]).toEqual([true, 'İZİ KAYBETTİRDİN!']);
    for (let frame = 0; frame < 12 / FRAME; frame++) {
      S.time += FRAME;
      physics(FRAME);
      expect(trfPos(behind.tr)).toBeLessThan(S.dist - KU_CFG.carLen);
    }
    expect([career.lvlDoneT > 0, LS.rank, KU.cops.length]).toEqual([true, 'S', 1]);
  });

  it('is paid once to a player who leaves before the card, and the car is as it was', () => {
    const money = garage.MONEY;
    S.dmg = 0.4;
    const run = flee(2);
    expect(S.dmg).toBe(0);
    KU.tPh = run.kacisT;
    drive(1);
    expect([KU.res?.ok, levelOver()]).toEqual([true, false]);
    go('levels');
    tidyModes(true);
    const { r } = CHAPTERS[chapterIndex('kacak')].levels[1];
    expect([lvlDone('kacak', 1), garage.MONEY - money, S.dmg]).toEqual([true, r, 0.4]);
    expect([career.LEVEL, KU.sp, vehicle.LOAN]).toEqual([null, null, null]);
    S.dmg = 0;
  });

  it('tells the career why the escape has failed, once the car has slowed down', () => {
    flee(1);
    KU.hp = 0;
    drive(1.5);
    expect([KU.res?.why, levelOver(), S.brake >= 0.6, S.flashT > 1]).toEqual(['hasar', false, true, true]);
    drive(0.2);
    expect([career.lvlFailT > 0, LS.reason]).toEqual([true, 'Araç çok hasar aldı']);
  });

  it('waits for the end of a rollover, where that is switched on', () => {
    KC_TK.on = true;
    const run = flee(1);
    KU.hp = 0;
    drive(3.8);
    KC_TK.on = false;
    expect([run.tk?.on, KU.pk, levelOver()]).toEqual([true, run.tk, false]);
    drive(0.2);
    expect([run.tk?.on, levelOver()]).toEqual([false, true]);
    leaveModes();
    expect(KU.pk).toBeNull();
  });

  test.each([
    [80, 0, 5, 'S'],
    [80, 1, 5, 'A'],
    [80, 0, 4, 'A'],
    [54, 0, 9, 'B'],
    [24, 0, 9, 'C'],
  ])('%i health, %i times nearly caught and %i near misses are worth %s', (hp, kist, nmN, rank) => {
    const run = flee(1);
    Object.assign(KU, { hp, nmN });
    run.kist = kist;
    expect(kuSpRutbe(run)).toBe(rank);
  });
});

describe('civilians', () => {
  /** A police car comes up behind a civilian, far from the player. */
  const meet = (lane: number, others: (civilian: Traffic) => void = () => {}): Traffic => {
    flee(1);
    const car = civilian(150, lane, 20);
    others(car);
    const cop = police(125, lane);
    drive(1.5, () => {
      placeTraffic(cop.tr, trfPos(car) - 25, 30);
      cop.tr.lane = cop.tgt = lane;
    });
    return car;
  };

  it('make way to the nearer kerb, or else slow down', () => {
    expect([meet(1).lane, meet(2).lane]).toEqual([0, 3]);
    const boxedIn = meet(1, () => {
      for (const lane of [0, 2]) civilian(152, lane, 20);
    });
    expect(boxedIn).toMatchObject({ lane: 1, vc: 16 });
  });

  it('swerve once for a horn that is held, unseen by the police', () => {
    flee(1);
    const car = civilian(40, 1, 30);
    pressHorn();
    drive(0.5);
    expect(eventsOf('sp:sel')).toEqual([]);
    drive(0.2);
    kuSpKornaBirak();
    const flashed = KU.sp?.kcSel.get(car);
    const hidden: number[] = [];
    let arrived = 0;
    drive(6, () => {
      if (!flashed) return;
      if (kuSpSelKor(car)) hidden.push(flashed.t);
      if (!arrived && flashed.st === 2) arrived = flashed.t;
    });
    expect([eventsOf('sp:sel').length, Math.abs(car.lane - 1)]).toEqual([1, 1]);
    const near = (time: number) => expect.closeTo(time, 1);
    expect([hidden[0], arrived, hidden.at(-1)]).toEqual([near(1), near(1.42), near(4.42)]);
  });

  it('are forgotten by a police car that steered around them when they swerve', () => {
    const run = flee(1);
    const car = civilian(-30, 1, 20);
    const cop = police(-45, 1, 5);
    cop.kac = { v: car, t: 1, gor: true, say: true, hed: 2 };
    cop.tgt = 2;
    run.kcSel.set(car, { t: 1, st: 1, org: 1, hed: 0, yon: -1, vT: 0 });
    expect(kuKacinma(cop, trfPos(cop.tr), 35, 1, FRAME)).toEqual({ vT: 35, lnT: 1 });
    expect([cop.tgt, cop.kac]).toEqual([1, null]);
  });
});

describe('police', () => {
  it('spread behind the player, and avoid a lane with a wreck', () => {
    flee(1);
    const cars = [-20, -24, -28].map((ahead, i) => police(ahead, i));
    const lanes = cars.map((car) => {
      car.tgt = kuSeritAyir(car, 1, trfPos(car.tr));
      return car.tgt;
    });
    expect(new Set(lanes).size).toBe(3);
    expect(lanes[0]).toBe(1);
    flee(1);
    const wreck = police(10, 1);
    Object.assign(wreck, { st: 'kaza', kazaOk: true });
    const next = police(-8, 1);
    expect(kuSeritAyir(next, 1, trfPos(next.tr))).not.toBe(1);
  });

  it('stagger at the first hit from either side, and crash at the second', () => {
    flee(1);
    S.speed = 70 / 3.6;
    const beside = police(0, 2);
    const hit = () => {
      beside.yanVur = true;
      kuPolisKaza(beside);
    };
    hit();
    const v0 = beside.tr.v;
    expect([beside.st, beside.sdl?.neden]).toEqual(['kov', 'yan']);
    drive(1.6);
    expect([beside.sdl, beside.tr.kilit]).toEqual([null, 0]);
    expect(beside.tr.lane).toBeGreaterThan(2.2);
    expect(beside.tr.v).toBeLessThan(0.85 * v0);
    hit();
    expect([beside.st, KU.st.kazaNeden]).toEqual(['kaza', { oyuncu_yan: 1 }]);

    const ahead = police(20, 0);
    ahead.vur = 1;
    drive(FRAME);
    expect(ahead.sdl?.neden).toBe('arka');
    ahead.vur = 2;
    drive(FRAME);
    expect([ahead.st, ahead.sdl, KU.st.kazaNeden.oyuncu_arka]).toEqual(['kaza', null, 1]);
  });

  test.each<[CrashCause, object]>([
    ['oyuncu_yan', { ox: -0.5 / 4.6, oz: 1, dvx: 10, dvz: -2, yan: true }],
    ['oyuncu_arka', { ox: -1, dvx: 10, yan: false }],
    ['oyuncu_fren', { ox: 1, oz: 0.6, dvx: -0, yan: false }],
    ['sivil', { ox: 1, oz: 0, dvx: -12, mS: 1400 }],
    ['yikim', { ox: 0.2, oz: 1, dvx: -8, dvz: -3, mS: 4000, kama: 1 }],
  ])('take a hit that fits its cause: %s', (cause, hit) => {
    flee(1);
    const car = police(0.5, 2, -10);
    civilian(5, 2, 8).car = 'unknown';
    const near = Object.fromEntries(
      Object.entries(hit).map(([key, value]) => [key, typeof value === 'number' ? expect.closeTo(value) : value]),
    );
    expect(kuSpKzfGeo0(car, cause)).toMatchObject({ ...near, neden: cause });
  });

  it('slide on as a flat picture where there is no 3D, and the pool of wrecks grows only for the run', () => {
    flee(1);
    const car = police(15, 1);
    car.sdlN = 1;
    kuPolisKaza(car);
    const from = trfPos(car.tr);
    drive(3);
    expect([KU.st.takla2d, car.tk2?.roof, KU_PL_CFG.maxW]).toEqual([1, false, 8]);
    expect(trfPos(car.tr)).toBeGreaterThan(from + 10);
    leaveModes();
    expect([KU_PL_CFG.maxW, LNS.trf.filter(({ ku }) => ku)]).toEqual([3, []]);
  });

  it('shake the player when they bump him from behind, once for each contact', () => {
    flee(1);
    const car = police(-4.8, 1, 12);
    drive(2 * FRAME);
    expect([KU.st.arkaTepki, KU.shk > 0.6]).toEqual([1, true]);
    drive(1, hold(car, -4.7));
    expect(KU.st.arkaTepki).toBe(1);
  });
});
