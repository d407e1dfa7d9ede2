/*
 * Drives particles, tyre smoke, exhaust, debris and skin effects through the game's own shared
 * state objects, and checks counts, positions and flags, not pixels. A test sets fields on objects
 * such as `S`, `shell` or `MSN`, advances the clock with `frames` or calls an effect directly,
 * then reads back the lists and flags. The state lives in modules and outlasts a test, so the
 * reset before each one edits it in place, and a test that changes something outside that reset
 * has to restore it itself.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { egzPopFx } from '../../audio/hooks';
import { LNS } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { weather } from '../../drive/weather/state';
import { saveDmg } from '../../garage/damageStore';
import { DMGS, garage, SKIN } from '../../garage/state';
import { loadGame } from '../../load';
import { MSN } from '../../missions/chase/state';
import { loadMissionCode } from '../../missions/code';
import { kfxChipRect, kfxHpOn, kfxHpRects, kfxTap } from '../../screens/garage/effectsWindow';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { LIFT_GEOMETRY } from '../../vehicle/carGeometry.data';
import { BODY } from '../../vehicle/fitted';
import { RTOP } from '../../vehicle/revs';
import { S, vehicle } from '../../vehicle/state';
import { airkScrape } from '../cars/own/lowering';
import { CARWHL } from '../state';
import { CONF, cheerStart } from './celebration';
import { impactFx } from './debris/impact';
import { jmpReset, jmpSetup, jmpTick } from './debris/jumps';
import { OIL, oilDrop, oilTick } from './debris/oil';
import { BOLTS, boltSpawn, boltTick, clearDebris } from './debris/pieces';
import { emitPuff, parBack } from './emit';
import { blackPuff } from './exhaust/misfire';
import { egzPeerKayit } from './exhaust/mouths';
import { nfxSet, nitroFlames, nosFlame } from './exhaust/nitroFlames';
import { suParcaIzin, updateParticles } from './particles';
import { kfxOn, loadSkinEffects } from './skins/effects';
import { kfxTavan } from './skins/lift';
import { pfxBekci, pfxFaz, pfxRect, pfxTap } from './skins/police';
import { TS3, TS4 } from './smoke/puffs';
import { smkReset, smkStep, smkUpdate } from './smoke/smoke';
import { TRAIL } from './smoke/smoke.data';
import { JMP, NFX, PFX, particles, SU_PARCA } from './state';

const FRAME = 1 / 60;
/**
 * A shallow copy taken at import, before `loadGame` runs; each test starts from these values.
 */
const calm = { ...S };

/**
 * The clock moves before the step, so whatever the step stamps with `S.time` belongs to the
 * current frame. Particles are updated last, so those a step emits are already updated once in
 * that frame.
 */
function frames(count: number, step: () => void = () => {}): void {
  for (let i = 0; i < count; i++) {
    S.time += FRAME;
    step();
    updateParticles();
  }
}

function wear(carKey: string, skin: string): void {
  vehicle.CAR = carKey;
  SKIN.eq[carKey] = skin;
  SKIN.own[skin] = 1;
}

beforeAll(() => {
  loadGame();
  // Returning the promise makes the runner wait for the mission code before the first test.
  return loadMissionCode();
});
beforeEach(() => {
  // Time jumps ahead instead of being restored: exhaust mouths and nitro flames stay in their maps
  // between tests, and ten seconds makes them stale (a mouth counts for 0.5 s).
  Object.assign(S, calm, { time: S.time + 10, running: true });
  Object.assign(shell, { SCREEN: 'game', EQN: 2, FDT: FRAME });
  // With `was` false, the next burn counts as a fresh ignition and gets its flare.
  Object.assign(NFX, { a: 0, was: false, pop: 0 });
  Object.assign(SKIN, { own: {}, eq: {} });
  vehicle.CAR = 'hatch';
  weather.NIGHT = MSN.on = LNS.on = false;
  particles.length = SU_PARCA.n = BODY.kit.eq = 0;
  smkReset();
  clearDebris();
});

describe('particles', () => {
  test('drift upwards and go when their life is over, the others keeping their order', () => {
    const [first, , last] = [1, 0.3, 1].map((life) => emitPuff(0, 0, 0, 0, life, 1, '0,0,0'));
    frames(30);
    expect(particles).toEqual([first, last]);
    expect(first.y).toBeCloseTo(-1.45);
  });

  // At level 1, 10 requests yield 6 although 200 can yield 30, so some are refused well before the
  // cap is reached.
  test.each([
    [0, 10, 0],
    [1, 10, 6],
    [1, 200, 30],
    [2, 200, 90],
  ])('at effects level %i, %i requests for spray admit %i', (level, requests, admitted) => {
    shell.EQN = level;
    expect(Array.from({ length: requests }, () => suParcaIzin()).filter(Boolean)).toHaveLength(admitted);
  });

  test('only those of farther lanes lie behind the own car, and only in a lane race', () => {
    S.laneVis = 1;
    expect(parBack({ ln: 2 })).toBe(false);
    LNS.on = true;
    // The bound is strict and half a lane out: with `laneVis` 1, only lanes above 1.5 lie behind.
    // A thing without a lane never does.
    expect([2, 1, 0, undefined].map((ln) => parBack({ ln }))).toEqual([true, false, false, false]);
  });
});

describe('tyre smoke', () => {
  function smoke(): void {
    // The fresh `t` marks the car as drawn now; without it the smoke finds no wheels to lay a
    // trail from.
    Object.assign(CARWHL, { rx: 150, ry: 270, fx: 235, fy: 270, bx: 125, s: 1, t: S.time });
    smkStep(FRAME, 'rwd');
  }

  test.each([
    [2, 13, 280, 1.95],
    [1, 9, 80, 1.5],
    [0, 5, 40, 1.3],
  ])(
    'a burnout at level %i starts with %i puffs and reaches its cap of %i after %f s',
    (level, burst, cap, seconds) => {
      shell.EQN = level;
      S.spinVis = 1;
      frames(1, smoke);
      expect(TS3.n - burst).toBeOneOf([0, 1]);
      let steps = 1;
      // `steps` starts at 1 for the frame already run, so 1.95 s means about 117 steps. The bound
      // of 600 ends the loop if the cap is never reached.
      for (; TS3.n < cap && steps < 600; steps++) frames(1, smoke);
      expect(Math.abs(steps * FRAME - seconds)).toBeLessThan(0.2);
      frames(60, smoke);
      expect(TS3.n).toBeLessThanOrEqual(cap);
    },
  );

  test('a lower effects level cuts the puffs at the next update', () => {
    S.spinVis = 1;
    frames(90, smoke);
    shell.EQN = 1;
    // A step of almost no time ages nothing noticeably, so the drop to 80 comes from the lower cap
    // and not from puffs expiring.
    smkUpdate(1e-9);
    expect(TS3.n).toBe(80);
  });

  test('reversing blows it forward and puts the fog bank ahead of the car', () => {
    Object.assign(S, { gear: 'R', speed: -0.2, spinVis: 1 });
    frames(30, smoke);
    expect(TS3.pool.slice(0, TS3.n).every((puff) => puff.bvx > 0)).toBe(true);
    expect(TS4.hx).toBeGreaterThan(CARWHL.fx);
  });

  test('locked wheels lay a trail every 0.45 m, but only while the car is drawn', () => {
    Object.assign(S, { speed: 10, lockup: true });
    for (let i = 0; i < 60; i++) smkStep(FRAME, 'rwd');
    expect(TS3.n).toBe(0);
    for (let i = 0; i < 60; i++) smoke();
    // Sixty steps at 10 m/s cover 10 m, and 10 / 0.45 = 22.2, hence 22 puffs.
    expect(TS3.pool.slice(0, TS3.n).filter((puff) => puff.kind === TRAIL)).toHaveLength(22);
  });
});

describe('exhaust', () => {
  const tongues = () => particles.filter((p) => p.fl === 1);

  test('a clutch pop at night makes a tongue, four sparks, smoke and a glow', () => {
    weather.NIGHT = true;
    expect(egzPopFx(1, 'clp')).toBe(1);
    expect(particles.map((p) => p.fl ?? (p.str ? 'spark' : 'smoke'))).toEqual([
      1,
      'spark',
      'spark',
      'spark',
      'spark',
      'smoke',
      2,
    ]);
    expect([particles[0].L, particles[0].max, particles[6].rx]).toEqual([56, 0.12, 89.6]);
  });

  test('side exits share the cap of tongues, take turns for soot, and give way to a skin', () => {
    vehicle.CAR = 'viperacr';
    BODY.kit.eq = 1;
    shell.EQN = 1;
    // The pops add up to 2 + 2 + 1 = 5 tongues, the limit at this level, so the fourth gets none.
    expect([1, 2, 3, 4].map(() => egzPopFx(0.5, 'pv'))).toEqual([2, 2, 1, 0]);
    const [rear, front] = tongues().map((p) => p.x);
    particles.length = 0;
    blackPuff(2);
    // Consecutive puffs take different exits, but the turn counter outlives tests, so either may
    // come first; hence the absolute distance. Each puff scatters up to 2 units either way, which
    // allows a difference of 4.
    expect(Math.abs(Math.abs(particles[0].x - particles[1].x) - (front - rear))).toBeLessThan(4);
    SKIN.eq.viperacr = 'any';
    expect(egzPopFx(0.5, 'pv')).toBe(1);
    expect(tongues()[0].x).toBeLessThan(rear);
  });

  test("an opponent's pop comes from where it was last drawn, in its lane", () => {
    egzPeerKayit('7', { d: 0, v: 0 }, 500, 200, 0.9, 2, 230, -40, 'hatch');
    expect(egzPopFx(1, 'salvo', '7')).toBe(1);
    expect(tongues()[0]).toMatchObject({ x: 500, y: 200, vx: -40 });
    expect(particles.every((p) => p.ln === 2)).toBe(true);
    // More than the 0.5 s for which a noted mouth stays usable.
    S.time += 0.6;
    expect(egzPopFx(1, 'salvo', '7')).toBe(0);
  });

  test.each([
    [0, 48, 34.56],
    [260, 60, 38.88],
  ])('a full nitro flame at %i km/h is %f by %f', (kmh, length, height) => {
    // Noise of 0.5 makes the flicker factor 0.8 + 0.4 × 0.5 = 1, and no flare is left. At 260 km/h
    // the length is 48 × 1.25 = 60 and the height 60 × 0.72 × 0.9 = 38.88.
    const { L, H } = nfxSet('o0', { a: 1, was: true, pop: 0 }, 1, false, 0, kmh, 0.5);
    expect([L, H]).toEqual([expect.closeTo(length), expect.closeTo(height)]);
  });

  test('the own nitro flame sinks and points down with the tail when a launch lifts the nose', () => {
    const burn = (lift: number) => {
      Object.assign(S, { nosOn: 1, nosDelay: 0, fxL: lift });
      frames(1, nosFlame);
      // The numbers are copied out because the next burn rewrites the same flame object; keeping a
      // reference would make both results equal.
      const { y = 0, ang = 0 } = nitroFlames.get('o0') ?? {};
      return { y, ang };
    };
    const level = burn(0);
    const lifted = burn(0.2);
    expect(lifted.y - level.y).toBeGreaterThan(4);
    expect(level.ang - lifted.ang).toBeCloseTo(0.2);
  });

  test('nothing comes from a car that has left the picture of an eliminated player', () => {
    const emitted = (secondsOut: number) => {
      Object.assign(MPR, { on: true, elim: 1, elimT: S.time - secondsOut });
      particles.length = 0;
      blackPuff(2);
      egzPopFx(1, 'clp');
      airkScrape(0.1);
      return particles.length;
    };
    expect(emitted(0.5)).toBeGreaterThan(8);
    expect(emitted(2)).toBe(0);
    // The reset before each test leaves `MPR` alone, so an elimination left on would silence the
    // exhaust in later tests.
    Object.assign(MPR, { on: false, elim: 0 });
  });

  test('the own nitro flame waits for the delay, flares, and dies down', () => {
    Object.assign(S, { nosOn: 1, nosDelay: 0.2, gas: 1, rpm: RTOP() });
    frames(6, nosFlame);
    expect(NFX.a).toBe(0);
    S.nosDelay = 0;
    frames(6, nosFlame);
    const flame = nitroFlames.get('o0');
    // Full gas and revs make the strength 1, and the division removes the random flicker. Six
    // frames use 0.1 s of the 0.18 s flare, leaving 0.08 / 0.18 = 0.444, so the factor is 1 + 0.7
    // × 0.444 = 1.31.
    expect(flame && flame.L / (48 * (0.8 + 0.4 * flame.nz))).toBeCloseTo(1.31);
    S.nosOn = 0;
    // Intensity falls by 4.5 a second: 13 frames would leave 0.025, the 14th reaches zero.
    frames(14, nosFlame);
    expect(NFX.a).toBe(0);
  });
});

describe('impacts and debris', () => {
  test.each([
    { strength: 0.8, mission: false, after: 0.53 },
    { strength: undefined, mission: false, after: 0.53 },
    { strength: 0.79, mission: false, after: 0.45 },
    { strength: 1.2, mission: true, after: 0.45 },
  ])('an impact of $strength (mission: $mission) takes damage from 0.45 to $after', ({ strength, mission, after }) => {
    S.dmg = 0.45;
    // Stores the starting damage, so that the rows without new damage also find 0.45 in `DMGS`.
    saveDmg();
    MSN.on = mission;
    impactFx(strength);
    expect([S.dmg, DMGS.hatch.d]).toEqual([expect.closeTo(after), expect.closeTo(after)]);
    expect(S.msg.endsWith('%53)')).toBe(after > 0.5);
  });

  test('pieces, oil marks and confetti keep to their limits', () => {
    boltSpawn(9);
    expect(BOLTS).toHaveLength(6);
    impactFx(1.2);
    for (let i = 0; i < 100; i++) oilDrop(i, 0, 5);
    for (let i = 0; i < 3; i++) cheerStart();
    // The oldest oil marks go first: of 100 laid at 0 to 99, the 90 left begin at 10.
    expect([BOLTS.length, OIL.length, OIL[0].d, CONF.length]).toEqual([12, 90, 10, 140]);
  });

  test('only an overheating engine throws bolts, and only a broken one drips', () => {
    const run = () => frames(60, () => [boltTick, oilTick].map((tick) => tick(FRAME)));
    S.waterT = 118;
    run();
    expect([BOLTS.length, OIL.length]).toEqual([0, 0]);
    Object.assign(S, { waterT: 118.01, blockCracked: true });
    run();
    expect([BOLTS.length, OIL.length]).toEqual([1, 1]);
  });

  test('jumps are off; switched on, the car flies off the deck and lands', () => {
    jmpSetup(2000, 1);
    expect(JMP.list).toEqual([]);
    JMP.on = true;
    jmpSetup(2000, 1);
    Object.assign(S, { dist: JMP.list[0].d0, speed: 40 });
    let highest = 0;
    frames(150, () => {
      S.dist += S.speed * FRAME;
      // `S.dist` has already moved, so the step is subtracted again to give the tick the distance
      // before it.
      jmpTick(FRAME, S.dist - S.speed * FRAME);
      highest = Math.max(highest, JMP.h);
    });
    expect([highest > 1.7, JMP.air, JMP.h, S.speed]).toEqual([true, false, 0, 38.8]);
    jmpReset();
  });
});

describe('skins', () => {
  test('an effect is switched in the garage, survives a restart, and needs the skin to be owned', () => {
    wear('charger70', 'charger70_bl');
    go('garage');
    garage.GTAB = 'body';
    expect([kfxOn('kalkis'), kfxTap({ x: 0, y: 0 }), kfxTap(kfxChipRect())]).toEqual([false, false, true]);
    kfxTap(kfxHpRects().rows[0].toggle);
    loadSkinEffects();
    // With the window open, even a tap at the corner is taken; the same tap was refused while it
    // was closed.
    expect([kfxOn('kalkis'), kfxOn('duman'), kfxTap({ x: 0, y: 0 })]).toEqual([true, false, true]);
    SKIN.own = {};
    expect([kfxOn('kalkis'), kfxHpOn()]).toEqual([false, false]);
  });

  test('the lift ends where the bumper meets the road', () => {
    const [bumperX, bumperY, hubX, hubY, ground] = LIFT_GEOMETRY;
    const angle = kfxTavan();
    // Turns the bumper about the hub and adds a sinking of up to 14 units, reached at the largest
    // angle, 0.245.
    const bumper =
      hubY + (hubX - bumperX) * Math.sin(angle) + (bumperY - hubY) * Math.cos(angle) + (14 * angle) / 0.245;
    expect(angle).toBeLessThanOrEqual(0.245);
    // y grows downwards. If the angle stops at its limit, the bumper may still hang above the
    // road, so `Math.max` forgives that but not a bumper below it.
    expect(angle === 0.245 ? Math.max(bumper, ground) : bumper).toBeCloseTo(ground, 1);
  });

  test('police lights flash red twice, then blue twice', () => {
    const times = [0.07, 0.1, 0.16, 0.3, 0.45, 0.5, 0.56, 0.7, 0.81];
    expect(times.map(pfxFaz)).toEqual(['red', null, 'red', null, 'blue', null, 'blue', null, 'red']);
  });

  test('the watchdog switches them off when a mission starts', () => {
    vi.stubGlobal('Image', class {});
    wear('rs6c8', 'rs6c8_polis');
    pfxTap(pfxRect());
    // A first call without a mission shows that the watchdog leaves the lights on, so the later
    // switch-off is due to `MSN.on`.
    pfxBekci();
    expect(PFX.on).toBe(true);
    MSN.on = true;
    pfxBekci();
    expect([PFX.on, pfxTap(pfxRect())]).toEqual([false, false]);
  });
});
