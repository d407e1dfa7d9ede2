/** Starts a level of the fugitive series on the mission's engine. */

import { airkHornLoad } from '../../../audio/horn/recordings';
import { startLevel } from '../../../career/run/start';
import { guard, report } from '../../../core/guard';
import { career, clearLevel } from '../../../drive/level';
import { maps } from '../../../drive/maps/state';
import { leaveModes } from '../../../drive/mode';
import { TONE } from '../../../drive/tone';
import type { Level, LevelRef } from '../../../drive/types/level';
import { weather } from '../../../drive/weather/state';
import { airkHornId } from '../../../garage/horns';
import { _L, _T } from '../../../i18n/text';
import { mlBegin } from '../../../loading/flow';
import { startAtRandom } from '../../../maps/choice';
import { go, onScreen } from '../../../shell/navigation';
import { showToast } from '../../../shell/toast';
import { S } from '../../../vehicle/state';
import { GYZ_BAS_L } from '../../eventGates';
import { msn3LoanOn } from '../../heist/loan';
import { isSaving, saveArrives } from '../../saveWait';
import { busyElsewhere, whyBusy } from '../busy';
import { kuYkKur } from '../demolition/plan';
import { kuKacisKur, kuRollStart, prepareCrashes, prepareFlight, takeRoad, takeSlot } from '../opening';
import { kuZorlukKur } from '../police/difficulty';
import { kuKonus } from '../radio/dialogue';
import { kuHavaBasla } from '../sky/weather';
import { KU, kuFaz, kuYeni } from '../state';
import { KU_CFG as C } from '../tuning.data';
import { kuSpAyar, kuSpHaritaSec, kuSpUygun } from './level';
import { applySettings } from './settings';
import type { FugitiveRun } from './types';
import { variantOf } from './variant';

/** The 3D canvas never grows while the car drives: it is made this large, in pixels. */
const CANVAS = { w: 1152, h: 640 };
const SAVING = _T('Kaydediliyor…');
const NOT_LOADED = _T('Görev yüklenemedi — bağlantını kontrol et');

/** The level list shows the reason, since a refused level leads back to it. */
function refuse(why: string): false {
  showToast(_L(why), TONE.warn);
  return false;
}

/** The last start that had to wait. */
let waiting: LevelRef | null = null;

/** A win is saved just when the player goes on to the next level: that then starts by itself. */
async function startOnceSaved(level: LevelRef): Promise<void> {
  waiting = level;
  const stillWaits = () => waiting === level && onScreen('levels');
  const saved = await saveArrives(() => stillWaits() && refuse(SAVING));
  if (!stillWaits()) return;
  waiting = null;
  if (saved) startLevel(level.ch, level.idx);
  else refuse(SAVING);
}

function prepareEscape(): void {
  if (!globalThis.document) return;
  guard(() => airkHornLoad(airkHornId()));
}

function openRoad(run: FugitiveRun): void {
  const index = kuSpHaritaSec(run.Y);
  if (index === null) throw new Error(`no map for level ${run.idx + 1} of the fugitive series`);
  takeRoad(index, run.ucak);
  maps.KOPRU_SONRAKI = GYZ_BAS_L;
  guard(startAtRandom);
  maps.KOPRU_SONRAKI = null;
}

function begin(run: FugitiveRun): void {
  const nightBefore = weather.NIGHT;
  kuYeni();
  Object.assign(KU, { on: true, sp: run, variant: variantOf(run), nOnce: nightBefore } satisfies Partial<typeof KU>);
  prepareCrashes(CANVAS);
  if (run.ucak) prepareFlight();
  applySettings(run);
  kuKacisKur();
  KU.zorV = run.zorV;
  prepareEscape();
  msn3LoanOn();
  clearLevel();
  openRoad(run);
  guard(kuYkKur, run);
  if (run.ucak) takeSlot();
  guard(kuHavaBasla, nightBefore, run.hava);
  S.nos = 0;
  kuRollStart();
  kuZorlukKur();
  KU.radioT = C.radioT;
  kuFaz('radio');
  go('game');
  mlBegin('sp');
  if (run.ucak) kuKonus('radio');
}

/** Starts the running level of the fugitive series; false when it cannot. */
export function kuStartSp(L: Level): boolean {
  const { LEVEL } = career;
  const { kacak } = L;
  if (!LEVEL || !kacak) return false;
  if (!kuSpUygun(L)) return refuse(NOT_LOADED);
  if (isSaving()) {
    void startOnceSaved(LEVEL);
    return refuse(SAVING);
  }
  const why = whyBusy();
  if (why || busyElsewhere()) return refuse(why ?? _T('Çevrimiçi oyun sürerken görev başlatılamaz'));
  waiting = null;
  try {
    begin(kuSpAyar(L, kacak, LEVEL.ch, LEVEL.idx));
    return true;
  } catch (error) {
    report(error);
    leaveModes();
    return refuse(NOT_LOADED);
  }
}
