/** Sharing from the result card. */

import { showOverCard } from '../../drive/cardMessage';
import { CHAPTERS, career, curLevel, LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import { chosenCar } from '../../garage/loan';
import { decimalText, fmtMoney, ordinal } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { APP_LINK, PRODUCT_NAME } from '../../shell/build';
import { shareOutside } from '../../shell/share';
import { C_LABEL } from '../../vehicle/cars';
import { lvlShownPay } from './cards';

export function shareText(text: string, link: string, copiedText?: string): void {
  shareOutside(text, link, (copied) => {
    if (copied) showOverCard(copiedText ?? _L('Kopyalandı — istediğin yere yapıştır!'), TONE.success, 2.4);
  });
}

/** Shares the result of the level just won. */
export function shareResult(): void {
  if (!career.LEVEL) return;
  const { ch, idx } = career.LEVEL;
  const level = `${CHAPTERS[ch].name} ${ordinal(idx + 1)}${_L('. bölüm "')}${curLevel().t}"`;
  const result = `${_L(' tamam! Rütbe ')}${LS.rank ?? 'A'} · +🪙${fmtMoney(lvlShownPay())} · ${C_LABEL(chosenCar())}`;
  const time = LS.tlim > 0 ? ` · ${decimalText(LS.t, 1)}${_L(' sn')}` : '';
  shareText(
    `🏁 ${PRODUCT_NAME} — ${level}${result}${time}\n${_L('Sen de dene: ')}${APP_LINK}`,
    APP_LINK,
    _L('Sonuç kopyalandı — paylaş!'),
  );
}
