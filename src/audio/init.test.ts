/*
 * Runs the audio start-up, its watchdog and its dropout protection against a fake audio context.
 * Each test launches a fresh set of modules over chosen stored entries, then drives time by hand,
 * through the number passed to the watchdog's tick or the fake context's clock. Results are read
 * from the fake's nodes and state, from local storage and from the recorded events.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FakeContext, useFakeContext } from './testing/fakeContext';

/** The room as at a launch, with these entries stored. */
async function launch(storage: Record<string, string> = {}, Context = FakeContext) {
  // Without the reset, an earlier test's context would still be in the audio state and initAudio
  // would return at once. Storage and the fake context are set before the imports that follow.
  vi.resetModules();
  for (const [key, text] of Object.entries(storage)) localStorage.setItem(key, text);
  useFakeContext(Context);
  const { EVT } = await import('../account/state');
  EVT.on = true;
  const room = {
    ...(await import('./state')),
    ...(await import('./init')),
    ...(await import('./watchdog')),
    ...(await import('./pops/protection')),
  };
  return { ...room, events: EVT.seen, go: (await import('../shell/navigation')).go };
}

beforeEach(() => {
  localStorage.clear();
  // The fake's class is imported once at the top and survives the module reset, so its list of
  // contexts has to be emptied here for opened[0] to be this test's own.
  FakeContext.opened.length = 0;
});
afterEach(() => vi.unstubAllGlobals());

test('the graph is built once, runs at once and is not heard', async () => {
  const { initAudio, audio } = await launch();
  initAudio();
  const [ac] = FakeContext.opened;
  // The context opens within the call, but the graph is built in spare time, so the nodes may be
  // counted only after it has arrived.
  await expect.poll(() => audio.graph).not.toBeNull();
  const built = ac.nodes.length;
  initAudio();
  expect([FakeContext.opened.length, ac.nodes.length]).toEqual([1, built]);
  expect([ac.playing('oscillator').length, ac.playing('player').length]).toEqual([11, 4]);
  // Sources already run at this point, but none may have a path to the device.
  expect(ac.playing().filter((source) => source.reaches(ac.device))).toEqual([]);
});

test('a build that fails closes its context, and the next tap starts afresh', async () => {
  class Refusing extends FakeContext {
    override createBuffer(...size: [number, number, number]) {
      // Only the first context refuses; once the second is opened the list has length 2 and the
      // buffer is made.
      if (FakeContext.opened.length === 1) throw new Error('no memory');
      return super.createBuffer(...size);
    }
  }
  const { initAudio, audio } = await launch({}, Refusing);
  initAudio();
  // The cleared state is what lets the second call past initAudio's early return.
  expect([audio.AC, FakeContext.opened[0].state]).toEqual([null, 'closed']);
  initAudio();
  expect(audio.AC).toBe(FakeContext.opened[1]);
  await expect.poll(() => audio.MOTOR_BUS?.context).toBe(audio.AC);
});

/**
 * Stands for a platform that keeps its own sample rate whatever is asked for.
 */
class FixedRate extends FakeContext {
  override readonly sampleRate = 48000;
}
const daysAgo = (days: number) => Date.now() - days * 86_400_000;

// The rows with 29 and 31 days lie on either side of the age at which stored dropouts stop
// counting.
test.each([
  ['forced on', { zq_ses_hafif: '1' }, FakeContext, 24000, 'acsh_z24'],
  ['refused by the platform', { zq_ses_hafif: '1' }, FixedRate, 48000, 'acsh_zx'],
  ['after recent dropouts', { zq_ses_hafif_oto: `{"v":1,"t":${daysAgo(29)}}` }, FakeContext, 24000, 'acsh_a24'],
  ['after dropouts long ago', { zq_ses_hafif_oto: `{"v":1,"t":${daysAgo(31)}}` }, FakeContext, 48000, 'aclat_n20'],
])('the light profile, %s', async (_, storage, Context, rate, event) => {
  const { initAudio, audio, events } = await launch(storage, Context);
  initAudio();
  expect(audio.noiseBuf?.length).toBe(rate);
  expect(events).toContain(event);
  // A context opened on the way and then given up must be closed, leaving just the one in use.
  expect(FakeContext.opened.filter((ac) => ac.state !== 'closed')).toEqual([audio.AC]);
});

test('a clock that stands still is kicked three times, five seconds apart', async () => {
  const { initAudio, acBekciTik } = await launch();
  initAudio();
  const kicks: number[] = [];
  let now = 0;
  // The replaced suspend records the tick's time and does nothing else. Nothing moves the fake's
  // currentTime, so the clock looks stalled throughout.
  FakeContext.opened[0].suspend = async () => void kicks.push(now);
  for (; now < 40_000; now += 500) acBekciTik(now);
  expect(kicks).toEqual([1500, 6500, 11500]);
});

test('a suspended context is asked to resume, and reported when it stays so', async () => {
  const { initAudio, acBekciTik, events } = await launch();
  initAudio();
  const [ac] = FakeContext.opened;
  const resume = vi.spyOn(ac, 'resume');
  ac.state = 'suspended';
  for (let now = 0; now <= 3000; now += 500) acBekciTik(now);
  ac.state = 'running';
  acBekciTik(3500);
  // Seven ticks pass before the state is set back to running, yet only one resume may be asked
  // for.
  expect(resume).toHaveBeenCalledOnce();
  expect([...events]).toEqual(expect.arrayContaining(['ac_takili', 'ac_geri']));
});

test('dropouts in a race raise the protection step by step, are stored, and are reported', async () => {
  const { initAudio, acBekciTik, POPK, events, go } = await launch();
  vi.stubGlobal('ZQDIAG', undefined);
  vi.stubGlobal('navigator', { userAgent: 'Android 13; SM-A135F', deviceMemory: 4 });
  initAudio();
  go('game');
  const [ac] = FakeContext.opened;
  const stats = { fallbackFramesEvents: 0, fallbackFramesDuration: 0 };
  // The same object is changed in the loop below, so each tick reads the current counts.
  Object.assign(ac, { playoutStats: stats });
  const raisedAt: number[] = [];
  for (let now = 0; now <= 301_000; now += 500) {
    // The context's clock keeps pace with the ticks, half a second each, so that this does not
    // pass for a stalled clock.
    ac.currentTime += 0.5;
    // One dropout a second from 0 to 62 s, 63 in all, followed by about four quiet minutes in
    // which the level must not rise again.
    if (now <= 62_000 && now % 1000 === 0) stats.fallbackFramesEvents++;
    acBekciTik(now);
    if (POPK.lvl > raisedAt.length) raisedAt.push(now);
  }
  expect(raisedAt).toEqual([5000, 15_000, 45_000]);
  expect(localStorage.getItem('zq_pop_koru')).toMatch(/^\{"v":"f4","l":3,"t":\d+\}$/);
  expect([...events]).toEqual(
    expect.arrayContaining(['ac_hfo', 'ac_po2', 'ac_p5_2', 'ad_samsung_m2l0', 'ac_d5_1', 'ax5_lg001003', 'ac_pk3_0']),
  );
});

// A stored level 3 still holds after 13 days and has dropped to 2 after 15. In the last row the
// stored 0 wins over the other switch.
test.each([
  [{ zq_pop_koru: `{"v":"f4","l":3,"t":${daysAgo(13)}}` }, 3, 1],
  [{ zq_pop_koru: `{"v":"f4","l":3,"t":${daysAgo(15)}}` }, 2, 1],
  [{ zq_pop_koru: '{"v":"f3","l":3}' }, 0, 1.2],
  [{ zq_pop_koru: '{"v":"f3","l":1}' }, 1, 1],
  [{ zq_ses_dusuk: '1' }, 1, 1.2],
  [{ zq_ses_dusuk: '1', zq_pop_koru: '0' }, 0, 1.2],
])('stored %j gives protection level %i', async (storage, level, factor) => {
  const { popkSeviye, popkCarpan } = await launch(storage);
  expect([popkSeviye(), popkCarpan()]).toEqual([level, factor]);
});

test('at level 2 pops keep their distance, and five in a second are enough', async () => {
  const { initAudio, popkIzin } = await launch({ zq_pop_koru: '{"v":"f3","l":2}' });
  initAudio();
  // 0.12 comes too soon after 0, while 0.17 passes, so a refusal does not restart the wait. By
  // 0.68 five are granted and 0.85 is refused; at 1.02 the grant at 0 is over a second old, which
  // makes room again.
  const granted = [0, 0.12, 0.17, 0.34, 0.51, 0.68, 0.85, 1.02].map((t) => {
    FakeContext.opened[0].currentTime = t;
    return popkIzin();
  });
  expect(granted).toEqual([true, false, true, true, true, true, false, true]);
});
