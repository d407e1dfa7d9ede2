import { _T } from '../../i18n/text';
import type { MissionKind } from '../../rules/wire/missions';

/** What the screen tells of a mission. */
interface Briefing {
  icon: string;
  name: string;
  aim: string;
  /** Which car is driven: in short, and what that means for the player's own. */
  car: string;
  carNote: string;
  steps: [title: string, text: string][];
}

const OWN_CAR = {
  car: _T('Kendi aracınla oynanır.'),
  carNote: _T('Kendi aracın · görev hasarı kalıcı değil, garajın etkilenmez'),
};

export const BRIEFINGS: Record<MissionKind, Briefing> = {
  polis: {
    icon: '🚓',
    name: _T('KAÇAĞI DURDUR'),
    aim: _T('Kaçak aracı durdur.'),
    car: _T('Ödünç polis aracıyla oynanır.'),
    carNote: _T('Ödünç polis aracı · aracın ve garajın etkilenmez'),
    steps: [
      [_T('YAKLAŞ'), _T('Kaçağı takip et.')],
      [_T('MÜDAHALE ET'), _T('PIT, sıkıştırma veya çivili bant kullan.')],
      [_T('DURDUR'), _T('Kaçağın 8 canını tüket.')],
    ],
  },
  konteyner: {
    icon: '🚛',
    name: _T('KONTEYNERİ KAP'),
    aim: _T('Konteyneri kap, polisten kaç.'),
    ...OWN_CAR,
    steps: [
      [_T('YETİŞ'), _T('Tıra yetiş, kancayı yeşilde bırak.')],
      [_T('FREN (yap)'), _T('Frene bas, konteyner yere düşsün.')],
      [_T('KAÇ'), _T('Şerit değiştir, konteyneri polise savur.')],
    ],
  },
  kargo: {
    icon: '✈',
    name: _T('✈ KARGO UÇAĞI'),
    aim: _T('Polisten kaç, izini kaybettir'),
    ...OWN_CAR,
    steps: [
      [_T('POLİSTEN KAÇ'), _T('Tahliye noktasına kadar polisten kaçmayı başar.')],
      [_T('İNİŞ'), _T('Yavaşla ve iniş prosedürlerini gerçekleştir.')],
      [_T('ARACI KURTAR'), _T('Aracı rampayla kargo bölümüne al ve dağa çarpmadan önce uçağı kaldır.')],
    ],
  },
};

/** Before the status has come, and for a mission that this build cannot start. */
export const COMING: Briefing = { ...BRIEFINGS.polis, icon: '🚛', name: _T('YAKINDA'), aim: '' };
