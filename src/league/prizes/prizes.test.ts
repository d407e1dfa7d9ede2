/*
 * Plays prize races from paying the fee to settling the result, with fake timers, scripted server
 * answers and messages spoken into the socket lines. The helpers build on each other: search()
 * pays and queues, meet() brings the opponent into the room, and race() starts the race. The
 * game's state lives in shared modules, so beforeEach has to restore what an earlier test changed.
 * Answers are looked up by path at the moment of asking, which lets a test change them midway.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { cloudPush } from '../../account/hooks';
import { CLOUD } from '../../account/state';
import { quitToMenu } from '../../app/input/raceExits';
import { MPL, MPR } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { NITROD } from '../../garage/state';
import { setBalance } from '../../garage/wallet';
import { i18n } from '../../i18n/state';
import { mpInviteJoin } from '../../multiplayer/invitation';
import { mpCreateSelectedCar } from '../../multiplayer/lobby/createRoom';
import { mpJoinFlow } from '../../multiplayer/lobby/joinRoom';
import { mpHubExit } from '../../multiplayer/lobby/leaveHub';
import { mpSonucMenuCik } from '../../multiplayer/race/resultPhase';
import { mpRaceStart } from '../../multiplayer/race/start';
import { mprTick } from '../../multiplayer/race/tick';
import { asked, FRAME, inLobby, line, pass, server } from '../../multiplayer/room.fixture';
import { leaveOnlinePlay } from '../../online/gates/panel';
import { navPush } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { lsSet } from '../../shell/storage';
import { myZQR } from '../../vehicle/rating';
import { S, vehicle } from '../../vehicle/state';
import { PRIZE, PRIZE_END } from '../state';
import { prizeEndTick } from './end';
import { prizeSaveProgress, prizeStart } from './entry';
import { prizePanelOpen } from './info';
import { PRIZE_JOBS, readPrizeJobs } from './jobs';
import { prizeTimer } from './race';
import { prizeRoomTick } from './room';

/**
 * Even with 0 it lets waiting promises run, so a chain of answered requests can finish without
 * time passing.
 */
const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

/** The server's answers by path. */
let answers: Record<string, (body: Record<string, unknown>) => object | null> = {};
/** So many saves bring coins, and so have to be followed by another. */
let bringCoins = 0;

/**
 * Replaces the real push. Raising saveSeq first makes the proof reach the ticket's minSeq, which
 * is saveSeq + 1 at prizeStart. The proof arrives in a microtask, after the caller has returned,
 * as a real answer would.
 */
const save = (): void => {
  if (!CLOUD.dirty) return;
  const sent = { seq: ++CLOUD.saveSeq, uid: CLOUD.uid, token: CLOUD.token, car: vehicle.CAR, zqr: myZQR() };
  CLOUD.dirty = false;
  queueMicrotask(() => {
    CLOUD.saveProof = { ...sent, rev: 1 };
    // The count drops after the comparison: with 1, this save leaves CLOUD dirty and the next
    // leaves it clean. It falls below zero harmlessly, but a test must set it after beforeEach,
    // whose own saves use it up too.
    CLOUD.dirty = bringCoins-- > 0;
    prizeSaveProgress(true, sent);
  });
};

beforeEach(async () => {
  inLobby();
  cloudPush.define(save, { replace: true });
  bringCoins = 0;
  const rating = myZQR();
  // The car sits on the lower edge of the only band, and zqr and scope repeat what the client
  // works out itself. If either differed, isAdmitted would refuse the entry.
  const day = { scopes: [{ lo: rating, hi: rating + 200 }], zqr: rating, scope: 0, myToday: 0 };
  answers = {
    '/mp/prizeinfo': () => ({ ok: 1, on: 1, eligible: 1, ...day }),
    '/mp/prizeenter': () => ({ ok: 1, id: 'entry1', k: 'key1' }),
    '/mp/prizecancel': () => ({ ok: 1, refunded: 1 }),
  };
  server.answer = (path, body) => (answers[path] ?? (() => ({ ok: 1 })))(body);
  Object.assign(PRIZE, { info: null, id: null, active: false, busy: false, sync: null, enterPending: null, msg: '' });
  // Emptied in place, because the other modules hold this same array.
  PRIZE_JOBS.length = 0;
  setBalance(10_000);
  NITROD.left = 5;
  lsSet('zq_onbt', '1');
  MP.searching = false;
  prizePanelOpen();
  // The terms have to be in before prizeStart, or prizeCheck stops it. 300 ms also outlasts the
  // 250 ms after which prizeSaveProactive may push again.
  await settle(300);
});
afterEach(() => vi.useRealTimers());

async function search(): Promise<void> {
  prizeStart();
  await settle(1000);
}

it('an entry proves the car, pays, and waits in its own queue', async () => {
  await search();
  // The error text comes first, so that a failed entry shows its reason in the comparison.
  expect([PRIZE.err, PRIZE.active, MP.searching]).toEqual(['', true, true]);
  expect(new URL(line().url).searchParams.get('k')).toBe('key1');
});

it.each([
  ['leaving the lobby', mpHubExit],
  ['a gate that closes', leaveOnlinePlay],
  [
    'the way to the menu from a race against a recorded run',
    () => {
      GHOST.on = true;
      mpRaceStart({ dist: 500, mode: 'drag' });
      MPR.fin = 20;
      mpSonucMenuCik();
    },
  ],
])('%s ends the search, and gives the entry back', async (_, leave) => {
  await search();
  leave();
  await settle();
  expect([MP.searching, PRIZE.active, PRIZE.id, asked('/mp/prizecancel')]).toEqual([
    ...[false, false, null],
    [{ id: 'entry1' }],
  ]);
});

it.each([
  ['opens one of his own', () => mpCreateSelectedCar()],
  ['joins one of the list', () => mpJoinFlow('cd34', false)],
  ['is invited to one', () => mpInviteJoin('cd34', '', 0)],
  [
    'is invited to one while the opponent is already there',
    () => {
      // members is declared further down, which works because this function runs only after the
      // whole module has loaded.
      line().say({ t: 'match', k: 'prize', code: 'ab12', players: members });
      line().say({ t: 'hello', you: 'me0001', players: members });
      mpInviteJoin('cd34', '', 0);
    },
  ],
])('whoever has paid and then %s gets a room like any other, and his fee back', async (_, enter) => {
  answers['/mp/create'] = () => ({ ok: 1, code: 'cd34' });
  await search();
  // Kept now, since line() gives the room's socket later. The readyState 3 expected of it below
  // means closed.
  const queue = line();
  MPL.showCreate = true;
  enter();
  await settle(1000);
  line().say({ t: 'hello', you: 'me0001', players: [{ uid: 'me0001' }] });
  expect([MP.code, MP.searching, queue.readyState, PRIZE.active]).toEqual(['cd34', false, 3, false]);
  expect(asked('/mp/prizecancel')).toEqual([{ id: 'entry1' }]);
});

it('a save that brings coins does not spoil the entry', async () => {
  // The first save leaves CLOUD dirty, so prizeSaveProgress pushes once more and sets again. The
  // second save is clean and lets the entry go on.
  bringCoins = 1;
  await search();
  expect([PRIZE.err, PRIZE.active]).toEqual(['', true]);
});

it('an entry that is accepted too late is given back', async () => {
  answers['/mp/prizeenter'] = () => {
    // No timeout is involved: the panel closes while the answer is under way, so
    // prizeEnterConfirmed gives late1 back instead of opening the queue.
    MPL.showPrize = false;
    return { ok: 1, id: 'late1', k: 'key1' };
  };
  await search();
  expect([asked('/mp/prizecancel'), PRIZE.active, PRIZE.busy]).toEqual([[{ id: 'late1' }], false, false]);
});

it.each([
  ['too few coins', () => setBalance(2499), 'Katılım bedeli 2.500 🪙. Oyun parası bakiyen yetersiz.'],
  ['a car outside the bands', () => (PRIZE.info!.scopes = [{ lo: 1, hi: 2 }]), expect.stringContaining('1–2')],
])('%s bar the way', async (_, change, text) => {
  change();
  // beforeEach has already asked for the terms, so only the difference shows that prizeCheck
  // stopped the entry before any request.
  const before = server.asked.length;
  await search();
  expect([PRIZE.err, server.asked.length - before]).toEqual([text, 0]);
});

it('a refusal for want of coins groups both amounts in the way of the language', async () => {
  answers['/mp/prizeenter'] = () => ({ error: 'money', have: 1200 });
  i18n.LANG = 'en';
  await search();
  // Set back before the assertion, so that a mismatch doesn't leave English to the tests that
  // follow.
  i18n.LANG = 'tr';
  expect(PRIZE.err).toContain('1,200 / 2,500 🪙');
});

const members = [{ uid: 'me0001' }, { uid: 'ann', name: 'ANN' }];

/** Meets the opponent in the room. */
async function meet(): Promise<void> {
  await search();
  line().say({ t: 'match', k: 'prize', code: 'ab12', players: members });
  await settle(500);
  // The player is the host here, which is why race() can expect the start message from his own
  // line.
  line().say({ t: 'hello', you: 'me0001', netv: 1, players: members, host: 'me0001' });
}

async function race(): Promise<void> {
  await meet();
  pass(10.1, prizeRoomTick);
  expect(line().heard.at(-1)).toMatchObject({ t: 'start', prize: 1, dist: 5000, lns: 3 });
  line().say({ t: 'start', rid: 'race1', dist: 5000, seed: 1, prize: 1, racers: members, serverStart: 1 });
  // Lets prizeBind get its default ok, which clears PRIZE.id: from here the entry can't be
  // cancelled, only settled by the race.
  await settle();
}

it('whoever is at the market when his opponent is found sees the room, and so the countdown', async () => {
  await search();
  navPush('market');
  line().say({ t: 'match', k: 'prize', code: 'ab12', players: members });
  await settle(500);
  line().say({ t: 'hello', you: 'me0001', netv: 1, players: members, host: 'ann' });
  expect(shell.SCREEN).toBe('mproom');
});

it('whoever waits in the room in vain has his fee back after ninety seconds', async () => {
  await meet();
  // The opponent has to go first, or the room would start the race after about ten seconds, as
  // race() shows.
  line().say({ t: 'leave', uid: 'ann' });
  pass(90.1, prizeRoomTick);
  await settle();
  expect([asked('/mp/prizecancel').length, PRIZE.active, shell.SCREEN]).toEqual([1, false, 'mplobby']);
});

it('whoever is not let into the room has his fee back', async () => {
  await search();
  line().say({ t: 'match', k: 'prize', code: 'ab12', players: members });
  await settle(500);
  line().say({ t: 'noroom' });
  await settle();
  expect([asked('/mp/prizecancel'), PRIZE.active, shell.SCREEN]).toEqual([[{ id: 'entry1' }], false, 'mplobby']);
});

it.each([
  ['before green costs nothing, and leaves the room', 1, 1, '/mp/prizeclose'],
  ['after green takes two presses, and the fee', 5, 2, '/mp/prizeforfeit'],
])('leaving %s', async (_, seconds, presses, path) => {
  await race();
  pass(seconds, mprTick);
  // Makes all presses but the last, none for 1 and one for 2, so the next line proves that the
  // race survives them.
  for (let press = 1; press < presses; press++) quitToMenu();
  expect(MPR.on).toBe(true);
  quitToMenu();
  await settle();
  expect([MPR.on, MP.active, PRIZE.active, shell.SCREEN]).toEqual([false, false, false, 'mplobby']);
  // Gives 0 for the exit before green, where quitPrizeRace queues nothing to close, and 1 for the
  // forfeit.
  expect(asked(path).length).toBe(presses - 1);
});

it('who crosses the line just behind the other never sees himself win, and the race is settled after a restart', async () => {
  await race();
  pass(4.01, mprTick);
  let theirs: number | null = null;
  const status = () => ({ ok: 1, code: 'ab12', rid: 'race1', rows: [{ uid: 'ann', time: theirs }] });
  answers['/mp/prizestatus'] = status;
  answers['/mp/result'] = ({ time }) => ({ ok: 1, time });
  // No answer to the payout, so the job stays at that stage until the restart below.
  answers['/mp/payout'] = () => null;
  const seen = new Set<unknown>();
  for (let t = 0; t < 22.5; t += 0.1) {
    // A range, because adding 0.1 repeatedly doesn't land exactly on 19.7.
    if (t > 19.6 && t < 19.75) line().say({ t: 'finish', uid: 'ann', rid: 'race1', time: 19.7 });
    // The status names the opponent's time only after 21, while the player crosses the line at
    // about 20 (5000 at 250 a second). In between, only the finish message can tell that he has
    // lost.
    if (t > 21) theirs = 19.7;
    pass(
      0.1,
      (dt) => (MPR.fin === null ? mprTick(dt) : prizeEndTick()),
      () => (S.dist += 250 * FRAME),
    );
    prizeTimer();
    await settle();
    seen.add(PRIZE_END.kind);
  }
  // A set keeps the order of first appearance, so this also rules out a win or a pending state
  // shown briefly before the loss.
  expect([...seen]).toEqual([null, 'loss']);
  await settle(5000);
  prizeTimer();
  expect([shell.SCREEN, PRIZE.active]).toEqual(['mplobby', false]);

  // Replaces the jobs in memory with the stored ones, as a new launch would.
  readPrizeJobs();
  expect(PRIZE_JOBS).toMatchObject([{ rid: 'race1', stage: 'payout' }]);
  answers['/mp/payout'] = () => ({ ok: 1, final: 1, winner: 'ann' });
  // Time enough for the job's rest to pass, so that the next prizeTimer asks for the payout again
  // and the final answer removes the job.
  await settle(6000);
  prizeTimer();
  await settle();
  expect(PRIZE_JOBS).toEqual([]);
});
