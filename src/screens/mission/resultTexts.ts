/** What the result overlay says. */

import { _L } from '../../i18n/text';
import { kuFailText } from '../../missions/cargo/failText';
import { msnSevAd } from '../../missions/chase/difficulty';
import { msnFailText } from '../../missions/chase/failText';
import { offersAd } from '../../missions/daily/doubling';
import { gorevCoin, msnYontemMetni, tenths } from '../../missions/daily/text';
import type { ResultView } from '../../missions/daily/types';
import { msn3FailText } from '../../missions/heist/failText';
import { GOREV_PAL } from './widgets';

/**
 * Turns a ResultView into the overlay's texts and colours, and decides which button stands on the
 * right. Two judgements meet in a view: res is what the game saw, and y is the server's verdict,
 * which is null until it arrives. isWon lets the verdict outrank the game, and the title and the
 * status line build on it. The functions change nothing, and most of them are ladders of early
 * returns, where the order of the tests decides which text wins.
 */
export type Line = [text: string, colour: string];

const FAIL_TEXTS = { polis: msnFailText, konteyner: msn3FailText, kargo: kuFailText };

/**
 * Giving up is tested first, or it would get the mission's ordinary failure text. copCrash falls
 * back to 0, so that a result without it does not print undefined.
 */
function gorevSonucOzet0({ ok, why, gorev, t, rank, hp, method, copCrash = 0 }: ResultView['res']): string {
  if (why === 'vazgec') return _L('Vazgeçildi · görevden çıkış başarısız sayılır');
  if (!ok) return FAIL_TEXTS[gorev](why);
  const [time, grade, health] = [_L('Süre: ') + tenths(t), _L('Rütbe: ') + rank, `${_L('Hasar: ')}${hp}/100`];
  if (gorev === 'kargo') return [time, health].join(' · ');
  if (gorev === 'konteyner') return [time, grade, health, `${_L('Savurma: ')}🚓 ${copCrash}`].join(' · ');
  return [time, _L('Yöntem: ') + msnYontemMetni({ method }), grade, health].join(' · ');
}

/** The summary (özet) under the title. */
export function gorevSonucOzet(result: ResultView['res']): string {
  // An empty level name is filtered out, so the line does not begin with a dot.
  return [msnSevAd(result.sev), gorevSonucOzet0(result)].filter(Boolean).join(' · ');
}

/**
 * With res.ok 1 and no verdict the run counts as won; once a verdict with ok 0 arrives, it is no
 * longer won but doubted.
 */
export const isWon = ({ y, res }: ResultView): boolean => (y ?? res).ok === 1;

/** The game saw a win, and the server does not believe it. */
const isDoubted = (view: ResultView): boolean => view.res.ok === 1 && !isWon(view);

/**
 * Doubt is tested before failure, because a doubted run is also not won and would be titled a
 * plain failure.
 */
export function resultTitle(view: ResultView): string {
  if (isDoubted(view)) return _L('SONUÇ DOĞRULANAMADI');
  return isWon(view) ? _L('GÖREV TAMAMLANDI') : _L('GÖREV BAŞARISIZ');
}

/**
 * While the result is being sent or queued, no amount is shown. After that, a missing verdict and
 * a reward of zero both give a dash.
 */
export function rewardValue({ durum, y }: ResultView): Line {
  if (durum === 'gonder') return [_L('Gönderiliyor…'), GOREV_PAL.yardim];
  if (durum === 'kuyruk') return [_L('Bağlantı bekleniyor'), GOREV_PAL.yardim];
  return y?.odul ? [gorevCoin(y.odul), GOREV_PAL.coin] : ['—', GOREV_PAL.yardim];
}

/** How the doubling (katlama) stands. */
function gorevKatlaMetni({ ad, y2, not }: ResultView): string {
  if (ad === 'izleniyor') return _L('📺 Reklam oynatılıyor…');
  if (ad === 'dogrula') return _L('Bonus doğrulanıyor…');
  if (ad === 'suruyor') return _L('Doğrulama sürüyor, onaylanırsa otomatik eklenecek.');
  // The total is the reward plus the bonus, so 800 and 800 read as 1600. Without a bonus the
  // view's own note is used, and an empty one lets statusLine go on to its next test.
  return y2 ? _L('Katlandı · toplam ') + gorevCoin(y2.odul + y2.odul2x) : not;
}

export function statusLine(view: ResultView): Line {
  const { yardim, hata, hazir } = GOREV_PAL;
  const invalid = _L('Bu giriş geçersiz sayıldı · ödül yok');
  if (view.durum === 'gonder') return ['', yardim];
  if (view.durum === 'kuyruk') return [_L('Sonuç bağlanınca gönderilecek'), yardim];
  if (view.durum === 'gecersiz') return [invalid, hata];
  // The doubling comes before the plain reward line, which would otherwise hide its progress,
  // since a doubled run has a reward as well.
  const doubling = gorevKatlaMetni(view);
  if (doubling) return [doubling, view.y2 ? hazir : yardim];
  if (view.y?.odul) return [_L('✓ Hesabına ekleniyor'), hazir];
  if (isDoubted(view)) return [invalid, yardim];
  return [isWon(view) ? _L('Bugünkü tekrar ödülleri bitti') : _L('Başarısız girişte ödül yok'), yardim];
}

/** The button on the right: double the reward, play again, or none. */
export function gorevSagBtn(view: ResultView): 'katla' | 'tekrar' | null {
  if (offersAd(view)) return 'katla';
  // A replay waits until the run is settled and no ad is playing or being confirmed. The state
  // 'suruyor' does not hold it back.
  const settled = view.durum === 'tamam' || view.durum === 'gecersiz';
  return settled && view.ad !== 'izleniyor' && view.ad !== 'dogrula' ? 'tekrar' : null;
}
