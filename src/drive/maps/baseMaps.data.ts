/*
 * Holds two constant tables of scenery: the base maps, and the regions that make up one cycle of
 * the mixed route. The map list copies the base maps to its head, so an entry's position here is
 * its map index, and the first entry also serves when an index matches no map. The region lengths
 * add up to a 2700 m cycle, in which each region fades into the next and the last into the first.
 */
import { _T } from '../../i18n/text';
import type { HillColours, MapEntry, SceneFlag, SkyColours, TreeKind } from './state';

/** The maps drawn by the plain renderer. Their indices travel over the network: the order is fixed. */
export const BASE_MAPS: readonly MapEntry[] = [
  { key: 'karma', name: _T('Karma Rota'), flag: '🌍', city: _T('Şehir→Kır→Orman→Göl→Dağ'), day: true, karma: true },
  {
    key: 'jp',
    name: _T('Japonya'),
    flag: '🇯🇵',
    city: _T('Tokyo kıyı'),
    day: true,
    sky: ['#4a90d9', '#8ec8ee', '#d6ecf7', '#e6f2e2'],
    hill: ['#8e9a84', '#6e7f62'],
    land: 'tokyo',
    tree: 'sakura',
    mountain: 'fuji',
    petals: true,
    water: true,
    village: true,
  },
  {
    key: 'bogaz',
    name: _T('Boğaz Köprüsü'),
    flag: '🇹🇷',
    city: _T('İstanbul — Boğaz'),
    day: true,
    sky: ['#377fb8', '#80bce0', '#c6e4ef', '#e5f1ed'],
    hill: ['#9a9c8e', '#767a6a'],
    tree: 'green',
    water: true,
    bridge: true,
  },
];

/**
 * A flag left out counts as absent. While one region fades into the next, a flag that both set
 * stays at full opacity; one set only by the first drops to 0.75 at a blend of 0.25. A `len` under
 * the 130 m fade would start the region already partly blended, with a visible jump.
 */
export interface Region extends Partial<Record<SceneFlag, boolean>> {
  name: string;
  /**
   * Blended stop by stop with the next region's, so the order of the colours must match across
   * regions.
   */
  sky: SkyColours;
  hill: HillColours;
  /**
   * Cannot be mixed, so it switches with `name` once the blend passes one half.
   */
  tree: TreeKind;
  /** Metres. */
  len: number;
}

/** The regions of the Karma ("mixed") route in their order: city, countryside, forest, lake, mountains. */
export const REGIONS: readonly Region[] = [
  {
    name: _T('ŞEHİR'),
    sky: ['#2f7dc8', '#6aa6db', '#c9e2f2', '#e6f2fb'],
    hill: ['#9aa093', '#7d8674'],
    tree: 'green',
    len: 500,
    city: true,
  },
  {
    name: _T('KIR'),
    sky: ['#3f88cc', '#7ab0da', '#cfe6d8', '#e8f4e6'],
    hill: ['#6fa06a', '#4f7d48'],
    tree: 'green',
    len: 500,
    turb: true,
    animals: true,
  },
  {
    name: _T('ORMAN'),
    sky: ['#4a90c8', '#7ab8dc', '#cfe6dc', '#e6f2e6'],
    hill: ['#4a7d4a', '#356b3f'],
    tree: 'pine',
    len: 700,
    forest: true,
    dense: true,
    leaves: true,
  },
  {
    name: _T('GÖL'),
    sky: ['#3f8fcc', '#7ab8e0', '#cfe6f2', '#e6f2fb'],
    hill: ['#8c9a82', '#6c7d63'],
    tree: 'green',
    len: 500,
    water: true,
  },
  {
    name: _T('DAĞ'),
    sky: ['#5a93cc', '#8fbde0', '#d6e8f2', '#eef4f8'],
    hill: ['#8f8f8a', '#72716b'],
    tree: 'pine',
    len: 500,
    bigMountain: true,
  },
];
