/** Texts that the result card and the mission's screen share. */

import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { widthOf } from '../../shell/draw/text';
import type { MissionResult } from '../types';

export const gorevCoin = (coins: number): string => `🪙 ${fmtMoney(Math.trunc(coins))}`;

export const tenths = (seconds = 0): string => `${seconds.toFixed(1)} s`;

/** Breaks a text at line breaks and blanks. A word that is too wide stays whole. */
export function gorevWrap(text: string, width: number, face: string): string[] {
  return text.split('\n').flatMap((paragraph) => {
    const lines: string[] = [];
    let line = '';
    for (const word of paragraph.split(' ')) {
      const joined = line ? `${line} ${word}` : word;
      const breaks = line !== '' && widthOf(joined, face) > width;
      if (breaks) lines.push(line);
      line = breaks ? word : joined;
    }
    return [...lines, line];
  });
}

/** How (yöntem) the thief was stopped. */
export function msnYontemMetni({ method, how }: Pick<MissionResult, 'method' | 'how'>): string {
  if (method === 'pit') return how === 'nudge' ? `PIT (${_L('çarpma ').trimEnd()})` : 'PIT';
  if (method === 'sq') return _L('🗜 SIKIŞTIR').replace(/^🗜\uFE0F?\s*/, '');
  if (method === 'kes') return 'EMP';
  return method === 'spike' ? 'SPIKE' : '—';
}
