/*
 * Checks the message line, engine damage with its repair prices, and the weather against the
 * loaded game. The game's modules are loaded once and share their state across all the tests, so
 * the step before each test resets storage, mission, screen, car and damage. Other things a test
 * changes, such as a car's price or the rain, are not reset there, so each test sets what it
 * depends on.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { thunder } from '../../audio/weather/thunder';
import { fixApply } from '../../career/repair';
import { curModule } from '../../drive/maps/current';
import { WX, weather, YAG } from '../../drive/weather/state';
import { carDamaged, dmgApply, dmgOf, loadDamage, saveDmg } from '../../garage/damageStore';
import { lendCar, returnCar } from '../../garage/loan';
import { fixCost, fixGemNeed, fixTier } from '../../garage/repairPrice';
import { loadGame } from '../../load';
import { MSN } from '../../missions/chase/state';
import { loadMissionCode } from '../../missions/code';
import { CAR_PRICES } from '../../rules/carTables';
import { go } from '../../shell/navigation';
import { getS, putS } from '../../shell/storage';
import { TOAST } from '../../shell/toast';
import { showMsg } from '../../vehicle/message';
import { S, vehicle } from '../../vehicle/state';
import { wxTick } from './weather/lightning';

// Vitest lifts this above the imports, so the lightning code gets the same spy as the test and no
// sound is played.
vi.mock('../../audio/weather/thunder', () => ({ thunder: vi.fn() }));

loadGame();
await loadMissionCode();

// Storage is emptied before `loadDamage` reads it, and the damage is loaded before `dmgApply` puts
// it on the car.
beforeEach(() => {
  localStorage.clear();
  MSN.on = false;
  go('game');
  vehicle.CAR = 'hatch';
  loadDamage();
  dmgApply('hatch');
});

describe('message line', () => {
  it.each([
    ['TAKİP sürüyor', 'before'],
    ['🚓 SENDELETTİN 1/3 · ⛓ SPIKE KULLAN', '⛓ SPIKE KULLAN'],
    ['⛓ SPIKE KULLAN!', '⛓ SPIKE KULLAN!'],
  ])('shows "%s" as "%s" during the chase only', (text, shown) => {
    // Outside a chase the text passes whole, and the empty colour and zero time come out as
    // '#ffd166' and 2.2.
    showMsg(text, '', 0);
    expect([S.msg, S.msgCol, S.msgT]).toEqual([text, '#ffd166', 2.2]);
    // Lays down a known text, so that a message held back by the chase shows up as 'before' still
    // standing.
    showMsg('before');
    MSN.on = true;
    showMsg(text);
    expect(S.msg).toBe(shown);
  });

  it('becomes a note where there is no line', () => {
    showMsg('on the road');
    expect(TOAST.note).toBe('');
    go('garage');
    showMsg('in the garage');
    expect(TOAST.note).toBe('in the garage');
  });
});

describe('engine damage', () => {
  // Calling `loadDamage` again plays the part of a restart. Saving with the supra active must
  // leave the hatch's record alone, and the hatch is made active again before `fixApply` repairs
  // it.
  it('stays with its car over a change of car and a restart, until it is repaired', () => {
    S.pistonBroken = true;
    saveDmg();
    vehicle.CAR = 'supra';
    dmgApply('supra');
    saveDmg();
    loadDamage();
    expect(['hatch', 'supra'].map(carDamaged)).toEqual([true, false]);
    vehicle.CAR = 'hatch';
    dmgApply('hatch');
    fixApply();
    loadDamage();
    expect(dmgOf('hatch')).toEqual({ d: 0, p: false, b: false });
  });

  // The null shows that nothing at all was written, not merely that a zero was stored.
  it('is not stored during a mission', () => {
    lendCar('hatch');
    S.dmg = 0.4;
    saveDmg();
    returnCar();
    expect([getS('zq_dmgs'), dmgOf('hatch').d]).toEqual([null, 0]);
  });

  // The damage of 1.7 is cut to 1, and the missing `p` is filled in as 0.
  it("gives an old save's one damage to the selected car", () => {
    localStorage.setItem('zq_car', 'golf');
    putS('zq_dmg', { d: 1.7, b: 1 });
    loadDamage();
    expect(getS('zq_dmgs')).toEqual({ golf: { d: 1, p: 0, b: 1 } });
  });

  // The prices lie at 36,000 and 120,000 and one coin above, where a wrong comparison would show.
  it.each([
    [36_000, false, false, 500, 1, 'hafif'],
    [120_001, false, false, 1500, 2, 'hafif'],
    [36_001, true, false, 2000, 2, 'piston'],
    [120_000, true, true, 8000, 8, 'blokPiston'],
    [120_001, true, true, 12_000, 12, 'blokPiston'],
  ])('of a car worth %d (piston %s, block %s) costs %d coins or %d gems', (price, piston, block, ...expected) => {
    CAR_PRICES.hatch = price;
    Object.assign(S, { dmg: 0.2, pistonBroken: piston, blockCracked: block });
    expect([fixCost(), fixGemNeed(), fixTier()]).toEqual(expected);
  });
});

describe('weather', () => {
  // Steps at 60 frames a second, so `run(1)` makes 60 calls.
  const run = (seconds: number) => {
    for (let frame = 0; frame < Math.round(seconds * 60); frame++) wxTick(1 / 60);
  };

  // Five dry seconds must leave the 0.99 s untouched; otherwise the clap would come before the
  // rain. One second of rain then uses it up, with the flash still bright at the end.
  it('counts down to a strike only in rain, and thunders once with the flash', () => {
    const clap = vi.mocked(thunder);
    WX.nextT = 0.99;
    weather.RAINY = false;
    run(5);
    weather.RAINY = true;
    run(1);
    expect([clap.mock.calls.length, WX.flashT > 0.2]).toEqual([1, true]);
    run(5);
    expect([clap.mock.calls.length, WX.flashT]).toEqual([1, 0]);
  });

  // After half a second indoors `y` is nearly gone while `w` is above 0.4, and `w` needs the full
  // two seconds. Back outside, 1.1 s restore both to 1.
  it('stops the rain quickly in a tunnel while the road dries slowly', () => {
    weather.RAINY = true;
    curModule().state.ici = 1;
    run(0.5);
    expect([YAG.y < 0.05, YAG.w > 0.4]).toEqual([true, true]);
    run(1.5);
    expect(YAG.w).toBeLessThan(0.05);
    curModule().state.ici = 0;
    run(1.1);
    expect(YAG).toEqual({ t: 0, k: 0, y: 1, w: 1, s: 1 });
  });
});
