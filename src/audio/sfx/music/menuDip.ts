/** On the main menu the music steps back behind the sounds of the car park. */

import { shell } from '../../../shell/state';
import { gain, sndTarget } from '../../nodes';
import { audio } from '../../state';
import { MUS } from '../state';

/** The gain of the scene's bus, and of the music while the main menu is shown. */
export const MSES_K = 0.5;

const musicShare = (): number => (shell.SCREEN === 'menu' ? MSES_K : 1);

/** Makes the stage that lowers the music on the main menu (`MUS.mk`), connects it to `out`, and gives it. */
export function msesMusMk(out: AudioNode): AudioNode {
  MUS.mkH = musicShare();
  MUS.mk = gain(out.context, MUS.mkH);
  MUS.mk.connect(out);
  return MUS.mk;
}

/** Lowers the music under the car park's sounds. */
export function msesMusK(): void {
  if (!MUS.mk || !audio.AC || MUS.mkH === musicShare()) return;
  MUS.mkH = musicShare();
  sndTarget(MUS.mk.gain, MUS.mkH, MUS.mk.context.currentTime, 0.05);
}
