/*
 * Lists the choices of the car shop's tabs, orders, filters and series as pairs of id and Turkish
 * label. The ids are compared with the shop's state and the cars' data, while the labels are
 * translated when they are shown.
 */
import { _T } from '../../i18n/text';
import type { Group, QuickTab, SortOrder } from './state';

/** Ids with their Turkish labels, in the order in which they are offered. */
export type Choices<Id extends string = string> = readonly (readonly [id: Id, label: string])[];

/**
 * The position counts: the bar pairs each tab with the box of the same index.
 */
export const QUICK_TABS: Choices<QuickTab> = [
  ['all', _T('TÜMÜ')],
  ['own', _T('GARAJIM')],
  ['fav', _T('FAVORİM')],
  ['yeni', _T('YENİ')],
  ['seri', _T('SERİLER')],
];

/**
 * The sort button steps through these in turn and goes from the last back to the first.
 */
export const SORT_ORDERS: Choices<SortOrder> = [
  ['zqr', _T('STOK ZQR')],
  ['fiyat', _T('FİYAT')],
  ['ad', _T('AD')],
  ['ekl', _T('EKLENME')],
];

export const GROUPS: Choices<Group> = [
  ['era', _T('DÖNEM')],
  ['koken', _T('KÖKEN')],
  ['govde', _T('GÖVDE')],
  ['cekis', _T('ÇEKİŞ TİPİ')],
  ['band', _T('ZQR BANDI')],
];

/**
 * A band's id is the number of `BAND_TOPS` that the score exceeds: 175 is above 129 and 159, so it
 * falls in '2'.
 */
export const OPTIONS: Record<Group, Choices> = {
  era: [
    ['k', _T('Klasik')],
    ['y', _T('Yakın klasik')],
    ['m', _T('Modern')],
  ],
  koken: [
    ['tr', _T('Türkiye')],
    ['ru', _T('Rusya')],
    ['de', _T('Almanya')],
    ['fr', _T('Fransa')],
    ['cz', _T('Çekya')],
    ['jp', _T('Japonya')],
    ['kr', _T('Güney Kore')],
    ['es', _T('İspanya')],
    ['it', _T('İtalya')],
    ['us', _T('ABD')],
    ['gb', _T('Birleşik Krallık')],
  ],
  govde: [
    ['h', _T('Hatchback')],
    ['s', _T('Sedan')],
    ['c', _T('Coupe')],
    ['r', _T('Roadster')],
  ],
  cekis: [
    ['fwd', _T('Önden çekiş')],
    ['rwd', _T('Arkadan itiş')],
    ['awd', _T('Dört çeker')],
  ],
  band: [
    ['0', '≤129'],
    ['1', '130–159'],
    ['2', '160–189'],
    ['3', '190+'],
  ],
};

/** The highest base score of each band but the last. */
export const BAND_TOPS = [129, 159, 189];

/**
 * An id is looked for inside a car's `seri` text, so a car with 'dg' belongs to two series.
 */
export const SERIES: Choices = [
  ['d', _T('Demir Homurtu')],
  ['g', _T('Gece Frekansı')],
  ['k', _T('Küçük Kıvılcımlar')],
  ['p', _T('Pist Nabzı')],
];
