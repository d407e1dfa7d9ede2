/** The phone's back button: each press closes one layer. */

import { silenceEngine } from '../../audio/silence';
import { adRetCancel } from '../../career/result/adReturn';
import { career, clearLevel } from '../../career/state';
import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { introEnd } from '../../firstrun/film/script';
import { airkHpClose, airkHpOn } from '../../garage/horn/preview';
import { AIRK, garage } from '../../garage/state';
import { KAYIT_BEKLE } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { invAck, lig3SearchCancel, ligEndActive, ligEndLeave, mlLigCancel, prizeEndLeave } from '../../league/hooks';
import { FRND, INV, LIG3Q, league, MPLB, PRIZE_END } from '../../league/state';
import { gorevBack } from '../../missions/hooks';
import { KU } from '../../missions/state';
import { mpBackToLobby, mpHubExit, mpRoomLeave } from '../../multiplayer/hooks';
import { ML, MP, MPR } from '../../multiplayer/state';
import { gencEylem, noteBack, pinvPopupActive, softKapiKapat } from '../../online/hooks';
import { GATE, GPG, NOTE, PLAY_NET, SOFTK } from '../../online/state';
import { accSilKapat, onayGeri } from '../../profile/hooks';
import { ACC, ONAY } from '../../profile/state';
import { karGeriAdim, lvKaldigiYer } from '../../screens/career/navigation';
import { dynoSndStop } from '../../screens/dyno/sound';
import { showMsg } from '../../shell/message';
import { navBack, navReset, onScreen } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { txtCancel, txtOpen } from '../../shell/widgets/textEntry';
import { AD_RET } from '../../shop/state';
import { SHOP_WINDOWS } from './browsing';
import { askToForfeit } from './raceExits';

const SECOND_PRESS_MS = 2000;

/** Whether a layer is open, and how to close it. */
type Layer = [open: () => unknown, close: () => unknown];

function backInRace(): void {
  if (askToForfeit()) return;
  if (MPR.on) {
    mpBackToLobby();
    return;
  }
  const sinceFirst = wallNow() - shell.BACK_ONAY_T;
  const confirmed = shell.BACK_ONAY_T > 0 && sinceFirst >= 0 && sinceFirst < SECOND_PRESS_MS;
  if (!confirmed && career.lvlDoneT <= 0 && career.lvlFailT <= 0) {
    shell.BACK_ONAY_T = wallNow();
    showMsg(_L('Menüye dönmek için tekrar geri'), '#ffd166', 2);
    return;
  }
  const inCareer = Boolean(career.LEVEL || (KU.on && KU.sp));
  if (inCareer) {
    clearLevel();
    lvKaldigiYer();
  }
  navReset(inCareer ? 'levels' : 'menu');
  silenceEngine();
}

function backOneScreen(): void {
  if (onScreen('mpcard')) FRND.unfConfirm = null;
  if (onScreen('dyno')) dynoSndStop();
  navBack();
}

const closesItself = () => {};

/** Topmost first. */
const LAYERS: Layer[] = [
  [() => KAYIT_BEKLE.kilit, closesItself],
  [() => SOFTK.on, softKapiKapat],
  [() => AIRK.on && airkHpOn(), airkHpClose],
  [() => ML.lig5 !== null, mlLigCancel],
  [ligEndActive, ligEndLeave],
  [() => PRIZE_END.on, prizeEndLeave],
  [() => LIG3Q.on && (!LIG3Q.bg || onScreen('mplb', 'mplobby')), lig3SearchCancel],
  [() => onScreen('mplb') && MPLB.rulesOpen, () => (MPLB.rulesOpen = false)],
  [() => onScreen('menu') && NOTE.on, noteBack],
  [() => NOTE.pop && pinvPopupActive(), () => (NOTE.pop = null)],
  [txtOpen, txtCancel],
  [() => onScreen('account') && ACC.silAcik, accSilKapat],
  [() => GPG.conf, () => (GPG.conf = null)],
  [() => INV.list.length, () => invAck(INV.list[0].id)],
  [() => onScreen('game'), backInRace],
  [() => onScreen('intro'), introEnd],
  ...SHOP_WINDOWS.map(({ open, close }): Layer => [open, close]),
  [() => onScreen('geartune') && garage.GTPSEL, () => (garage.GTPSEL = null)],
  [() => onScreen('gorev') && gorevBack(), closesItself],
  [() => onScreen('mproom'), mpRoomLeave],
  [() => onScreen('mplobby') || (onScreen('friends', 'mplb', 'ghost') && !MP.active), mpHubExit],
  [() => onScreen('levels') && karGeriAdim(), closesItself],
  [() => !onScreen('menu'), backOneScreen],
];

/** False hands the press back to the native shell, which then decides about leaving the app. */
export function zqBack(): boolean {
  guard(gencEylem);
  if (ONAY.ac) return onayGeri();
  PLAY_NET.pending = null;
  if (league.LIG_DAMAGE) {
    league.LIG_DAMAGE = null;
    return true;
  }
  if (AD_RET.on) adRetCancel();
  if (GATE.kapi) return false;
  const layer = LAYERS.find(([open]) => open());
  layer?.[1]();
  return layer !== undefined;
}
