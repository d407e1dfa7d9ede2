/** Texts that the result card and the mission's screen share. */

import { fmtMoney, secondsText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { linesWithin } from '../../shell/draw/text';
import type { MissionResult } from '../types';

export const gorevCoin = (coins: number): string => `🪙 ${fmtMoney(Math.trunc(coins))}`;

export const tenths = (seconds = 0): string => secondsText(seconds, 1);

/** Breaks a text at its line breaks, and then into lines that fit. */
export const gorevWrap = (text: string, width: number, face: string): string[] =>
  text.split('\n').flatMap((paragraph) => linesWithin(paragraph, width, face));

/** How (yöntem) the thief was stopped. */
export function msnYontemMetni({ method, how }: Pick<MissionResult, 'method' | 'how'>): string {
  if (method === 'pit') return how === 'nudge' ? `PIT (${_L('çarpma ').trimEnd()})` : 'PIT';
  if (method === 'sq') return _L('🗜 SIKIŞTIR').replace(/^🗜\uFE0F?\s*/, '');
  if (method === 'kes') return 'EMP';
  return method === 'spike' ? 'SPIKE' : '—';
}
