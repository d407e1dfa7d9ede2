/*
 * Ties the career to the missions: it defines how a mission level starts, and registers the cars
 * that missions use. A start goes straight to the chase or the cargo mission if their code is
 * there; otherwise the player waits in the level list, and the start is repeated once the code has
 * come.
 */
import { startMissionLevel } from '../career/hooks';
import { startLevel } from '../career/run/start';
import { CHAPTERS } from '../drive/level';
import { TONE } from '../drive/tone';
import { _L } from '../i18n/text';
import { go } from '../shell/navigation';
import { showToast } from '../shell/toast';
import { msnRegCar } from './chase/patrolCar';
import { missionCodeReady, withMissionCode } from './code';
import { FETCHED } from './fetched';
import { msn3RegCars } from './heist/crewCar';

const noCode = () => showToast(_L('Görev yüklenemedi — bağlantını kontrol et'), TONE.warn);

/** A level that is asked for before the missions' code has come waits in the list, and then starts by itself. */
function startWithCode(ch: number, idx: number): false {
  go('levels');
  withMissionCode(() => startLevel(ch, idx), noCode);
  return false;
}

startMissionLevel.define((ch, idx) => {
  const { chase, cargo } = FETCHED;
  // Both modules must be there, though a level needs just one of them.
  if (!chase || !cargo || !missionCodeReady()) return startWithCode(ch, idx);
  const level = CHAPTERS[ch].levels[idx];
  return level.takip ? chase.spPolisBasla(ch, idx) : cargo.kuStartSp(level);
});

export function loadMissions(): void {
  msnRegCar();
  msn3RegCars();
}
