/** The heist is won: the crew drives on and drags the container away, also under the result card. */

import { S } from '../../vehicle/state';
import { msn3Cruise } from './autopilot';
import { msn3BotsTick } from './bot/drive';
import { msn3TrfClearTick } from './container/civilians';
import { msn3PullTick } from './container/pull';
import { msn3KonvoyTick } from './lorry';
import { msn3WinEnd } from './outcome';
import { msn3CopsTick } from './police/step';
import { msn3WrecksTick } from './police/wrecks';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';

export function msn3WinCineTick(dt: number): void {
  const { winCine } = MSN3;
  if (!winCine) return;
  winCine.t += dt;
  // Set again in each frame, with the lane queue emptied, so that a lane change asked for
  // meanwhile can't carry the car out of the scene's lane.
  S.lane = winCine.lane;
  S.laneQ = 0;
  msn3Cruise(MSN3.vL * C.winVK, dt);
  msn3TrfClearTick(dt);
  msn3KonvoyTick(dt);
  msn3PullTick(dt);
  msn3BotsTick(dt);
  msn3CopsTick(dt);
  msn3WrecksTick(dt);
  // Cleared after the police have moved, so that no catch time they add outlasts the frame.
  MSN3.catchOn = false;
  MSN3.catchT = 0;
  // With `winCineT` at 2.5 the first frame at or past 2.5 s ends the pull; in another phase the
  // ticks above go on without it.
  if (MSN3.ph === 'pull' && winCine.t >= C.winCineT) msn3WinEnd();
}
