import { peerAudioStopAll } from '../../audio/opponents';
import { nosSfxStop } from '../../audio/sfx/nitroHiss';
import { silenceEngine } from '../../audio/silence';
import { keys, pointerMap } from '../../shell/state';
import { S } from '../../vehicle/state';

/** Takes the car out of the player's hands when a race ends under way: it stands still and makes no sound. */
export function ligEndClearControls(): void {
  pointerMap.clear();
  for (const key in keys) keys[key] = false;
  S.gas = S.brake = S.speed = 0;
  S.clutch = 1;
  S.nosOn = S.nosT = S.nosDelay = 0;
  nosSfxStop();
  silenceEngine();
  peerAudioStopAll();
}
