/** The plane's engines in the mission: heard from the player's car as long as there is a plane. */

import { sfxOut } from '../../../../audio/buses';
import { sndTarget } from '../../../../audio/nodes';
import { Recordings } from '../../../../audio/recordings';
import { audio } from '../../../../audio/state';
import { guard } from '../../../../core/guard';
import { clamp } from '../../../../core/math';
import { S } from '../../../../vehicle/state';
import { kuSinSes } from '../../flight/final/tracks';
import { KU } from '../../state';
import { PlaneEngines } from './voice';

/** Metres from the tail to where the engines are heard from, and the distance at which they are faint. */
const HEARD = { from: 11, faint: 600, faintest: 0.15 };
/** They step back behind the radio. */
const UNDER_RADIO = 0.55;

/** Four turboprops from near and from afar. */
export const KU_MOTOR_KAYIT = new Recordings({ yakin: 'cargo/motor_yakin.ogg', uzak: 'cargo/motor_uzak.ogg' });

const LOOPS = ['yakin', 'uzak'] as const;

/** The running engines, which start when there is sound. */
function kuSesKur(): PlaneEngines | null {
  const { AC } = audio;
  const out = sfxOut();
  if (!KU.ses && AC && out) KU.ses = new PlaneEngines(AC, out);
  return KU.ses;
}

export function kuSesDur(): void {
  const { ses } = KU;
  KU.ses = null;
  if (ses) guard(() => ses.stop());
}

export function kuSesTick(): void {
  const { P, ph } = KU;
  const won = ph === 'zafer';
  if (!P || KU.wr || (KU.res && !won)) {
    if (!won) kuSesDur();
    return;
  }
  const engines = kuSesKur();
  if (!engines) return;
  for (const name of LOOPS) {
    const recording = KU_MOTOR_KAYIT.get(name);
    if (recording) engines.addLoop(name, recording);
  }
  if (won) {
    engines.set({ thr: 1, v: P.v, yak: 1, z: kuSinSes() });
    return;
  }
  const distance = Math.abs(P.x + HEARD.from - S.dist);
  const near = clamp(1 - distance / HEARD.faint, HEARD.faintest, 1);
  engines.set({ thr: P.thr, v: P.v, yak: near * (KU.pm ? UNDER_RADIO : 1) });
}

/** The plane's engines fall back, once it has escaped. */
export function kuSesKopus(): void {
  const { ses } = KU;
  const { AC } = audio;
  if (ses && AC) guard(sndTarget, ses.m.gain, 0.32, AC.currentTime, 0.1);
}
