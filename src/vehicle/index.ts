import './controls/gearChange';
import { restoreActiveCar } from './activeCar';
import { loadControlSettings } from './controls/settings';

/** Reads the player's controls and car. The garage and the stored damage must be loaded before. */
export function loadVehicle(): void {
  loadControlSettings();
  restoreActiveCar();
}
