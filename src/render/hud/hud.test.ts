import { beforeEach, describe, expect, it } from 'vitest';
import { resetRun } from '../../career/run/reset';
import { monoNow } from '../../core/clock';
import { roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { loadGame } from '../../load';
import { pingReadout, placeText } from '../../multiplayer/hud/raceStrip';
import { MPN } from '../../multiplayer/state';
import { relayout } from '../../shell/canvas';
import { shell } from '../../shell/state';
import { CARS } from '../../vehicle/cars';
import { airCooled, engTitle } from '../../vehicle/engineLayout';
import { ENG_LAYOUT, ENG_SHELL } from '../../vehicle/engineLayouts.data';
import { RTOP } from '../../vehicle/revs';
import { S, vehicle } from '../../vehicle/state';
import { nosTubeRect } from './engine/nitroBottle';
import { turboSpinPhase } from './engine/turbo';
import { GREEN, GREY, ORANGE, RED, YELLOW } from './style';
import { shiftCue } from './tachometer';

beforeEach(() => {
  loadGame();
  resetRun();
});

describe('the engine panel', () => {
  it.each([
    ['hatch', 'MOTOR KESİTİ', false],
    ['rx7', 'ROTARY KESİTİ', false],
    ['impreza', 'BOKSER KESİTİ', false],
    ['p993', 'BOKSER KESİTİ', true],
    ['viperacr', 'V10 KESİTİ', false],
    ['testa86', 'FLAT-12 KESİTİ', false],
  ])('knows the engine of %s', (car, title, air) => {
    vehicle.CAR = car;
    expect([engTitle(), airCooled()]).toEqual([title, air]);
  });

  it('has rows only for cars that exist', () => {
    expect([...Object.keys(ENG_LAYOUT), ...Object.keys(ENG_SHELL)].filter((car) => !CARS[car])).toEqual([]);
  });

  it('takes taps on the nitro bottle where it is drawn', () => {
    shell.DW = 1100;
    relayout();
    const { x, y, w, h } = nosTubeRect();
    expect([x, y, w, h].map((value) => roundTo(value, 2))).toEqual([282.76, 481.17, 148.51, 38.19]);
  });

  it('lets the turbo coast to a stop, and not leap over a gap in time', () => {
    const after = (seconds: number) => {
      S.time += seconds;
      return turboSpinPhase(0);
    };
    Object.assign(S, { running: true, rpm: 1500 });
    const start = after(5);
    expect(after(0.3)).toBe(start);
    S.running = false;
    const angles = Array.from({ length: 25 }, () => after(0.1));
    expect(angles[19]).toBeGreaterThan(angles[18]);
    expect(angles[24]).toBe(angles[22]);
  });
});

describe('the shift cue', () => {
  const callAt = (share: number) => {
    S.rpm = share * RTOP();
    return shiftCue()?.call;
  };
  beforeEach(() => {
    Object.assign(S, { running: true, gear: '3', speed: 20, psLockT: 0 });
  });

  it('follows the revs', () => {
    const calls = [5180, 5400, 5770, 6250, 6920, 7200].map((rpm) => callAt(rpm / 7200));
    expect(calls).toEqual([undefined, '', 'GOOD', 'ŞİMDİ AT!', 'GEÇ!', 'KESİCİ!']);
  });

  it('survives the way through neutral only while the clutch is down', () => {
    Object.assign(S, { gear: 'N', clutch: 1, psLockT: 1, psLockG: 3, psLockR: 0.9 * RTOP() });
    expect(callAt(0.5)).toBe('ŞİMDİ AT!');
    S.clutch = 0;
    expect(callAt(0.9)).toBeUndefined();
  });
});

describe('the strip of a networked race', () => {
  it('counts the place among those still in the race', () => {
    Object.assign(MP, { you: 'me', peers: { a: { d: 90, v: 0 }, b: { d: 10, v: 0 }, out: { d: 500, v: 0 } } });
    Object.assign(MPR, { green: true, elims: { out: 0 }, fins: {}, fin: null });
    S.dist = 50;
    expect(placeText()).toBe(' · 2. / 3');
    Object.assign(MPR, { fin: 12, fins: { a: 13 } });
    expect(placeText()).toBe(' · 1. / 3');
    MP.peers = {};
    expect(placeText()).toBe('');
  });

  it.each([
    [79, 0, false, '📶 79 ms', GREEN],
    [80, 0, false, '📶 80 ms', YELLOW],
    [180, 0, false, '📶 180 ms', RED],
    [20, 0, true, '📶 20 ms', ORANGE],
    [20, 6000, false, '📶 — ms', GREY],
  ])('shows a ping of %i ms that is %i ms old', (ms, age, warn, text, colour) => {
    MPR.on = MP.active = true;
    Object.assign(MPN, { server: true, ms, warn, lastAck: monoNow() - age });
    expect(pingReadout()).toEqual({ text, colour });
  });
});
