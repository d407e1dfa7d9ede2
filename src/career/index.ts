/*
 * Starts the career in two separate steps: loadCareer() runs the loaders one after another, and
 * startCareer() sets the level telemetry going. The catalogue is loaded ahead of everything else,
 * and the migration runs after progress, ranks and seen marks, so a new loader has to be placed
 * with that order in mind.
 */
import { loadFreeDrive } from './free/freeDrive';
import { loadOnlineRide } from './free/online';
import { loadCatalogue } from './levels/catalogue';
import { loadBackPay } from './progress/backPay';
import { loadDaily } from './progress/daily';
import { egitimMigrate } from './progress/migration';
import { loadProgress } from './progress/progress';
import { loadRanks } from './progress/ranks';
import { loadReplays } from './progress/replays';
import { loadSeen } from './progress/seen';
import { loadAdRewards } from './result/adReward';
import { startLevelTelemetry } from './run/telemetry';

/** Builds the chapters and reads the career's saves. Needs the language and the cloud account. */
export function loadCareer(): void {
  loadCatalogue();
  loadProgress();
  loadRanks();
  loadSeen();
  egitimMigrate();
  loadBackPay();
  loadReplays();
  loadDaily();
  loadAdRewards();
  loadFreeDrive();
  loadOnlineRide();
}

export function startCareer(): void {
  startLevelTelemetry();
}
