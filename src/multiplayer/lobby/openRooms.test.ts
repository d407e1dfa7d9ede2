/*
 * Runs the paged room list on fake timers against a stubbed `fetch`, which notes the cursor of
 * each request and hands out the prepared pages in turn. `look` plays the part of the screen by
 * calling `keepRoomsFresh` once a second.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MPL } from '../../drive/netRace';
import { go } from '../../shell/navigation';
import { keepRoomsFresh, showRoomsFromTop } from './openRooms';

/**
 * The null `mt` makes the loader fill in its own value, seen as 9999 in the first test.
 */
const room = (code: string) => ({ code, name: code, lock: false, n: 1, mt: null, who: [] });
const asked: string[] = [];
/** The next answers: a page, or a failure. */
let pages: (object | null)[] = [];

vi.stubGlobal('fetch', async (url: string) => {
  asked.push(/after=(\w*)/.exec(url)?.[1] ?? '?');
  const page = pages.shift();
  return page ? Response.json(page) : Response.error();
});

/** Looks at the list for so many seconds. */
async function look(seconds: number): Promise<void> {
  // `look(3)` calls four times over three seconds; the last advance, by 0, only lets pending
  // answers settle.
  for (let i = 0; i <= seconds; i++) {
    keepRoomsFresh(Math.max(0, MPL.rooms.length * 44 - 326));
    await vi.advanceTimersByTimeAsync(i < seconds ? 1000 : 0);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  asked.length = 0;
  const closed = { rooms: [], roomsNext: '', roomsScroll: 0, roomsAt: 0, roomsRetry: 0, roomsBusy: false };
  Object.assign(MPL, closed, { roomsErr: false, roomsOk: false, showRooms: true });
  go('mplobby');
});

test('pages follow until the list is longer than the view; the first replaces them all after 10 s', async () => {
  pages = [
    { rooms: ['aaaa', 'bbbb'].map(room), next: 'b' },
    { rooms: ['bbbb', 'cccc'].map(room), next: '' },
    { rooms: [room('dddd')], next: '' },
  ];
  await look(3);
  expect([asked, MPL.rooms.map(({ code, mt }) => [code, mt])]).toEqual([
    ['', 'b'],
    [
      ['aaaa', 9999],
      ['bbbb', 9999],
      ['cccc', 9999],
    ],
  ]);
  // The second page was asked for at 1 s, so the refresh falls due at 11 s, and this look ends at
  // 12.
  await look(9);
  expect([asked.length, MPL.rooms.map(({ code }) => code)]).toEqual([3, ['dddd']]);
});

test('after a failure even the button waits 10 s, and the list comes back by itself after 20 s', async () => {
  pages = [null, { rooms: [room('aaaa')] }];
  await look(5);
  // This comes at 5 s, inside the 10 s pause, so no request goes out.
  showRoomsFromTop();
  await look(10);
  expect([asked.length, MPL.roomsErr]).toEqual([1, true]);
  await look(6);
  expect([asked.length, MPL.roomsErr, MPL.rooms.length]).toEqual([2, false, 1]);
});
