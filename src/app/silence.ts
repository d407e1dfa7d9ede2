/** No way out of a drive may leave one of its sounds behind. */

import { peerAudioStopAll } from '../audio/opponents';
import { silenceEngine } from '../audio/silence';
import { guard } from '../core/guard';
import { airkHornStop } from '../garage/horn/ownHorn';
import { pfxKapat } from '../render/fx/skins/police';
import { rainSilence } from '../render/fx/weather/rainSound';
import { shell } from '../shell/state';

const LASTING_SOUNDS: (() => void)[] = [silenceEngine, peerAudioStopAll, rainSilence, airkHornStop, pfxKapat];

let wasDriving = false;

/** Ends every lasting sound of a drive. Those that are still wanted come back with its next frame. */
export function silenceDrive(): void {
  for (const stop of LASTING_SOUNDS) guard(stop);
}

/**
 * Before every frame's body. Most ways out silence the engine themselves, but one taken in mid-frame, like the tow,
 * is followed by the rest of that frame, which builds voices anew.
 */
export function silenceAfterDrive(): void {
  const driving = shell.SCREEN === 'game';
  if (wasDriving && !driving) silenceDrive();
  wasDriving = driving;
}
