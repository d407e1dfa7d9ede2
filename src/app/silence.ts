/** No way out of a drive may leave one of its sounds behind. */

import { airkHornStop } from '../audio/horn/ownHorn';
import { peerAudioStopAll } from '../audio/opponents';
import { silenceEngine } from '../audio/silence';
import { rainSilence } from '../audio/weather/rainSound';
import { guard } from '../core/guard';
import { silenceModes } from '../drive/mode';
import { pfxKapat } from '../render/fx/skins/police';

const LASTING_SOUNDS: (() => void)[] = [
  silenceEngine,
  peerAudioStopAll,
  rainSilence,
  airkHornStop,
  pfxKapat,
  silenceModes,
];

/** Ends every lasting sound of a drive. Those that are still wanted come back with its next frame. */
export function silenceDrive(): void {
  for (const stop of LASTING_SOUNDS) guard(stop);
}
