/** The thief's rollover on a spike strip, which `taklaOn` switches on. */

import { between, spread } from '../../../core/random';
import { A3D } from '../../../crash3d/models';
import { donusum2D } from '../../../crash3d/pose';
import { taklaKur } from '../../../crash3d/timeline/choice';
import { TONE } from '../../../drive/tone';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { _L } from '../../../i18n/text';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { showMsg } from '../../../vehicle/message';
import { shakeAtLeast } from '../../../vehicle/motion';
import { fling, msnSparks } from '../effects';
import { msnEv } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import { bodyMiddle, pivotDrop, wheelbaseOf } from './frame';
import { drawFlash } from './marks';
import { kzs } from './sound';
import type { ThiefRoll } from './types';

/** His car's wheelbase, m. */
const WHEELBASE = 2.6;
const SQUEAL_AT = 0.12;
/**
 * `puffSmoke` fills the same list but stops at 18, so it adds nothing while the roll keeps more
 * puffs than that alive.
 */
const MOST_PUFFS = 22;
const WRECKAGE = ['#101214', '#c9ced6', '#16181c', '#8a9099', '#1b1d20', '#e9edf2'];

/** The name of the model that a thief's car would crash as. */
export function msn3dAd({ car, skin }: Traffic): string | null {
  if (skin !== car) return null;
  return car === 'rx7' ? 'suclu' : car === 'supra' ? 'supra' : null;
}

/**
 * Nothing replaces `pz` later: the tick only calls `poz` with the new time, so smoke and drawing
 * rely on `poz` refreshing the object it returned for 0.
 */
export function msnTaklaBasla(): void {
  const { tr } = MSN;
  if (!MSN_CFG.taklaOn || !tr) return;
  const st = taklaKur('yan', { ad: msn3dAd(tr) ?? 'suclu' });
  MSN.tk = { on: true, t: 0, st, pz: st.poz(0), tr, tem: st.temaslar(), ti: 0, smT: 0, d3: false };
  msnEv('takla');
}

/** The first piece is a wheel. */
function loseControl(tr: Traffic): void {
  kzs('carpma', 0.85);
  kzs('cam', 0.6);
  showMsg(_L('🌀 Şüpheli kontrolü kaybetti!'), TONE.warn, 2.2);
  shakeAtLeast(0.9);
  // `kal` makes `msnFxTick` move these pieces along the road and keep them past the usual
  // lifetime.
  for (const [i, col] of WRECKAGE.entries()) {
    fling({
      ...{ kal: true, tek: i === 0, col, wp: trfPos(tr) + between(0, 4), vw: tr.v * between(0.3, 0.8) },
      ...{ x: 0, y: -between(8, 24), vx: 0, vy: -between(120, 300), vr: spread(10) },
      ...(i ? { w: between(6, 14), h: between(2, 5) } : { w: 16, h: 16 }),
    });
  }
}

function smoke(roll: ThiefRoll, dt: number): void {
  const { sm } = MSN.fx;
  // `smT` carries the fraction of a puff between frames, so the rate does not depend on frame
  // length: with `duman` 1 and a `dt` of 0.1 it gains 1.5, which gives one puff and leaves 0.5.
  for (roll.smT += 15 * roll.pz.duman * dt; roll.smT >= 1; roll.smT--) {
    // A puff refused here is still paid off by the loop's `smT--`, so a full list builds up no
    // debt that would burst out later.
    if (sm.length >= MOST_PUFFS) continue;
    const at = { x: between(-34, 26), y: -between(10, 22) - 14 * roll.pz.h };
    sm.push({
      ...at,
      vx: -between(22, 62),
      vy: -between(32, 56),
      r: between(5, 9),
      life: 0,
      max: between(1, 1.6),
      dust: false,
    });
  }
}

export function msnTaklaTick(dt: number): void {
  const { tk: roll } = MSN;
  if (!roll?.on) return;
  const before = roll.t;
  roll.t += dt;
  roll.on = !roll.st.poz(roll.t).bitti;
  MSN.rot = 0;
  // Comparing the times before and after the step fires each cue once, however long the frame: a
  // step from 0.11 to 0.13 squeals, the next one does not.
  if (before < SQUEAL_AT && roll.t >= SQUEAL_AT) kzs('lastik', 0.9);
  if (before < roll.st.TK.T1 && roll.t >= roll.st.TK.T1) loseControl(roll.tr);
  // A long step can pass several landings, and each gets its sound. Past the last one `tem[ti]` is
  // undefined, the comparison is false and the loop ends.
  for (; roll.t >= roll.tem[roll.ti]; roll.ti++) {
    kzs('takla', roll.ti ? 0.7 : 0.9);
    msnSparks(8, between(-50, 40), -4);
    shakeAtLeast(0.5);
  }
  smoke(roll, dt);
}

/** Transforms his car's picture, in its own frame; to nothing while a model stands for it. True if it has. */
export function msnTaklaXf(tr: Traffic, ts: number, C: Car): boolean {
  const { tk: roll } = MSN;
  if (roll?.tr !== tr || roll.pz.faz === 'yok') return false;
  // `msnTaklaFx` reads this choice, so it has to run after this in a frame, or picture and model
  // could both show, or neither.
  roll.d3 = roll.t >= roll.st.TK.T1 && A3D.hazir(roll.st.ad);
  if (roll.d3) shell.ctx.scale(0, 0);
  else donusum2D(shell.ctx, roll.pz, bodyMiddle(C) * ts, pivotDrop(C) * ts, (wheelbaseOf(C) * ts) / WHEELBASE);
  return true;
}

/** In camera space: the middle of his car on the road, and its scale. */
export function msnTaklaFx(gx: number, gy: number, k: number): void {
  if (!MSN.tk) return;
  const { d3, st, pz, tr } = MSN.tk;
  if (d3) A3D.ciz3D(st.ad, pz, { gx, gy, k, tr });
  // As `flash` falls from 1 to 0 the size grows from 46 to 86 times `k` while the strength fades
  // from 0.75 to nothing.
  drawFlash(gx, gy - 14 * k, (46 + 40 * (1 - pz.flash)) * k, 0.75 * pz.flash);
}
