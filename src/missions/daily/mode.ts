import type { DriveMode } from '../../drive/mode';
import { MSN } from '../chase/state';
import { MSN3 } from '../heist/state';
import { gorevTekrar } from './navigation';

/** What the chase and the heist have as daily missions. It is there before their code. */
export const dailyMission: DriveMode = {
  on: () => MSN.on || MSN3.on,
  retry: gorevTekrar,
};
