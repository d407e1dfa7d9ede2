/** Sharing a text: through the native shell, else the browser's share sheet, else the clipboard. */

import { attempt } from '../../core/guard';
import { CHAPTERS, career, curLevel, LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import { bridges } from '../../host/bridges';
import { fmtMoney, ordinal } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { APP_LINK, PRODUCT_NAME } from '../../shell/build';
import { car } from '../../vehicle/cars';
import { showOverCard } from './cardMessage';
import { lvlShownPay } from './cards';

const ignore = () => {};

export function shareText(text: string, link: string, copiedText?: string): void {
  const sayCopied = () => showOverCard(copiedText ?? _L('Kopyalandı — istediğin yere yapıştır!'), TONE.success, 2.4);
  // Each way answers whether it was there to be tried. A dismissed sheet or a refused clipboard needs no word.
  const ways: (() => unknown)[] = [
    () => {
      bridges.ZQSHARE?.share?.(text);
      return bridges.ZQSHARE?.share;
    },
    () => navigator.share({ title: PRODUCT_NAME, text, url: link }).catch(ignore),
    () => navigator.clipboard.writeText(text).then(sayCopied, ignore),
  ];
  ways.some((way) => attempt(way, false));
}

/** Shares the result of the level just won. */
export function shareResult(): void {
  if (!career.LEVEL) return;
  const { ch, idx } = career.LEVEL;
  const level = `${CHAPTERS[ch].name} ${ordinal(idx + 1)}${_L('. bölüm "')}${curLevel().t}"`;
  const result = `${_L(' tamam! Rütbe ')}${LS.rank ?? 'A'} · +🪙${fmtMoney(lvlShownPay())} · ${car().label}`;
  const time = LS.tlim > 0 ? ` · ${LS.t.toFixed(1)}${_L(' sn')}` : '';
  shareText(
    `🏁 ${PRODUCT_NAME} — ${level}${result}${time}\n${_L('Sen de dene: ')}${APP_LINK}`,
    APP_LINK,
    _L('Sonuç kopyalandı — paylaş!'),
  );
}
