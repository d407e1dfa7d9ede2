import { kuStartSp, spPolisBasla } from '../career/hooks';
import { startLevel } from '../career/run/start';
import { career } from '../drive/level';
import { TONE } from '../drive/tone';
import { _L } from '../i18n/text';
import { go } from '../shell/navigation';
import { showToast } from '../shell/toast';
import { msnRegCar } from './chase/patrolCar';
import { missionCodeReady, withMissionCode } from './code';
import { msn3RegCars } from './heist/crewCar';

const noCode = () => showToast(_L('Görev yüklenemedi — bağlantını kontrol et'), TONE.warn);

/** A level that is asked for before the missions' code has come waits in the list, and then starts by itself. */
function startWithCode(ch: number, idx: number): false {
  go('levels');
  withMissionCode(() => startLevel(ch, idx), noCode);
  return false;
}

export function loadMissions(): void {
  msnRegCar();
  msn3RegCars();
  spPolisBasla.wrap((start) => (ch, idx) => (missionCodeReady() ? start(ch, idx) : startWithCode(ch, idx)));
  kuStartSp.wrap((start) => (level) => {
    const { LEVEL } = career;
    if (missionCodeReady() || !LEVEL) return start(level);
    return startWithCode(LEVEL.ch, LEVEL.idx);
  });
}
