/*
 * Plays chases in steps of 0.05 s against a fake audio context and made-up recordings. Each step
 * moves the clocks, then fetches one clip, then ticks megaphone, line timer, chatter and sirens;
 * the tests compare the chase's log of lines, or the values that audio parameters are heading for.
 * All tests share MSN and the fake context, so the state is put back before each one.
 */
import { existsSync } from 'node:fs';
import { beforeEach, expect, it, vi } from 'vitest';
import { FakeSource, targetOf } from '../../../audio/testing/fakeContext';
import { startRig } from '../../../audio/testing/rig';
import { placeTraffic } from '../../../drive/traffic';
import { releaseScopes } from '../../../shell/cache';
import { S } from '../../../vehicle/state';
import { newChaseCar } from '../cars';
import { msnLeave } from '../start';
import { freshChase, MSN } from '../state';
import { msnAnnCancel, msnAnnStart, msnApproachTick, msnPmTick } from './calls';
import { msnChatTick } from './chatter';
import { msnClipLength, msnClipsInit } from './radio';
import { clipFile, MSN_CLIPS } from './script.data';
import { msnSirenStart, msnSirenStart2, msnSirenStop, msnSirenTick, msnSirToggle } from './siren';

const files = vi.hoisted(() => ({ come: true }));

/** A unit's call lasts 2 s, every other line 1.5 s. */
vi.mock('../../../audio/recordings', () => ({
  fetchRecording: (_: unknown, file: string, use: (recording: object) => void) =>
    files.come && use({ duration: file.endsWith('q.ogg') ? 2 : 1.5 }),
}));

const { ac } = startRig();
const STEP = 0.05;

/**
 * The sirens tick last, so a line that begins in a step already ducks them in that step.
 */
function pass(seconds: number, near = false): void {
  for (let step = 0; step < Math.round(seconds / STEP); step++) {
    S.time += STEP;
    MSN.t += STEP;
    msnClipsInit();
    msnApproachTick(STEP, near);
    msnPmTick(STEP);
    msnChatTick(STEP);
    msnSirenTick(STEP);
  }
}

const lines = () => MSN.log.ph.map(([name]) => name);

// Releasing the scope drops the decoded clips, so each test fetches from the first clip again.
// Sirens and radio are stopped through the references in MSN, hence before the fresh state is
// written over it.
beforeEach(() => {
  files.come = true;
  releaseScopes('offChip');
  msnSirenStop();
  msnAnnCancel(true);
  Object.assign(MSN, freshChase(), { ph: 'follow', sirOff: false });
});

it('every line has its recording', () => {
  expect(Object.keys(MSN_CLIPS).filter((id) => !existsSync(`public/assets/${clipFile(id)}`))).toEqual([]);
});

it('the chatter begins 4 s into the pursuit, answers after a pause, and goes on by its table', () => {
  MSN.ph = 'radio';
  pass(3);
  Object.assign(MSN, { ph: 'chase', t: 0 });
  pass(25);
  expect(lines()).toEqual(['chat:c0q', 'chat:c0a', 'chat:c1q', 'chat:c1a', 'chat:c2q']);
  // The last argument counts digits, not seconds: 0.4 accepts a difference of up to about 0.2 s.
  // The answer is due 2.35 s after its call, which is the 2 s clip and the pause.
  for (const [i, due] of [4, 6.35, 14.6, 16.95, 24.1].entries()) expect(MSN.log.ph[i][1]).toBeCloseTo(due, 0.4);
});

// The return after 1 s away is too early and makes no call. The one during the announcement is
// silent but still uses up call 1, so the next is call 2, which is `a2`. The exchange cut at 5 s
// had no answer yet and therefore starts over with `c0q`.
it('the megaphone cuts the chatter, calls again only after 1.5 s away, and yields to the announcement of a PIT', () => {
  pass(5);
  pass(1, true);
  pass(1);
  pass(1, true);
  pass(1.6);
  msnAnnStart('pit');
  pass(1, true);
  msnAnnCancel();
  pass(2);
  pass(12, true);
  expect(lines()).toEqual(['chat:c0q', 'apn:a0', 'anons', 'apn:a2', 'chat:c0q', 'chat:c0a']);
});

it('a line whose recording was released and does not come again is a hiss, which a cancel ends', () => {
  // One clip is fetched in each step, in the order of the table, so four steps bring a0 to a3.
  pass(4 * STEP);
  expect(msnClipLength('a2')).toBe(1.5);
  files.come = false;
  releaseScopes('offChip');
  const before = ac.nodes.length;
  msnAnnStart('pit');
  expect([MSN.radio?.until, MSN.radio?.src?.loop]).toEqual([expect.closeTo(S.time + 2.4), true]);
  msnAnnCancel(true);
  const sources = ac.nodes.slice(before).filter((node) => node instanceof FakeSource);
  // Two sources, the click and the looping hiss. The click has its end set when it starts; the
  // hiss gets one only from the cancel, which is silent and so adds no third source.
  expect(sources.map(({ stopAt }) => Number.isFinite(stopAt))).toEqual([true, true]);
});

it("the own siren rises near the thief, a partner's fades and shifts with his distance, and both duck under the radio", () => {
  const [thief, partner] = [newChaseCar('rx7', 0, S.dist + 100, 1, 0), newChaseCar('rx7', 0, S.dist - 40, 0, 0)];
  MSN.tr = thief;
  MSN.npc = [{ tr: partner, slot: 0, ahead: 0, st: 'trail', tgt: 0, lcCd: 0, lcT: 0, mode: null }];
  msnSirenStart();
  msnSirenStart2();
  const { sir, sir2 } = MSN;
  if (!sir || !sir2) throw new Error('no siren');
  const targets = () => [sir.lvl.gain, sir.lp.frequency, sir2.lvl.gain, sir2.car.detune, sir.bus.gain].map(targetOf);
  pass(STEP);
  expect(targets()).toEqual([0.085, 5200, expect.closeTo(0.04), 0, 1]);
  placeTraffic(thief, S.dist + 20, 0);
  placeTraffic(partner, S.dist - 30, 0);
  pass(STEP, true);
  // The partner came 10 m nearer within one step, or 200 m/s. The limit of 45 m/s holds the shift
  // to 1200 · log2(343 / (343 − 45)), about 243 cents. Passing `near` sets off the megaphone,
  // which ducks the siren to 0.447.
  expect(targets()).toEqual([0.125, 6500, 0.05, expect.closeTo(243, 0), 0.447]);

  msnSirToggle();
  msnSirenStart();
  // While the switch is off no voice can be made, so the extra start changes nothing. `sir` still
  // points to the stopped voice, whose bus must be heading for silence.
  expect([MSN.sir, MSN.sir2, targetOf(sir.bus.gain)]).toEqual([null, null, 0]);
  msnSirToggle();
  expect([MSN.sir?.mode, MSN.sir2?.mode]).toEqual(['wail', 'yelp']);
  msnLeave();
  expect([MSN.sir, MSN.sir2, MSN.radio]).toEqual([null, null, null]);
});
