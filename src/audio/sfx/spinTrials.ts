// Three more wheelspin voices, which only a developer's override selects: plain, growling, and one that grips and lets go.
import { clamp01, lerp } from '../../core/math';
import { retarget } from '../nodes';
import type { SpinVoice } from './spinScream';
import { OVERTONE, type SpinFrame, TYRE_LEVEL, tyreVoice } from './tyreVoice';

/** `hz` is the base, and what spin and engine speed add. */
const TRIALS = [
  { manner: 'plain', hz: [1120, 230, 90], squeal: 0.95, curve: 1.1, rub: 0.7, hiss: 0.26 },
  { manner: 'growl', hz: [930, 170, 60], squeal: 0.8, curve: 1.25, rub: 0.95, hiss: 0.4 },
  { manner: 'stutter', hz: [1180, 160, 0], squeal: 0.9, curve: 1.1, rub: 0.6, hiss: 0.22 },
] as const;

/** Builds (kur) voice 0, 1 or 2. */
export function patCKur(ac: AudioContext, index: number): SpinVoice {
  const trial = TRIALS[index];
  const voice = tyreVoice(ac, 1180, 2500, 26, 3200);
  // Only the growl gets a fifth filter.
  const growl = trial.manner === 'growl' ? voice.arm('lowpass', 170, 1.2) : null;
  const stutters = trial.manner === 'stutter';
  // `phase` counts the growl's throbs or the stutter's grips; no voice uses it for both.
  let [lastSpin, chirp, walk, phase] = [0, 0, 0, 0];

  function growlLevel(spin: number, dt: number): number {
    // A random walk that is pulled back towards zero, so the throbbing wavers without drifting
    // off.
    walk += (Math.random() - 0.5 - 0.8 * walk) * 5 * dt;
    phase += dt * (7 + 4 * spin + 2 * walk);
    // The rectified sine peaks once per whole step of `phase`, so full spin throbs about 11 times
    // a second.
    return spin * (0.55 + 0.45 * Math.abs(Math.sin(Math.PI * phase)));
  }

  /** A light spin grips and lets go many times a second; a heavy one never grips. */
  function gripGate(spin: number, dt: number): number {
    if (!spin || spin >= 0.55) return 1;
    phase += dt * (9 + 13 * spin);
    // At a spin of 0.2 the gate cycles 11.6 times a second, open for 63% of each cycle and at 0.12
    // for the rest. From 0.35 on the closed level rises, reaching 1 at 0.55, so the early return
    // above causes no jump.
    return lerp(phase % 1 < 0.45 + 0.9 * spin ? 1 : 0.12, 1, clamp01((spin - 0.35) / 0.2));
  }

  function tick(now: SpinFrame): void {
    const { t, dt, wet } = now;
    const spin = now.spin > 0.03 ? now.spin : 0;
    // Needs last frame's spin, so it must run before `lastSpin` is updated.
    if (stutters && spin > 0.12 && lastSpin <= 0.12) chirp = 1;
    lastSpin = spin;
    // Dies away in about a seventh of a second.
    chirp = Math.max(0, chirp - 7 * dt);
    const gate = stutters ? gripGate(spin, dt) : 1;
    const hz = trial.hz[0] + trial.hz[1] * now.spin + trial.hz[2] * now.n + 700 * chirp;
    // The chirp is added outside the gate, so a closed grip does not swallow it.
    const squeal = trial.squeal * spin ** trial.curve * gate * (1 - 0.45 * wet) + 0.9 * chirp;

    retarget(voice.squeal.hz, hz, t, 0.03);
    retarget(voice.overtone.hz, OVERTONE * hz, t, 0.03);
    retarget(voice.rub.hz, 280 + 300 * now.spin, t, 0.05);
    retarget(voice.hiss.hz, wet ? 2400 : 3400, t, 0.1);
    retarget(voice.squeal.level, 5.5 * squeal, t, stutters ? 0.006 : 0.015);
    retarget(voice.overtone.level, 2 * squeal, t, stutters ? 0.006 : 0.015);
    retarget(voice.rub.level, 0.22 * trial.rub * spin * (1 - 0.2 * wet) * (0.5 + 0.5 * gate), t, 0.03);
    retarget(voice.hiss.level, 0.05 * (trial.hiss + 1.2 * wet) * spin, t, 0.04);
    if (growl) retarget(growl.level, 0.9 * growlLevel(spin, dt) * (1 - 0.6 * wet), t, 0.02);
    // A chirp still under way holds the output open after the spin has ended.
    retarget(voice.level, spin || chirp ? TYRE_LEVEL * now.audible : 0, t, spin ? 0.015 : 0.03);
  }
  return { tick, stop: voice.stop };
}
