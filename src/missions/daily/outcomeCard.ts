/** What the cards of all missions say alike. */

import { labelled } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { GOREV } from '../state';
import type { MissionResult } from '../types';
import type { Card } from './card';
import { gorevCoin } from './text';

/** The reward, once the server has granted it. */
function gorevKartOdul(ok: boolean): Card['odul'] {
  const verdict = GOREV.sonuc?.durum === 'tamam' ? GOREV.sonuc.y : null;
  if (!ok || !verdict?.ok || verdict.odul <= 0) return undefined;
  return { etiket: labelled(_L('Görev ödülü'), ''), deger: gorevCoin(verdict.odul) };
}

/** Title, rank, reward, footnote and the button back; `cheer` stands under the title of a win. */
export function outcomeCard(result: MissionResult, cheer: string, failText: (why?: string) => string): Card {
  const ok = result.ok === 1;
  const odul = gorevKartOdul(ok);
  const untouched = _L('Oyun profilin etkilenmez.');
  return {
    ok,
    baslik: ok ? `✅ ${_L('GÖREV TAMAMLANDI')}` : `✗ ${failText(result.why)}`,
    alt: ok ? cheer : '',
    rank: ok ? { etiket: _L('Rütbe: '), L: result.rank, P: result.P ?? 0 } : undefined,
    odul,
    not: !ok || odul ? untouched : `${_L('Ödül GÜNLÜK GÖREV ekranında')} · ${untouched}`,
    dugmeler: [{ id: 'don', metin: _L('📅 GÜNLÜK GÖREVE DÖN') }],
  };
}
