// Twice a second: wakes a context that has stopped, and takes note of how well the device plays.

import { ev } from '../account/events';
import { guard } from '../core/guard';
import { inBackground, resumeGameAudio, suspendGameAudio } from './context';
import { reportDropouts } from './dropoutReports';
import { HEADROOM } from './outputChain';
import { popkGozle } from './pops/dropoutWatch';
import { ACB, audio, POPK } from './state';

/** Ticks further apart than this mean that the platform stopped the timer. */
const LONGEST_GAP_MS = 1500;
const KICK = { afterMs: 1500, pauseMs: 5000, most: 3 };

/** What was seen before a break says nothing about what comes after it. */
function forgetRun(): void {
  ACB.ct = ACB.poT = ACB.po5T = ACB.pW = -1;
}

/** Starts afresh (sıfırla); for every change between foreground and background. */
export function acBekciSifirla(): void {
  forgetRun();
  ACB.kotuT = ACB.son = POPK.gz.w = -1;
}

function notRunning(w: number): void {
  forgetRun();
  if (ACB.kotuT < 0) ACB.kotuT = w;
  else if (w - ACB.kotuT >= 3000) ev('ac_takili');
  resumeGameAudio();
}

/** Some devices say "running" while their clock stands still. A suspend and a resume get it going. Tells if it kicked. */
function kickIfStopped(ac: AudioContext, w: number): boolean {
  if (ac.currentTime !== ACB.ct) {
    if (ACB.bekle && ACB.ct >= 0) {
      ACB.bekle = false;
      ev('ac_durgunok');
    }
    ACB.ct = ac.currentTime;
    ACB.w = w;
    return false;
  }
  if (w - ACB.w < KICK.afterMs || ACB.tekme >= KICK.most || (ACB.tT >= 0 && w - ACB.tT < KICK.pauseMs)) return false;
  ACB.tekme++;
  ACB.tT = w;
  ACB.ct = ACB.pW = -1;
  ACB.bekle = true;
  ev('ac_durgun');
  suspendGameAudio();
  return true;
}

/** Looks at the mix before the output chain for overload and for samples that are no numbers. */
function checkOutput(): void {
  if (!audio.AC_ANA) return;
  const { an, buf } = audio.AC_ANA;
  let peak = 0;
  for (const side of an) {
    side.getFloatTimeDomainData(buf);
    for (let i = 0; i < buf.length; i++) {
      if (Number.isFinite(buf[i])) peak = Math.max(peak, Math.abs(buf[i]) * HEADROOM);
      else ev('ac_nan');
    }
  }
  if (peak > 1) ev('ac_tepe1');
  if (peak > 1.5) ev('ac_tepe15');
}

/** One round of the watchdog (bekçi), at the monotonic time `w` in ms. */
export function acBekciTik(w: number): void {
  const { AC } = audio;
  if (!AC) return;
  guard(popkGozle, w);
  if (inBackground()) {
    acBekciSifirla();
    return;
  }
  if (ACB.son < 0 || w - ACB.son > LONGEST_GAP_MS) {
    forgetRun();
    ACB.kotuT = -1;
  }
  ACB.son = w;
  if (AC.state !== 'running') {
    if (AC.state !== 'closed') notRunning(w);
    return;
  }
  if (ACB.kotuT >= 0 && w - ACB.kotuT >= 1000) ev('ac_geri');
  ACB.kotuT = -1;
  if (kickIfStopped(AC, w)) return;
  guard(checkOutput);
  reportDropouts(AC, w);
}
