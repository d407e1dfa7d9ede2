/** What brings the crew to the main menu: an invitation to the prize races, and advice after failed heists. */

import { glGateOn } from '../../account/signin';
import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { parseRecord } from '../../core/json';
import { onbFlag, onbLegacy } from '../../firstrun/flags';
import { crewSpDone } from '../../firstrun/paddleTip';
import { ONB } from '../../firstrun/state';
import { _L } from '../../i18n/text';
import { navPush, onScreen } from '../../shell/navigation';
import { lsGet, lsSet } from '../../shell/storage';
import { prizePanelOpen } from '../prizes/info';
import { CREW } from '../state';
import { crewSay, crewTick } from './speech';

const INVITE_EVERY_MS = 3 * 86_400_000;
const INVITE_SECONDS = 18;
const LEVELS_BEFORE = 30;

/** The hook has been explained in this run of the game ("oturum": session). */
const KIPU = { oturum: false };

const mayBegin = (): boolean => onScreen('menu') && !CREW.on && !ONB.on && !glGateOn();

/** Opens the lobby at its prize races. */
export function prizeOpenFromMenu(): void {
  navPush('mplobby');
  prizePanelOpen();
}

function crewInviteDue(): boolean {
  if (!mayBegin()) return false;
  if (!(onbFlag('zq_onbt') || onbLegacy()) || crewSpDone() < LEVELS_BEFORE) return false;
  return wallNow() - (Number(lsGet('zq_crewinv')) || 0) > INVITE_EVERY_MS;
}

function invite(): void {
  lsSet('zq_crewinv', String(wallNow()));
  const lines = [
    _L('Hey! Sokak ekibine katıl, yeteneklerini çevrimiçi yarışçılara karşı göster!'),
    _L('Katılım bedeli 2.500 🪙. Kazanan 5.000 🪙 alır. Ödülünü araçlarını geliştirmek için kullan!'),
  ];
  crewSay(lines, 'menu', INVITE_SECONDS, prizeOpenFromMenu);
}

/** Explains the hook ("kanca") once two heists in a row have failed. */
function kancaIpucuMenu(): void {
  const failures = parseRecord(lsGet('zq_kancaip'));
  if (KIPU.oturum || failures.p !== 1 || !mayBegin()) return;
  lsSet('zq_kancaip', JSON.stringify({ ...failures, p: 0 }));
  KIPU.oturum = true;
  const lines = [
    _L('Kanka, konteyner yine elimizden kaçtı! Bak şöyle yapıyoruz:'),
    _L('• Tıra yetiş ve tırın tam arkasına geç, hızını tırın hızına eşitle.'),
    _L('• Gazı bırak, sonra 🪝 KANCA düğmesini basılı tut.'),
    _L('• Ekranın üstündeki çubuğu izle; çubuk yeşile geldiğinde düğmeyi bırak.'),
    _L('• Kanca takılınca frene bas.'),
  ];
  crewSay(lines, 'menu', 0, null, _L('🏙 SOKAK EKİBİ · KANCA TÜYOSU'));
  CREW.kapat = true;
}

/** The crew's step on the menu. */
export function crewMenuStep(dt: number): void {
  guard(kancaIpucuMenu);
  if (crewInviteDue()) invite();
  crewTick(dt);
}
