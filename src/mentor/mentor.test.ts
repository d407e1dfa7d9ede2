import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startFreeRide } from '../career/free/freeDrive';
import { enter, roll } from '../career/testKit';
import { career, LS } from '../drive/level';
import { I18N, i18n } from '../i18n/state';
import { loadGame } from '../load';
import { UPG_MAX } from '../vehicle/constants';
import { RTOP } from '../vehicle/revs';
import { S, UPG } from '../vehicle/state';
import { dominantClass, ustaFailTip, ustaOnDone, ustaOnFail } from './coaching';
import { ustaFailClass } from './failClass';
import { ustaSay } from './speech';
import { MENTOR } from './state';
import { ustaTick } from './watch';

beforeEach(() => {
  localStorage.clear();
  loadGame();
  startFreeRide();
});
afterEach(() => {
  vi.useRealTimers();
  i18n.LANG = 'tr';
});

describe('the mentor', () => {
  it('says two ordinary things a run, 25 s apart; urgent ones at any time', () => {
    expect([ustaSay('a', 'text'), ustaSay('b', 'text')]).toEqual([true, false]);
    roll(28, ustaTick);
    expect(ustaSay('b', 'text')).toBe(false);
    roll(1, ustaTick);
    expect(ustaSay('b', 'text')).toBe(true);
    roll(60, ustaTick);
    expect([ustaSay('c', 'text'), ustaSay('c', 'text', { fail: true })]).toEqual([false, true]);
  });

  it('counts a text once it has stood for 2 s, across launches', () => {
    const sayOnce = () => ustaSay('once', 'text', { max: 1, fail: true });
    sayOnce();
    roll(1.5, ustaTick);
    expect(sayOnce()).toBe(true);
    roll(2.1, ustaTick);
    loadGame();
    expect(sayOnce()).toBe(false);
  });

  it('waits for green in the very first championship race', () => {
    enter('yuz', 1);
    LS.t = 3.5;
    expect(ustaSay('a', 'text')).toBe(false);
    LS.green = true;
    expect(ustaSay('a', 'text')).toBe(true);
  });

  it('falls silent when the level is won', () => {
    enter('egitim', 1);
    ustaSay('start', 'text', { fail: true });
    career.lvlDoneT = 1;
    ustaTick(0.1);
    expect(MENTOR.on).toBe(false);
  });

  it('gets over a damaged memory', () => {
    localStorage.setItem('zq_usta', '{"seen":7,"fails":{"sehir:0":{"n":"x","h":3}}}');
    loadGame();
    expect([MENTOR.seen, MENTOR.fails['sehir:0']]).toEqual([{}, { n: 0, h: [], tipN: 0, tipAt: 0 }]);
  });

  it.each([
    [6, 'heat_hirev'],
    [5, 'heat_gen'],
  ])('after %i s at the limiter blames the heat on %s', (seconds, key) => {
    Object.assign(S, { running: true, rpm: 4000, waterT: 90 });
    roll(60, ustaTick);
    S.rpm = RTOP();
    roll(seconds - 3, ustaTick);
    S.waterT = 110;
    roll(3.05, ustaTick);
    expect([MENTOR.on, MENTOR.key]).toEqual([true, key]);
  });

  it('does not blame a limiter that is held flat out in top gear, where it heats nothing', () => {
    Object.assign(S, { running: true, rpm: RTOP(), waterT: 110, gear: '5', speed: 75 });
    roll(10, ustaTick);
    expect([MENTOR.on, MENTOR.key]).toEqual([true, 'heat_gen']);
  });

  it('coaches at the third failure, then after two more and a minute', () => {
    vi.useFakeTimers();
    const tipAfter = (seconds: number) => {
      vi.advanceTimersByTime(1000 * seconds);
      enter('sehir', 1);
      ustaOnFail('Süre doldu!');
      return MENTOR.on && MENTOR.key;
    };
    const tip = 'fail:slow:sehir:0';
    expect([0, 0, 0, 70, 0, 0, 30].map(tipAfter)).toEqual([false, false, tip, false, tip, false, false]);
    ustaOnDone('sehir', 0);
    expect(tipAfter(100)).toBe(false);
  });

  it('recommends no upgrade that is at its top', () => {
    expect(ustaFailTip('sprint')).toContain('MOTOR ve TURBO');
    UPG.turbo = UPG_MAX;
    expect(ustaFailTip('sprint')).toMatch(/MOTOR yükseltmesi/);
    UPG.motor = UPG_MAX;
    expect(ustaFailTip('sprint')).not.toMatch(/yükseltme/);
  });
});

describe('reading failures', () => {
  it.each([
    ['Kırmızı ışıkta geçtin!', 'brake'],
    ['Işıklar yanmadan çıktın', 'jump'],
    ['İniş noktasını geçtin', 'overshoot'],
    ['Devir 4000 sınırını aştı', 'overrev'],
    ['Polis yakaladı: Barikata çarptın', 'barricade'],
    ['Park yeri arkanda! Geri vitese tak ve geri geri git.', 'other'],
  ])('%s is %s', (reason, name) => {
    expect(ustaFailClass(reason)).toBe(name);
  });

  it('reads a translated one by its longest fixed piece', () => {
    I18N.de = { 'Süre doldu!': '{P}: Zeit (leider) abgelaufen!' };
    i18n.LANG = 'de';
    expect(['12: ZEIT (leider) abgelaufen!', 'Etwas anderes'].map(ustaFailClass)).toEqual(['slow', 'other']);
  });

  it('lets the class that first came twice dominate', () => {
    expect(
      [
        ['spin', 'stall', 'spin', 'stall'],
        ['spin', 'stall', 'slow'],
      ].map(dominantClass),
    ).toEqual(['spin', 'other']);
  });
});
