/** The player's horn and headlight flash, which the escape lends him. */

import { shell } from '../../../shell/state';
import { KU } from '../state';

/** While he flees. */
export const isFleeing = (): boolean => !KU.res && (KU.ph === 'kacis' || KU.ph === 'yaklasma');

/** Whether both buttons are shown, and work: not in the cockpit. */
export const kuSpSelGorunur = (): boolean =>
  KU.on && KU.sp !== null && !KU.oto && isFleeing() && shell.SCREEN === 'game';
