/*
 * Ties free drive's road check, traffic and gauges into one drive mode, with the settings panel
 * drawn over the online display.
 */
import { FREE_TRF } from '../../drive/lanes';
import type { DriveMode } from '../../drive/mode';
import { onFreeRoad } from '../../drive/plainDrive';
import { froHud } from './online';
import { drawFdPanel } from './panel';

export const freeDrive: DriveMode = {
  on: onFreeRoad,
  traffic: FREE_TRF,
  draw: {
    gauges() {
      froHud();
      drawFdPanel();
    },
  },
};
