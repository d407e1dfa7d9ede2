/*
 * Checks the league's boards, prize texts and strip in the loaded game, with fetch replaced by a
 * queue of prepared answers and a fake clock that starts at NOW. showWeek fills the queue, opens
 * the week's board and lets the request finish; the tests then read MPLB, LIGT or the texts made
 * from them. The reset before each test covers the account and a few fields of MPLB, and leaves
 * LIGT and the other fields as the last test left them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { CLOUD } from '../account/state';
import { loadGame } from '../load';
import { lig3Clock, prizeGroups } from '../screens/league/prizes';
import { lig2AwardText } from '../screens/league/week';
import { lig2YouIdx } from '../screens/league/weekLayout';
import { getS } from '../shell/storage';
import { showBoard } from './boards/open';
import { prizeLocalScope, prizeScopeStr } from './prizes/terms';
import { MPLB } from './state';
import { LIGT, ligSeritGoster, loadLeagueTop } from './strip/cache';
import { ligSeritRect } from './strip/layout';

loadGame();

const HOUR = 3_600_000;
const NOW = Date.parse('2026-10-02T12:00Z');
const row = (nick: string, rank: number) => ({ uid: `u${rank}`, nick, rank, pts: 50 - rank, car: 'r34' });
/**
 * The argument is spread last and replaces whole fields, so a period given there loses the phase
 * of this one. By default the week began 24 hours ago and ends in 50.
 */
const week = (more: object = {}) => ({
  rulev: 2,
  week: '40',
  serverNow: NOW,
  period: { starts: NOW - 24 * HOUR, ends: NOW + 50 * HOUR, phase: 'open' },
  top: [row('Ada', 1), row('Bora', 2), row('Cem', 3), row('Deniz', 4)],
  ...more,
});

/** The server's next answers; a function waits for its call. */
let answers: object[] = [];
/**
 * Plays two parts: a test puts the function it holds into answers as a marker, and the fetch
 * below, on meeting that marker, replaces it by the function that lets the answer go.
 */
let held: (() => void) | null = null;
vi.stubGlobal('fetch', async () => {
  const answer = answers.shift();
  if (answer !== held) return Response.json(answer);
  await new Promise<void>((release) => (held = release));
  return Response.json({ top: [row('late', 1)], total: 9 });
});

const settle = () => vi.advanceTimersByTimeAsync(1);

async function showWeek(answer: object): Promise<void> {
  answers = [answer];
  showBoard('week');
  await settle();
}

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  Object.assign(CLOUD, { uid: 'player1', token: 'secret' });
  Object.assign(MPLB, { rows: null, you: null, awards: [], err: '' });
});

test.each([
  ['of other rules', { rulev: 1 }],
  ['without an end', { period: { starts: NOW, ends: NOW } }],
  ['with an error', { error: 'closed' }],
])('a week %s is refused, and the rows before stay', async (_, fault) => {
  // The good week comes first so that there are four rows to keep.
  await showWeek(week());
  await showWeek(week(fault));
  expect([MPLB.err, MPLB.rows?.length, MPLB.busy]).toEqual(['Liste alınamadı — tekrar dene.', 4, false]);
});

test('an answer that comes after the board has changed is dropped', async () => {
  held = () => {};
  answers = [held, { top: [], total: 3 }];
  showBoard('global');
  await settle();
  // Only now is this the release function: the request for the global board has reached the stub,
  // which put it there.
  const release = held;
  showBoard('zqr');
  await settle();
  // The late answer carries a row and a total of 9; were it taken, gRows would be filled or cTotal
  // would no longer be 3.
  release();
  await settle();
  expect([MPLB.gRows, MPLB.cTotal, MPLB.busy]).toEqual([null, 3, false]);
});

test('rank 37 stands in the eleventh row, staff behind the listed, and who is listed nowhere else', async () => {
  const slots = [];
  // Four rows are listed. Rank 37 gets index 10, ranks 10 and null get none, and staff gets index
  // 4, right behind the listed, although its rank is 2.
  for (const you of [{ rank: 37 }, { rank: 10 }, { rank: null }, { rank: 2, staff: 1 }]) {
    await showWeek(week({ you }));
    slots.push(lig2YouIdx());
  }
  expect(slots).toEqual([10, null, null, 4]);
});

test('the clock counts down by the server, and waits for the next week', async () => {
  // 26 hours and 5 seconds make one day and 02:00:05. Below, 50 hours make two days and 02:00:00,
  // and once they have passed nothing is left to count.
  await showWeek(week({ period: { starts: NOW + 26 * HOUR + 5000, ends: NOW + 99 * HOUR } }));
  expect(lig3Clock()).toBe('Başlamasına: Gün: 1 · 02:00:05');
  await showWeek(week());
  expect(lig3Clock()).toBe('Sıfırlanma: Gün: 2 · 02:00:00');
  vi.advanceTimersByTime(50 * HOUR);
  expect(lig3Clock()).toBe('Dönem yenileniyor…');
});

test('places behind the podium share a tile when they share a prize', () => {
  const ranges = (prizes: number[]) => prizeGroups(prizes).map(({ from, to }) => `${from}-${to}`);
  // Places 1 to 3 stay apart even at equal prizes, as the second list shows; there, places 4 to 10
  // have no prize and still form one tile.
  expect(ranges([50, 30, 20, 10, 10, 10, 5, 5, 5, 5])).toEqual(['1-1', '2-2', '3-3', '4-6', '7-10']);
  expect(ranges([50, 50, 50])).toEqual(['1-1', '2-2', '3-3', '4-10']);
});

// The third case holds an award with the same status as the first, so it shows that a pause in
// payment outranks that status.
test.each([
  [{ awards: [{ status: 'held', amount: 5 }] }, 'Ödülün incelemede; hakkın korunuyor.'],
  [{ awards: [{ status: 'paid', amount: 50_000, taken: 1 }] }, 'Ödülün hesabına geçti: 🪙 50.000'],
  [{ awards: [{ status: 'held' }], paymentPaused: true }, 'Ödül teslimi geçici olarak bekliyor.'],
  [{ settling: true }, 'Önceki dönem kesinleşiyor.'],
])("last week's prize: %j", async (fields, text) => {
  await showWeek(week(fields));
  expect(lig2AwardText()).toBe(text);
});

test('the strip outlives a restart until the week is over, and a new name in it flashes', async () => {
  const you = { rank: 37, pts: 3 };
  await showWeek(week({ you }));
  expect(LIGT.flash).toBe('');
  // Bora only moves from 2 to 3, and Cem and Deniz drop out; Efe alone is new.
  await showWeek(week({ you, top: [row('Ada', 1), row('Efe', 2), row('Bora', 3)] }));
  expect([LIGT.flash, LIGT.d?.top.map(({ n }) => n)]).toEqual(['Efe', ['Ada', 'Efe', 'Bora']]);

  // Stands for the restart: with the period and the strip gone from memory, loadLeagueTop has to
  // bring the strip back from storage.
  Object.assign(MPLB, { period: null });
  LIGT.d = null;
  loadLeagueTop();
  expect([ligSeritGoster(), getS('zq_ligtop')]).toMatchObject([true, { week: '40', me: { rank: 37 } }]);
  vi.setSystemTime(NOW + 51 * HOUR);
  expect(ligSeritGoster()).toBe(false);
  expect(ligSeritRect()).toEqual({ x: 423.75, y: 211.5, w: 516, h: 37.5 });
});

test("a rating belongs to the first of the day's bands that holds it", () => {
  const bands = [
    { lo: 300, hi: 500 },
    { lo: 500, hi: 700 },
    { lo: 'x', hi: 900 },
  ];
  // 500 lies in the first two bands and goes to the first. 800 fits the third, whose lo is no
  // number and shuts nothing out, and 950 is above them all, which gives −1.
  expect([300, 500, 501, 800, 950].map((rating) => prizeLocalScope(bands, rating))).toEqual([0, 0, 1, 2, -1]);
  expect([prizeScopeStr(bands.slice(0, 2)), prizeScopeStr(null)]).toEqual(['300–500  ·  500–700', '…']);
});
