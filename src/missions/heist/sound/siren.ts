/** The heist's two sirens, each heard from one of the two nearest police cars. */

import { type Seconds, sndTarget } from '../../../audio/nodes';
import { MSN_SIREN, msnSirBuild, msnSirCycleTick, msnSirKill } from '../../../audio/sfx/siren';
import { guard } from '../../../core/guard';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { type Earshot, placeSiren, SIREN_STEERED_EVERY } from '../../placedSiren';
import { MSN3 } from '../state';
import { MSN3_CFG } from '../tuning.data';
import type { Cop, Phase, SirenVoice } from '../types';

const EARSHOT: Earshot = { gain: 0.1, d0: 10, lpMax: 6500, lpMin: 3000, lpD: 80, c: 343, vrMax: 45 };
const STOPPED_LEVEL = 0.4;
/** The level under a radio balloon. */
const DUCK = 0.447;
const HEARD_IN: readonly Phase[] = ['fren', 'drop', 'pull', 'release'];

/** The voices begin a step of the cycle apart. */
function newVoice(step: 0 | 1): SirenVoice[] {
  const voice = guard(msnSirBuild, MSN_SIREN.cycle[step][0], step);
  if (!voice) return [];
  voice.lvl.gain.value = 0;
  return [{ ...voice, acc: 0, pd: -1, cop: null }];
}

export function msn3SirenStart(): void {
  if (!MSN3.sir.length && !MSN3.sirOff) MSN3.sir = [...newVoice(0), ...newVoice(1)];
}

export function msn3SirenStop(): void {
  for (const voice of MSN3.sir) guard(msnSirKill, voice);
  MSN3.sir = [];
}

/** The siren's switch on the HUD. It holds for the rest of the heist. */
export function msn3SirToggle(): void {
  MSN3.sirOff = !MSN3.sirOff;
  if (MSN3.sirOff) msn3SirenStop();
  else if (HEARD_IN.includes(MSN3.ph)) msn3SirenStart();
}

const distanceTo = (cop: Cop): number => Math.abs(trfPos(cop.tr) - S.dist);

/** The nearest intact police car, but for one that another voice has. */
function nearestCop(except: Cop | null): Cop | null {
  let nearest: Cop | null = null;
  for (const cop of MSN3.cops) {
    if (cop.crashed || cop === except) continue;
    if (!nearest || distanceTo(cop) < distanceTo(nearest)) nearest = cop;
  }
  return nearest;
}

function follow(voice: SirenVoice, cop: Cop | null): void {
  const t = voice.bus.context.currentTime;
  if (!cop) {
    sndTarget(voice.lvl.gain, 0, t, 0.1);
    return;
  }
  if (voice.cop !== cop) voice.pd = -1;
  voice.cop = cop;
  placeSiren(voice, distanceTo(cop), EARSHOT, (cop.stopped ? STOPPED_LEVEL : 1) * MSN3_CFG.sirenK);
  sndTarget(voice.bus.gain, MSN3.pm ? DUCK : 1, t, 0.1);
}

export function msn3SirenTick(dt: Seconds): void {
  if (HEARD_IN.includes(MSN3.ph)) msn3SirenStart();
  const { sir } = MSN3;
  for (let i = 0; i < sir.length; i++) {
    const voice = sir[i];
    msnSirCycleTick(voice, dt);
    voice.acc += dt;
    if (voice.acc < SIREN_STEERED_EVERY) continue;
    const nearest = nearestCop(null);
    follow(voice, i === 0 ? nearest : nearest && nearestCop(nearest));
    voice.acc = 0;
  }
}
