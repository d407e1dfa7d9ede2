/*
 * Plays the loading screen frame by frame on a faked clock and checks when it closes, what the
 * host sends and where the traffic stands. The preparations are mocked, so open sets by hand the
 * flags that they would have set. From there runFor moves the clock and S.time by equal steps
 * before each mlTick, and sent records each message with the screen's age. The state lives in
 * shared objects, of which beforeEach resets a part.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ML } from '../drive/loading';
import { MAP_MODULES } from '../drive/maps/current';
import { emptyModuleState } from '../drive/maps/module';
import { MPL, type RaceStart } from '../drive/netRace';
import { MP } from '../drive/racers';
import { openLanes, placeTraffic, trfPos } from '../drive/traffic';
import type { Traffic } from '../drive/types/traffic';
import { forgetRoom } from '../multiplayer/room/leave';
import { loadingStatus } from '../screens/raceLoading/captions';
import { go } from '../shell/navigation';
import { noteFrameBegins, noteFrameEnds } from '../shell/spareTime';
import { S } from '../vehicle/state';
import { mlBegin, mlTick } from './flow';
import { mpPrepStart } from './handshake';
import { mlIlerleme, mlMyDone } from './progress';
import { mlAddTask } from './tasks';
import { mlEl } from './timing';
import './flow';

// There is nothing to draw on.
vi.mock('./preparations', () => ({ prepareBehindScreen() {}, endPreparations() {}, STEP_COUNT: 1 }));

let sent: [second: number, message: object][] = [];
const START: RaceStart = { t: 'start', mode: 'drag', dist: 400 };

/** Runs the screen for so long, or until it closes, and tells how long it has been open. */
function runFor(seconds: number): number {
  // Eight frames a second: steps of 125 ms add up without rounding, so ages can be compared
  // exactly.
  for (let frame = 0; ML.on && frame < seconds * 8; frame++) {
    vi.advanceTimersByTime(125);
    S.time += 0.125;
    noteFrameBegins();
    mlTick();
    noteFrameEnds();
  }
  return mlEl();
}

function open(mode: 'sp' | 'mp'): void {
  mlBegin(mode);
  ML.painted = ML.scenery = true;
  ML.isinmaAdim = 1;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('Image', class {});
  go('game');
  // mlBegin does nothing while a screen is open, so one left over from an earlier test would block
  // the next.
  ML.on = false;
  sent = [];
  MP.you = MPL.host = 'me';
  MP.active = true;
  MP.send = (message) => sent.push([mlEl(), message]);
});

// Bots are not waited for: with bot1 alone nobody is missing, and the start leaves in the same
// tick as prepok, at 1.5 s. A silent player delays it to 12 s; then a lone rival's silence gives
// prepx, while a bigger room starts.
test.each([
  ['alone with a bot', ['bot1'], [], 1.5, START],
  ['everybody ready', ['ann', 'bob'], ['ann', 'bob'], 1.5, START],
  ['one of two silent', ['ann', 'bob'], ['ann'], 12, START],
  ['the only rival silent', ['ann'], [], 12, { t: 'prepx', why: 'timeout' }],
])('the host, %s', (_, others, ready, second, message) => {
  MPL.players = ['me', ...others].map((uid) => ({ uid, name: uid, bot: uid === 'bot1' }));
  mpPrepStart(START);
  open('mp');
  for (const uid of ready) ML.ok[uid] = 1;
  // The server never answers.
  expect(runFor(30)).toBe(20);
  expect(sent.map(([, what]) => what)).toMatchObject([
    { t: 'prep', dist: 400, mp: -1 },
    { t: 'prepok', c: 'hatch' },
    message,
  ]);
  expect(sent[2][0]).toBe(second);
});

test('a single player waits 1.5 s, longer for a rival whose picture never comes, and never beyond 10 s', () => {
  open('sp');
  expect(runFor(30)).toBe(1.5);

  open('sp');
  // Both tasks belong to one rival, so the caption counts one car, not two.
  mlAddTask('bot1', 'golf');
  mlAddTask('bot1', 'rx7');
  runFor(1);
  expect([loadingStatus(mlMyDone()), mlIlerleme() < 1]).toEqual(['araçlar hazırlanıyor…  0/1', true]);
  expect(runFor(30)).toBe(5);

  // A map that is never ready keeps mlMyDone false, which leaves the closing to isTimeUp.
  MAP_MODULES.set('fjord', { state: emptyModuleState(), ready: () => false });
  open('sp');
  expect(runFor(30)).toBe(10);
  // The race's first picture is finished behind the screen: it would halt the game for as long.
  open('sp');
  ML.painted = false;
  expect(runFor(30)).toBe(11);
  for (const [seconds, closes] of [
    [12, 13],
    [60, 16],
  ]) {
    open('sp');
    ML.painted = false;
    // Each frame renews the extra second: last drawn at 12 s gives max(10, 12) + 1 = 13. Drawing
    // on towards 60 s meets the cap, 10 + 6 = 16.
    while (ML.on && mlEl() < seconds) ML.drawnAt = runFor(0.125);
    expect(runFor(30)).toBe(closes);
  }
  MAP_MODULES.delete('fjord');
});

// At speed 30 a networked race's car covers 600 in the 20 s until the screen closes, from 40 to
// 640. For a single player mlEnd moves the lanes' clock by the wait, so the car is still at 40.
test.each([
  ['stands behind the screen, and drives on from there', 'sp', false, [40, 40, 55]],
  ['of a road that has been opened behind it sets off as it closes', 'sp', true, [40, 40, 55]],
  ['of the last race drives on while the next one is loading', 'mp', false, [70, 640, 655]],
] as const)('the traffic %s', (_, mode, opensBehind, positions) => {
  const ahead = { d0: 0, v: 0 } as Traffic;
  const openRoad = () => {
    openLanes(3);
    placeTraffic(ahead, 40, 30);
  };
  if (!opensBehind) openRoad();
  open(mode);
  runFor(1);
  if (opensBehind) openRoad();
  const passed = [trfPos(ahead)];
  runFor(30);
  passed.push(trfPos(ahead));
  S.time += 0.5;
  expect([...passed, trfPos(ahead)]).toEqual(positions.map((position) => expect.closeTo(position)));
});

test('a single player who leaves takes the loading screen away', () => {
  open('sp');
  runFor(1);
  go('menu');
  mlTick();
  expect(ML.on).toBe(false);
});

test('a player who leaves the room takes the loading screen away, but one whose line breaks keeps it', () => {
  mpPrepStart(START);
  open('mp');
  Object.assign(MP, { active: false, code: 'abcd' });
  MPL.lastCode = 'abcd';
  // One second is short of the 1.5 s at which prepok could go out, so the start is still held back
  // when the room is forgotten.
  runFor(1);
  expect(ML.on).toBe(true);
  forgetRoom();
  mlTick();
  expect([ML.on, MPL.pendStart]).toEqual([false, null]);
});
