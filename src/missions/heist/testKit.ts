/** For the heist's tests and tools: a heist without the service, traffic or physics. */

import { FRAME } from '../../career/testKit';
import { LNS } from '../../drive/lanes';
import { ML } from '../../drive/loading';
import { leaveModes } from '../../drive/mode';
import { placeTraffic } from '../../drive/traffic';
import { S } from '../../vehicle/state';
import { GOREV } from '../state';
import { msn3PullStart } from './container/pull';
import { msn3Start } from './start';
import { MSN3 } from './state';
import { msn3Tick } from './tick';
import type { Convoy } from './types';

/** Starts a heist, past its loading screen, as if the server had opened a run. */
export function startHeist(): void {
  leaveModes();
  GOREV.oturum = { sid: 'run', gun: '', gorev: 'konteyner', tip: 'tam', sev: -1, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  msn3Start();
  ML.on = false;
}

export function convoy(): Convoy {
  if (!MSN3.K) throw new Error('no heist runs');
  return MSN3.K;
}

/** The heist alone goes on, in whole frames; the player keeps his speed. */
export function hold(seconds: number, each = () => {}): void {
  for (let frame = 0; frame < Math.round(seconds / FRAME); frame++) {
    S.time += FRAME;
    S.dist += S.speed * FRAME;
    each();
    msn3Tick(FRAME);
  }
}

/** The crew drags the container along an empty road, the player in lane 1 and his partner in lane 3. */
export function startPull(speed = 30): Convoy {
  const K = convoy();
  const [{ tr }] = MSN3.bots;
  MSN3.cops = [];
  LNS.trf = [K.tir, K.dorse, tr];
  Object.assign(S, { speed, lane: 1, laneVis: 1 });
  placeTraffic(tr, S.dist + 4, speed);
  Object.assign(K, { attached: false, load: true, pos: S.dist - 8, dLaneVis: 1 });
  msn3PullStart(K);
  MSN3.stumbles = [];
  return K;
}
