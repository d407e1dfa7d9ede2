/*
 * Tests the reducing of pictures against a fake worker that only records its orders, so a test
 * answers them itself, in the order it likes. The module is imported within each test, after the
 * reset, because it keeps its worker and its open orders at its top level.
 */
import { beforeEach, expect, it, vi } from 'vitest';

const FILE = new Blob(['picture']);
const SIZE = { resizeWidth: 2 };

/** Answers by hand; the last one that was opened. */
class FakeWorker {
  static last: FakeWorker;
  orders: { id: number }[] = [];
  onmessage = (_: unknown): void => {};
  onerror = (): void => {};
  constructor() {
    FakeWorker.last = this;
  }
  postMessage(order: { id: number }): void {
    this.orders.push(order);
  }
  terminate(): void {}
}

beforeEach(() => {
  vi.resetModules();
  vi.stubGlobal('Worker', FakeWorker);
  vi.stubGlobal('createImageBitmap', async () => 'made on the page');
});

it('hands each picture to who ordered it, and tells of one that is broken', async () => {
  const { reducedBitmap } = await import('./reducedBitmap');
  const [first, second, third] = [1, 2, 3].map(() => reducedBitmap(FILE, SIZE));
  // The first order has opened the worker, so `onmessage` is the module's own handler by now.
  const { orders, onmessage } = FakeWorker.last;
  onmessage({ data: { id: orders[1].id, bitmap: 'B' } });
  onmessage({ data: { id: orders[0].id, bitmap: 'A' } });
  onmessage({ data: { id: orders[2].id } });
  expect([await first, await second]).toEqual(['A', 'B']);
  await expect(third).rejects.toThrow();
});

it('does the work on the page where workers are forbidden, also if that shows late', async () => {
  const { reducedBitmap } = await import('./reducedBitmap');
  const waiting = reducedBitmap(FILE, SIZE);
  // This also gives the worker up for good, so the second picture never asks it.
  FakeWorker.last.onerror();
  expect([await waiting, await reducedBitmap(FILE, SIZE)]).toEqual(['made on the page', 'made on the page']);
});
