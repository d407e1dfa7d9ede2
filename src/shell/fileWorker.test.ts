/*
 * Drives the page's side of the file worker with a fake `Worker`, `XMLHttpRequest` and
 * `createImageBitmap`, so that a test decides when an order is answered and whether a file loads.
 * Each test imports a fresh module, orders something, and then answers or fails through
 * `FakeWorker.last`. A picture that reads 'made on the page' tells that the worker was bypassed.
 */
import { resolveObjectURL } from 'node:buffer';
import { beforeEach, describe, expect, it, vi } from 'vitest';

const FILE = new Blob(['picture']);

interface Sent {
  id: number;
  wanted: { file: string | Blob };
}

/** Answers by hand; the last one that was opened. */
class FakeWorker {
  static last: FakeWorker;
  orders: Sent[] = [];
  /**
   * The module puts its own handlers over these two when it opens the worker.
   */
  onmessage = (_: unknown): void => {};
  onerror = (): void => {};
  constructor(readonly url: string) {
    FakeWorker.last = this;
  }
  postMessage(orders: Sent[]): void {
    // Messages run on in one list, so a place counts from the worker's first order.
    this.orders.push(...orders);
  }
  terminate(): void {}
  /** To the order at a place, or to the last. */
  answer(found?: unknown, place = this.orders.length - 1): void {
    this.onmessage({ data: { id: this.orders[place].id, found } });
  }
}

/**
 * A timer's turn comes after the waiting microtasks, among them the one that sends the orders.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

/** The addresses that have been opened. */
let opened: string[] = [];

/** A line on which files can be loaded, or can't. */
function setLine(status: number): void {
  opened = [];
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = status;
      response = FILE;
      onloadend = () => {};
      open(_: string, url: string): void {
        opened.push(url);
      }
      send(): void {
        this.onloadend();
      }
    },
  );
}

beforeEach(() => {
  // The worker, its waiting orders and what it has proved able to do are module variables, and
  // would carry over into the next test.
  vi.resetModules();
  vi.stubGlobal('Worker', FakeWorker);
  vi.stubGlobal('document', { baseURI: 'http://game/play' });
  vi.stubGlobal('createImageBitmap', async () => 'made on the page');
  setLine(404);
});

const load = () => import('./fileWorker');

it('hands each picture to who ordered it, and tells of one that is broken', async () => {
  const { decodePicture } = await load();
  const [first, second, third] = [1, 2, 3].map(() => decodePicture(FILE));
  await settled();
  const { last } = FakeWorker;
  last.answer('B', 1);
  last.answer('A', 0);
  // The other two answers have shown that the worker can decode, so this failure is passed on and
  // not tried again on the page.
  last.answer(undefined, 2);
  expect([await first, await second]).toEqual(['A', 'B']);
  await expect(third).rejects.toThrow();
});

it('does the work on the page where workers are forbidden, also if that shows late', async () => {
  const { decodePicture } = await load();
  const waiting = decodePicture(FILE);
  // This comes before the order has even been sent; it still waits in the module, which then does
  // it itself.
  FakeWorker.last.onerror();
  expect([await waiting, await decodePicture(FILE)]).toEqual(['made on the page', 'made on the page']);
});

it('does without a worker that can decode nothing', async () => {
  const { decodePicture } = await load();
  const pictures = [decodePicture(FILE), decodePicture(FILE)];
  await settled();
  const { last } = FakeWorker;
  last.answer(undefined, 0);
  last.answer(undefined, 1);
  // The third picture is ordered before the two failures are handled, so it is still given to the
  // worker and moves to the page with the others.
  expect(await Promise.all([...pictures, decodePicture(FILE)])).toEqual(Array(3).fill('made on the page'));
});

it('does without a worker that has ended silently, but not without one that has long to load', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const page = { baseURI: 'http://game/play', hidden: false };
  vi.stubGlobal('document', page);
  const { decodePicture } = await load();
  const waiting = decodePicture(FILE);
  await vi.advanceTimersByTimeAsync(10_000);
  const { orders } = FakeWorker.last;
  // Ten silent seconds bring the empty file, of size 0, as a question whether the worker lives.
  expect(orders.map(({ wanted: { file } }) => (file as Blob).size)).toEqual([FILE.size, 0]);
  FakeWorker.last.answer(new Blob());
  await vi.advanceTimersByTimeAsync(10_000);
  page.hidden = true;
  await vi.advanceTimersByTimeAsync(60_000);
  void decodePicture(FILE);
  await vi.advanceTimersByTimeAsync(0);
  // Two pictures and two empty files: the hidden minute has added none. The count stands at 10,
  // and five more seconds in view end the worker.
  expect(orders).toHaveLength(4);
  page.hidden = false;
  await vi.advanceTimersByTimeAsync(5000);
  expect(await waiting).toBe('made on the page');
  vi.useRealTimers();
});

describe('a file', () => {
  it('is looked for by the worker in the folder of the page', async () => {
    setLine(200);
    const { fetchFile } = await load();
    const file = fetchFile('assets/a.webp?v=1', 8000);
    await settled();
    const { url, orders, onmessage } = FakeWorker.last;
    const code = await resolveObjectURL(url)!.text();
    // The local `onmessage` catches the handler that the worker's code assigns, so that code runs
    // here, with the faked request.
    const work = new Function('postMessage', `let onmessage; ${code} return onmessage;`);
    work((data: unknown) => onmessage({ data }))({ data: orders });
    expect(await file).toBe(FILE);
    expect(opened).toEqual(['http://game/assets/a.webp?v=1']);
  });

  it('that only the page can read is loaded by the page, and decoded by the worker', async () => {
    setLine(0);
    const { fetchPicture } = await load();
    for (const place of [1, 2]) {
      const picture = fetchPicture('a.webp', 8000);
      await settled();
      // The worker is asked for the first file only; after that it gets them from the page.
      if (place === 1) FakeWorker.last.answer();
      await settled();
      // Place 0 held the file's name, which the worker failed to read; places 1 and 2 hold the
      // blob that the page loaded.
      expect(FakeWorker.last.orders[place].wanted.file).toBe(FILE);
      FakeWorker.last.answer('picture');
      expect(await picture).toBe('picture');
    }
  });

  it('that nobody can read has failed, and the worker is asked for the next one', async () => {
    const { fetchFile } = await load();
    const missing = fetchFile('a.webp', 8000);
    missing.catch(() => {});
    await settled();
    FakeWorker.last.answer();
    await expect(missing).rejects.toThrow();
    void fetchFile('b.webp', 8000);
    await settled();
    // As the page failed too, nothing was learnt about the worker's reading, and it gets the next
    // name.
    expect(FakeWorker.last.orders[1].wanted.file).toBe('b.webp');
  });
});
