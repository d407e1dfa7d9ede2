/** The list of modes at work: who steps, who is asked, and who is left. The missions' own rules are stood in for. */

import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { startFreeRide } from '../career/free/freeDrive';
import { enter, FRAME, newCareer } from '../career/testKit';
import { LNS, newTraffic } from '../drive/lanes';
import { career, clearLevel, LS } from '../drive/level';
import { MODES, modeFactor, modesTap, ofMode, setModes, tidyModes } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { dmgSnap } from '../garage/damageStore';
import { lendCar, returnCar } from '../garage/loan';
import { DMGS } from '../garage/state';
import { _L } from '../i18n/text';
import { loadGame } from '../load';
import { cargoFlight, fugitiveSeries } from '../missions/cargo/mode';
import { KU } from '../missions/cargo/state';
import { chase, policeSeries } from '../missions/chase/mode';
import { MSN } from '../missions/chase/state';
import { loadMissionCode } from '../missions/code';
import { heist } from '../missions/heist/mode';
import { MSN3 } from '../missions/heist/state';
import { onlineRace } from '../multiplayer/mode';
import { changeLane } from '../physics/lanes/laneChange';
import { physics } from '../physics/physics';
import { type ScreenName, shell } from '../shell/state';
import { showMsg } from '../vehicle/message';
import { S, vehicle } from '../vehicle/state';
import { zqBack } from './input/back';

let calls: string[] = [];
const note = (name: string) => () => void calls.push(name);
for (const [name, mode] of Object.entries({ policeSeries, fugitiveSeries, onlineRace, chase, heist, cargoFlight }))
  vi.spyOn(mode, 'step').mockImplementation(note(`${name} steps`));
for (const [name, mode] of Object.entries({ chase, heist, cargoFlight }))
  vi.spyOn(mode, 'crash').mockImplementation(note(`${name} is hit`));
beforeAll(loadMissionCode);

const SERIES = { ch: 1, idx: 0, eski: [] };
const inLevel = () => enter('sehir', 1);
const DRIVES = {
  chase: () => Object.assign(MSN, { on: true }),
  'chase in a level'() {
    inLevel();
    Object.assign(MSN, { on: true, sp: { gorev: false } });
  },
  heist: () => Object.assign(MSN3, { on: true }),
  flight: () => Object.assign(KU, { on: true }),
  fugitive: () => Object.assign(KU, { on: true, sp: SERIES }),
  'fugitive under its card'() {
    inLevel();
    Object.assign(KU, { on: true, sp: SERIES });
    career.lvlDoneT = 1;
  },
  'online race': () => Object.assign(MPR, { on: true }),
  'free drive': () => {},
};
type Drive = keyof typeof DRIVES;

const MISSIONS: Drive[] = ['chase', 'chase in a level', 'heist', 'flight', 'fugitive'];

function begin(drive: Drive): void {
  DRIVES[drive]();
  if (MISSIONS.includes(drive)) lendCar(vehicle.CAR);
  calls = [];
}

beforeEach(() => {
  loadGame();
  newCareer();
  startFreeRide();
});

afterEach(() => {
  returnCar();
  Object.assign(MSN, { on: false, ph: 'off', sp: null, slowK: 1 });
  Object.assign(MSN3, { on: false, ph: 'off', slowK: 1 });
  Object.assign(KU, { on: false, ph: 'off', sp: null, slowK: 1, oto: false });
  MPR.on = false;
});

it.each<[Drive, string[]]>([
  ['chase', ['chase steps']],
  ['chase in a level', ['policeSeries steps']],
  ['heist', ['heist steps']],
  ['fugitive', ['fugitiveSeries steps']],
  ['fugitive under its card', []],
  ['online race', ['onlineRace steps']],
])('the step of %s is %j', (drive, steps) => {
  begin(drive);
  S.running = true;
  physics(FRAME);
  expect([calls, LS.t]).toEqual([steps, 0]);
});

it.each<[Drive, { hit: string[]; entersFullLane: boolean; damageKept: boolean; time: number }]>([
  ['free drive', { hit: [], entersFullLane: false, damageKept: true, time: 1 }],
  ['chase', { hit: ['chase is hit'], entersFullLane: true, damageKept: false, time: 0.5 }],
  ['heist', { hit: ['heist is hit'], entersFullLane: true, damageKept: false, time: 0.5 }],
  ['flight', { hit: ['cargoFlight is hit'], entersFullLane: false, damageKept: false, time: 1 }],
  ['fugitive', { hit: ['cargoFlight is hit'], entersFullLane: false, damageKept: false, time: 0.5 }],
])('shared code treats %s by its traits', (drive, expected) => {
  begin(drive);
  MSN.slowK = MSN3.slowK = KU.slowK = 0.5;
  S.speed = 30;
  LNS.trf = [newTraffic(4, 0, 0, 'hatch', 1), newTraffic(0, 1, 0, 'hatch', 1)];
  physics(FRAME);
  changeLane(1);
  S.dmg = 0.3;
  dmgSnap();
  expect({
    hit: calls.filter((name) => name.endsWith('is hit')),
    entersFullLane: S.lane === 1,
    damageKept: DMGS[vehicle.CAR]?.d === 0.3,
    time: modeFactor('timeScale'),
  }).toEqual(expected);
});

it('only the chase keeps its own announcements off the message line', () => {
  const shown = (['free drive', 'chase'] as const).map((drive) => {
    begin(drive);
    S.msg = '';
    showMsg(_L('🚓 YAKALANDI!'));
    return S.msg !== '';
  });
  expect(shown).toEqual([true, false]);
});

describe('leaving', () => {
  const running = () => [MSN.on && 'chase', MSN3.on && 'heist', KU.on && 'flight'].filter(Boolean);

  it.each<[Drive, boolean, string[]]>([
    ['chase', false, ['chase']],
    ['chase', true, []],
    ['heist', true, []],
    ['fugitive', true, []],
  ])('%s, off the race screen %s: %j', (drive, offRace, left) => {
    begin(drive);
    tidyModes(offRace);
    expect(running()).toEqual(left);
  });

  it.each<[Drive, { ph: string }, string, ScreenName]>([
    ['chase', MSN, 'result', 'menu'],
    ['heist', MSN3, 'result', 'menu'],
    ['flight', KU, 'sonuc', 'menu'],
    // The level's card is still to come.
    ['chase in a level', MSN, 'result', 'game'],
    ['fugitive', KU, 'sonuc', 'game'],
  ])('%s is over: one press of the back button', (drive, run, over, screen) => {
    begin(drive);
    run.ph = over;
    zqBack();
    expect(shell.SCREEN).toBe(screen);
  });

  it('a chase goes with its level, and the lent car with the chase', () => {
    begin('chase in a level');
    clearLevel();
    tidyModes(false);
    expect([running(), vehicle.LOAN]).toEqual([[], null]);
  });

  it('the fugitive counts for its level while none is set', () => {
    begin('fugitive');
    expect([career.LEVEL, ofMode('level')?.()]).toEqual([null, SERIES]);
  });
});

it('a mode without a step joins a level: both run, and the later one gets the touch first', () => {
  inLevel();
  const [first, last] = [vi.fn(() => true), vi.fn(() => true)];
  setModes([...MODES, ...[first, last].map((tap) => ({ on: () => true, tap, timeScale: () => 0.5 }))]);
  physics(FRAME);
  expect([LS.t, modeFactor('timeScale'), modesTap({ x: 0, y: 0 }, 1)]).toEqual([FRAME, 0.25, true]);
  expect([first.mock.calls.length, last.mock.calls.length]).toEqual([0, 1]);
});
