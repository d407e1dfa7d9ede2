/*
 * Maps Turkish texts to English ones, which also stand in where another language's table lacks a
 * row.
 */
import type { TextTable } from '../state';

export const EN: TextTable = {
  '← MENÜ': '← MENU',
  '⚙ AYARLAR': '⚙ SETTINGS',
  SÜRÜŞ: 'DRIVING',
  SES: 'SOUND',
  GÖRÜNTÜ: 'GRAPHICS',
  HESAP: 'ACCOUNT',
  DİL: 'LANGUAGE',
  'Kaydediliyor…': 'Saving…',
};
