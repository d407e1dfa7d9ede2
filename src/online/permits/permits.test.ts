/*
 * Checks the gate and the outbox through their public functions, with a hand-set clock and a
 * variable as storage. Gate tests get a bound gate from a helper whose receipts pass through a
 * fresh ticket unless a test holds one back. Reopening from the stored value plays a restart.
 * Steps within a test build on one another, so their order matters.
 */
import { describe, expect, test } from 'vitest';
import { createHybrid, createResultOutbox } from '.';

const PERMIT = 'permit-00001';
const RECEIPT = { ok: 1, uid: 'ada', epoch: 1, sequence: 1, completed: 0, checkpoint: 0, gracePermit: true };

/**
 * A saved state that already names ada and epoch 1 makes `bind` return early, so a restart keeps
 * its counters and its stopped flag.
 */
function boundGate(saved?: unknown) {
  const device = { now: 0, full: false, stored: saved };
  const persist = (state: object) => {
    if (device.full) throw new Error('full');
    device.stored = state;
  };
  const gate = createHybrid({ clock: () => device.now, persist, saved });
  gate.bind('ada', 1);
  return { gate, device, hear: (change = {}) => gate.accept({ ...RECEIPT, ...change }, gate.ticket()) };
}

describe('the gate', () => {
  test('starts races online, one more in grace, and none after a restart', () => {
    const { gate, device, hear } = boundGate();
    hear();
    // This id has 11 characters, one below the minimum. The refusal comes after `decision` has
    // passed, so it uses up nothing.
    expect(gate.start('too-short-1')).toEqual({ ok: false, reason: 'permit_required' });
    expect(gate.start(PERMIT)).toEqual({ ok: true, id: PERMIT, mode: 'online' });
    expect(gate.decision()).toMatchObject({ reason: 'already_running' });
    expect(gate.finish(PERMIT, { counted: false })).toEqual({ ok: true, pending: true, id: PERMIT, epoch: 1 });
    expect(boundGate(device.stored).gate.decision()).toMatchObject({ reason: 'connection_required' });

    gate.disconnect();
    // The receipt is 100 s old: within the 300 s of grace, which this one start then spends.
    device.now = 100_000;
    expect(gate.start(PERMIT)).toMatchObject({ mode: 'grace' });
    gate.finish(PERMIT);
    expect([gate.decision(), gate.snapshot().count]).toEqual([{ ok: false, reason: 'connection_required' }, 1]);
    gate.stop();
    gate.bind('ada', 1);
    expect([hear({ sequence: 2, completed: 1 }), gate.decision()]).toMatchObject([
      false,
      { reason: 'session_replaced' },
    ]);
  });

  // Races are compared in blocks of four: 7 and 4 both fall in block 1, so a start is allowed,
  // while 8 falls in block 2 and must wait for a checkpoint.
  test.each([
    [3, 0, true],
    [4, 0, false],
    [7, 4, true],
    [8, 4, false],
  ])('with %i races and %i confirmed a start is allowed: %s', (completed, checkpoint, allowed) => {
    const { gate, hear } = boundGate();
    hear({ completed, checkpoint });
    expect(gate.decision().ok).toBe(allowed);
  });

  test('refuses a receipt that is replayed, foreign, old or void', () => {
    const { gate, device, hear } = boundGate();
    const wrong = [{ sequence: 0 }, { gracePermit: 1 }, { uid: 'bob' }, { epoch: 2 }, { checkpoint: 1 }];
    expect(wrong.filter(hear)).toEqual([]);
    // Sequence 5 is ahead of the stored one, so only the ticket can cause the refusal: its
    // generation, its age of 20,001 ms, a clock that ran backwards, or a sequence that another
    // receipt has moved on.
    for (const spoil of [() => gate.disconnect(), () => (device.now += 20_001), () => device.now--, () => hear()]) {
      const ticket = gate.ticket();
      spoil();
      expect(gate.accept({ ...RECEIPT, sequence: 5 }, ticket)).toBe(false);
    }
  });

  test('changes nothing that it cannot store, and refuses a corrupt state', () => {
    const { gate, device, hear } = boundGate();
    hear();
    gate.start(PERMIT);
    const before = gate.snapshot();
    device.full = true;
    expect([gate.finish(PERMIT), hear({ sequence: 2 })]).toMatchObject([{ reason: 'storage_error' }, false]);
    expect(gate.snapshot()).toEqual(before);
    for (const saved of [[], 'x', { uid: 'Ada' }, { checkpoint: 1 }, { seq: 0.5 }, { stopped: 1 }]) {
      expect(() => boundGate(saved)).toThrow('state_corrupt');
    }
  });
});

test('the outbox keeps each result once, until a receipt accepts it by name', () => {
  let stored: unknown;
  const open = () => createResultOutbox({ load: () => stored, persist: (rows) => (stored = rows) });
  const row = { uid: 'ada', epoch: 1, id: PERMIT, result: { time: 9 } };
  const outbox = open();
  expect([outbox.put(row), outbox.put(row)]).toEqual([true, false]);
  expect(() => outbox.put({ ...row, result: {} })).toThrow('result_changed');
  expect(() => outbox.put({ ...row, result: [] })).toThrow('result_invalid');
  // Changes only a copy; the next line shows that neither the outbox nor its storage noticed.
  outbox.pending('ada')[0].result.time = 1;
  expect([outbox.pending('ada'), open().pending('ada'), outbox.pending('bob')]).toEqual([[row], [row], []]);

  // Epoch is part of the key, so these 127 rows join the first and fill the outbox to 128.
  for (let epoch = 2; epoch <= 128; epoch++) outbox.put({ ...row, epoch });
  expect(() => outbox.put({ ...row, epoch: 129 })).toThrow('outbox_full');
  expect([1, true, true].map((accepted) => outbox.acknowledge({ ...row, accepted }))).toEqual([false, true, false]);
  expect(open().size()).toBe(127);
  stored = [row, row];
  expect(open).toThrow('outbox_corrupt');
});
