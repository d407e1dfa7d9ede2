import { spPolisBasla } from '../career/hooks';
import { startLevel } from '../career/run/start';
import { TONE } from '../drive/tone';
import { _L } from '../i18n/text';
import { go } from '../shell/navigation';
import { gpgNote } from '../shell/toast';
import { msnRegCar } from './chase/patrolCar';
import { missionCodeReady, withMissionCode } from './code';
import { msn3RegCars } from './heist/crewCar';

const noCode = () => gpgNote(_L('Görev yüklenemedi — bağlantını kontrol et'), TONE.warn);

/** A level that is asked for before the missions' code has come waits in the list, and then starts by itself. */
function awaitingCode(start: (ch: number, idx: number) => boolean) {
  return (ch: number, idx: number): boolean => {
    if (missionCodeReady()) return start(ch, idx);
    go('levels');
    withMissionCode(() => startLevel(ch, idx), noCode);
    return false;
  };
}

export function loadMissions(): void {
  msnRegCar();
  msn3RegCars();
  spPolisBasla.wrap(awaitingCode);
}
