/*
 * Plays the room through its own tap, step and enter handlers, with a fake clock and with the
 * sending of messages replaced by a list. The state lives in shared objects such as MPL, MP and
 * MPV, so a fresh room is set up before each test and some tests build another one half way. A
 * test taps the middle of a layout rectangle, then compares the messages sent with the fields that
 * changed. Countdowns move only when the clock is advanced and their tick is called, so the order
 * of these calls is part of what is tested.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { middleOf, type Rect } from '../../core/geometry';
import { ML } from '../../drive/loading';
import { MPL, MPR, type RoomPlayer } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { garage } from '../../garage/state';
import { earnCoins, spendCoins } from '../../garage/wallet';
import { loadGame } from '../../load';
import { MPV } from '../../multiplayer/state';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { mpAutoStartTick } from './autoStart';
import { lbiDokun, lbiTick } from './idle';
import {
  RM_START,
  rmLaneRect,
  rmLimRect,
  rmOptRect,
  rmSerRect,
  rmSlotKickRect,
  rmTrfRect,
  rmTypeRect,
  rmVoteBtn,
  rmVoteYes,
} from './layout';
import { kickTap } from './questions';
import { mpRepair } from './repair';
import { roomScreen } from './screen';
import { RSTART } from './state';

loadGame();

/**
 * Every message the room sends ends up here. It is emptied in place, since the replaced send keeps
 * pushing to this same array.
 */
const sent: object[] = [];
const tap = (r: Rect) => roomScreen.tap(middleOf(r), 1);
/**
 * Empties the list while reading it, so a second call tells only what was sent since the first.
 */
const words = () => sent.splice(0).map((message) => ('t' in message ? message.t : ''));

function enterRoom({ host = 'me', others = ['b', 'c'] } = {}): void {
  // The first player is the one at this device. Nobody is ready at first, and all have 300 against
  // a limit of 650.
  const players: RoomPlayer[] = ['me', ...others].map((uid) => ({ uid, name: uid, pd: 300, rdy: 0 }));
  Object.assign(MPL, { players, host, maxTier: 650, lastCode: 'ab12', lastPw: '', pendStart: null, err: '' });
  // Index 1 is the 1000 m drag race, with traffic and lane changes off.
  Object.assign(MPL, { distIdx: 1, smode: 0, bo3: false, trfIdx: 0, laneOn: 0, wxIdx: 0 });
  Object.assign(MP, { active: true, you: 'me', code: 'ab12' });
  Object.assign(MPV, { on: false, pick: null, votes: {} });
  MPR.on = ML.on = RSTART.on = false;
  go('mproom');
}

/**
 * From 1 on it leaves out the player himself; from 2 on it also leaves out 'b', who then is the
 * one not ready.
 */
const setReady = (rdy: 0 | 1, from = 1): void => {
  for (const player of MPL.players.slice(from)) player.rdy = rdy;
};

beforeEach(() => {
  vi.useFakeTimers();
  // Leaving must clear the flag here, because the screens ask MP.active whether there still is a
  // room.
  Object.assign(MP, { send: (message: object) => sent.push(message), leave: () => (MP.active = false) });
  enterRoom();
  // No countdown is left over from the test before.
  mpAutoStartTick();
  // The idle tick runs once without a room and the flag is then set again, so that time passed in
  // an earlier test does not count in this one.
  MP.active = false;
  lbiTick();
  MP.active = true;
  // Last, so that nothing sent during the preparation is counted.
  sent.length = 0;
});

test('the host chooses the race; what is chosen already is not sent again', () => {
  tap(rmTypeRect(2));
  tap(rmTypeRect(2));
  tap(rmOptRect(1, 2));
  tap(rmSerRect(1));
  // Four taps give three messages: the type sets index 5, the same type again changes nothing, the
  // second option gives 6, and the series sets both smode and bo3.
  expect([words(), MPL.distIdx, MPL.smode, MPL.bo3]).toEqual([['cfg', 'cfg', 'cfg'], 6, 1, true]);
  enterRoom({ host: 'b' });
  tap(rmTypeRect(1));
  // With 'b' as host the same kind of tap sends nothing, and the distance stays at index 1.
  expect([words(), MPL.distIdx]).toEqual([[], 1]);
});

test('traffic opens the lanes, and keeps them open', () => {
  tap(rmTrfRect(2));
  tap(rmLaneRect(0));
  // One message for two taps: the traffic brought the lanes with it, and closing them was refused.
  expect([words(), MPL.laneOn, MPL.err]).toEqual([['cfg'], 1, '🚗 Trafik açıkken şerit değiştirme kapatılamaz.']);
  tap(rmTrfRect(0));
  // Turning the traffic off does not turn the lanes off; that takes a tap of its own, which is now
  // allowed.
  expect(MPL.laneOn).toBe(1);
  tap(rmLaneRect(0));
  expect([MPL.laneOn, MPL.err]).toEqual([0, '']);
});

test('the limit row offers all limits but the one in force, and then none', () => {
  const offered = Array.from({ length: 6 }, () => {
    tap(rmLimRect());
    return MPV.pick;
  });
  // Index 2 is left out because it is the limit in force, 650. The sixth tap goes past the last
  // one and takes the choice back.
  expect(offered).toEqual([0, 1, 3, 4, 5, null]);
  tap(rmLimRect());
  tap(rmVoteBtn());
  // One more tap picks index 0, which is 450. With others in the room it is only proposed to them.
  expect(sent.splice(0)).toEqual([{ t: 'zqrp', v: 450 }]);
  // Alone in the room there is nobody to vote, so the same two taps send the decision at once.
  enterRoom({ others: [] });
  tap(rmLimRect());
  tap(rmVoteBtn());
  expect(sent).toEqual([{ t: 'zqrs', v: 450, ok: 1 }]);
});

test('a guest votes once', () => {
  enterRoom({ host: 'b' });
  Object.assign(MPV, { on: true, prop: 800, t: 20 });
  tap(rmVoteYes());
  tap(rmVoteYes());
  // The first vote is noted under the player's own id, and the second tap finds it there and sends
  // nothing.
  expect([sent, MPV.votes]).toEqual([[{ t: 'zqrv', ok: 1 }], { me: 1 }]);
});

test('the host starts when somebody is ready, and is asked about the others', () => {
  tap(RM_START);
  expect(MPL.err).toMatch('⌛ Kimse hazır değil');
  // Only 'c' is ready now, which is enough to start but leaves 'b' to be asked about.
  setReady(1, 2);
  tap(RM_START);
  expect([RSTART, words()]).toEqual([{ on: true, list: ['b'] }, []]);
  // Closed by hand, as the next tap would otherwise be taken as the answer to the question instead
  // of reaching the start button.
  RSTART.on = false;
  setReady(1);
  tap(RM_START);
  // Only the preparation goes out at once; the start itself waits in pendStart, with the 1000 m of
  // index 1.
  expect([words(), MPL.pendStart]).toMatchObject([['prep'], { t: 'start', dist: 1000 }]);
});

test('a guest over the limit is not ready before he has changed cars', () => {
  enterRoom({ host: 'b' });
  MPL.maxTier = 300;
  tap(RM_START);
  expect([words(), MPL.err]).toEqual([[], expect.stringMatching('üstünde — HAZIR olmak için')]);
  MPL.maxTier = 650;
  tap(RM_START);
  // The button is a switch: the second tap takes the readiness back.
  tap(RM_START);
  expect(sent).toEqual([
    { t: 'rdy', on: 1 },
    { t: 'rdy', on: 0 },
  ]);
});

test('an open room starts by itself 5 s after the last word, a locked one never', () => {
  const second = () => {
    vi.advanceTimersByTime(1000);
    return mpAutoStartTick();
  };
  setReady(1);
  expect([mpAutoStartTick(), second(), second()]).toEqual([5, 4, 3]);
  // A change in any player's figures counts as a new word, so the countdown goes from 3 back to 5.
  MPL.players[1].pd = 400;
  expect([mpAutoStartTick(), second(), second(), second(), second(), second(), second()]).toEqual([
    5, 4, 3, 2, 1, 0, 0,
  ]);
  // Two ticks have returned 0, yet the race was prepared once.
  expect(words()).toEqual(['prep']);
  // Cleared so that it cannot be the waiting start that holds the countdown at 0; the password has
  // to do it.
  MPL.pendStart = null;
  MPL.lastPw = 'secret';
  expect(mpAutoStartTick()).toBe(0);
});

test('a start is not taken while the line is down, and the room goes on saying so', () => {
  setReady(1);
  Object.assign(MP, { active: false });
  MPL.err = 'Bağlantı koptu';
  tap(RM_START);
  expect([words(), MPL.pendStart, MPL.err]).toEqual([[], null, 'Bağlantı koptu']);
});

test('who is idle for 40 s is out; a touch in the last ten seconds only keeps him in', () => {
  const after = (seconds: number) => {
    vi.advanceTimersByTime(1000 * seconds);
    return lbiTick();
  };
  // The clock stands at 0, 29, 31 and 39 s. The countdown shows only in the last ten seconds, so
  // 31 gives 9 and 39 gives 1.
  expect([after(0), after(29), after(2), after(8)]).toEqual([0, 0, 9, 1]);
  lbiDokun();
  // The touch that ended the countdown must not also change the race, so this tap is swallowed;
  // half a second later the same tap counts.
  tap(rmTypeRect(1));
  expect([words(), after(0)]).toEqual([[], 0]);
  vi.advanceTimersByTime(500);
  tap(rmTypeRect(1));
  expect(words()).toEqual(['cfg']);
  after(0);
  expect([after(39), after(2), shell.SCREEN, MPL.err]).toEqual([
    1,
    0,
    'mplobby',
    'Hareketsiz kaldığın için odadan çıkarıldın',
  ]);
});

test('the host sends a player out, after a question', () => {
  tap(rmSlotKickRect(1));
  expect(words()).toEqual([]);
  // This point lies on the yes button, right of and below the middle of the box, which is centred
  // on the screen.
  kickTap({ x: shell.DW / 2 + 100, y: shell.DH / 2 + 50 });
  expect(sent).toEqual([{ t: 'kick', uid: 'b' }]);
});

test('the repair takes its price, or says what is missing, but not from the tap that led to the room', () => {
  S.pistonBroken = true;
  S.dmg = 1;
  // Entering notes the time. A repair asked for at the same moment is ignored without a message,
  // and 400 ms later it is accepted.
  roomScreen.enter?.();
  mpRepair();
  expect([MPL.err, S.dmg]).toEqual(['', 1]);
  vi.advanceTimersByTime(400);
  // With the purse empty the whole price is missing, so the message names a sum and the damage
  // stays.
  spendCoins('test', garage.MONEY);
  mpRepair();
  expect([MPL.err, S.dmg]).toEqual([expect.stringMatching(/^Tamir için 🪙[\d.]+ eksik\.$/), 1]);
  earnCoins(50_000);
  mpRepair();
  expect([MPL.err, S.dmg, garage.MONEY < 50_000]).toEqual(['', 0, true]);
});

test('whoever has lost his seat over a change of cars takes it again', () => {
  const join = vi.spyOn(MP, 'join').mockImplementation(() => {});
  // With the seat still held, this step must not join; the single call expected below comes from
  // the second step.
  roomScreen.step?.(0);
  Object.assign(MP, { active: false, code: '' });
  roomScreen.step?.(0);
  expect(join.mock.calls).toEqual([['ab12', '', MPL.roomName, null, true]]);
});

test('who has been sent out while he was at the market comes back to the lobby', () => {
  Object.assign(MP, { active: false });
  // Without a last code there is no seat to take back, which is how being sent out differs from
  // losing the seat over a car.
  MPL.lastCode = '';
  roomScreen.step?.(0);
  expect(shell.SCREEN).toBe('mplobby');
});
