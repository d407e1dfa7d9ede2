import { _T } from '../i18n/text';

export interface Paint {
  /** Turkish: pass it through `_L`. */
  name: string;
  /** Four shades from light to dark, and the outline. */
  c: readonly [string, string, string, string];
  line: string;
  stock?: true;
  /** Metallic. */
  met?: true;
  /** The car whose launch colour this is. */
  lansman?: string;
}

export const PAINTS: readonly Paint[] = [
  { name: _T('ORİJİNAL (STOK)'), c: ['#d9dee6', '#a3adbb', '#6a7482', '#414a57'], line: '#2c333d', stock: true },
  { name: _T('GECE MAVİSİ'), c: ['#5c8fe0', '#2e5fbf', '#1d3f8e', '#122a5e'], line: '#0e2148' },
  { name: _T('HARDAL SARI'), c: ['#f0c05a', '#d99e2b', '#a06f18', '#6e4a0c'], line: '#543807' },
  { name: _T('YARIŞ YEŞİLİ'), c: ['#5cd08a', '#2ba85c', '#1d7440', '#12482a'], line: '#0d3520' },
  { name: _T('FÜME GRİ'), c: ['#8a94a3', '#4a5464', '#2c3440', '#1a2029'], line: '#12161d' },
  { name: _T('ALEV KIRMIZI'), c: ['#e8604c', '#c0392b', '#8e2418', '#5e150c'], line: '#4e1109' },
  { name: _T('GECE SİYAHI'), c: ['#4a4f5a', '#1c1f26', '#0f1116', '#07080b'], line: '#040507' },
  { name: _T('TURUNCU'), c: ['#f39a5a', '#e8772e', '#a8501a', '#6e320e'], line: '#4e2409' },
  { name: _T('MOR'), c: ['#a06ee0', '#7a3fb8', '#522a7e', '#361a54'], line: '#26123c' },
  { name: _T('İNCİ BEYAZ ✦'), c: ['#ffffff', '#eef1f6', '#b9c1cc', '#7e8794'], line: '#5c6470', met: true },
  { name: _T('GÜMÜŞ METALİK ✦'), c: ['#e6ebf1', '#b8c1cc', '#7d8794', '#4d5560'], line: '#353b44', met: true },
  { name: _T('BORDO METALİK ✦'), c: ['#b04a5a', '#7d1f2e', '#521320', '#340b14'], line: '#22070d', met: true },
  { name: _T('LACİVERT METALİK ✦'), c: ['#4f6fb0', '#1f3d78', '#142a54', '#0c1a36'], line: '#081226', met: true },
  { name: _T('ZÜMRÜT METALİK ✦'), c: ['#4faa88', '#1f7a5a', '#14523d', '#0c3527'], line: '#08251b', met: true },
  { name: _T('BAKIR METALİK ✦'), c: ['#d18a5e', '#a8623a', '#733f22', '#4a2814'], line: '#331b0d', met: true },
  { name: _T('ANTRASİT METALİK ✦'), c: ['#6e7683', '#3b414c', '#242830', '#15181e'], line: '#0e1014', met: true },
  { name: 'PERFORMANCE BLUE', c: ['#9edeec', '#3cbcd8', '#287c8f', '#16444e'], line: '#10333a', lansman: 'i20n' },
];

/** "Launch paint": the index of the paint that a car is delivered in. */
export const LANSMAN_BOYA: Record<string, number | undefined> = { i20n: 16 };

/** The bright paints of traffic cars. */
export const TRF_CANLI = [1, 2, 3, 5, 7, 8, 9, 14];

/** Light, middle and dark of a drawn rim: steel, silver, dark sport, gold. */
export const RIM_COLS: readonly (readonly [string, string, string])[] = [
  ['#dfe7f0', '#8593a8', '#4a5568'],
  ['#f2f6fa', '#aab6c8', '#5a6578'],
  ['#e8ecf4', '#7d8aa0', '#39465c'],
  ['#ffe9a8', '#d4af37', '#8a6d1e'],
];
