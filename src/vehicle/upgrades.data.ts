/*
 * Holds the garage's upgrade cards in two lists, `MECH_PARTS` and `VIS_PARTS`, each card tied by
 * its key to a fitted level. A name's position in `lvls` is the level that it stands for. Texts
 * that depend on the active car are getters, so they follow `vehicle.CAR` without the lists being
 * rebuilt. The cards are shared objects that `priceApply` changes in place, so they carry the
 * prices of one car at a time.
 */
import { _T } from '../i18n/text';
import { airCooled } from './engineLayout';
import { isMod7Car } from './gears';
import { type UpgradeKey, vehicle } from './state';

/** A card of the garage. Its texts are Turkish: pass them through `_L`. */
export interface UpgradePart {
  key: UpgradeKey;
  readonly name: string;
  readonly desc: string;
  /** Names of the levels from stock upward; the paint has none. */
  lvls?: readonly string[];
  /** Price of each level for the active car, put in by `priceApply`. */
  prices?: number[];
}

const STOCK = _T('STOK');
const NONE = _T('YOK');

/**
 * One object serves both lists, so a price written through either of them shows in the other.
 */
const CLUTCH_PART: UpgradePart = {
  key: 'clutch',
  name: _T('DEBRİYAJ'),
  desc: _T('Güçlü baskı — kavrama kapasitesi artar'),
  lvls: [STOCK, _T('ORGANİK SPOR'), _T('SERAMİK'), _T('ÇİFT DİSK')],
};

export const GEARBOX_PART: UpgradePart = {
  key: 'gearbox',
  name: _T('VİTES KUTUSU'),
  // Worked out at each reading. Spreading or copying the card would freeze the text for the car
  // that is active at that moment.
  get desc() {
    return isMod7Car(vehicle.CAR) ? _T('7 ileri şanzıman — uzun 7. vites') : _T('6 ileri sıralı şanzıman — 6. vites uzun overdrive');
  },
  lvls: [_T('STOK 5 İLERİ'), _T('6 İLERİ')],
};

/**
 * The order within `lvls` matters, because `priceApply` hands the index on as the level: T25 is
 * index 1 and gets the price of turbo level 1.
 */
export const MECH_PARTS: readonly UpgradePart[] = [
  {
    key: 'motor',
    name: _T('MOTOR'),
    desc: _T('Kam + piston — tork artışı'),
    lvls: [STOCK, _T('STAGE 1'), _T('STAGE 2'), _T('STAGE 3')],
  },
  {
    key: 'turbo',
    name: _T('TURBO'),
    desc: _T('Büyük turbo — basınç artışı'),
    lvls: [NONE, _T('T25'), _T('T28 BALLİ'), _T('GT35')],
  },
  CLUTCH_PART,
  {
    key: 'tires',
    name: _T('LASTİK'),
    desc: _T('Geniş taban — çekiş artışı'),
    lvls: [STOCK, _T('SPOR'), _T('YARI SLİK'), _T('SLİK')],
  },
  {
    key: 'radiator',
    // Name and description ask `airCooled()` separately at each reading, so both change together
    // with the car.
    get name() {
      return airCooled() ? _T('YAĞ SOĞUTUCU') : _T('RADYATÖR');
    },
    get desc() {
      return airCooled() ? _T('Yağ soğutma kapasitesi — motor geç ısınır') : _T('Soğutma kapasitesi — su/yağ geç ısınır');
    },
    lvls: [STOCK, _T('GENİŞ PETEK'), _T('ALÜMİNYUM'), _T('YARIŞ RADYATÖRÜ')],
  },
];

/** The clutch stands in both lists. */
export const VIS_PARTS: readonly UpgradePart[] = [
  { key: 'paint', name: _T('BOYA'), desc: _T('Gövde rengi — renge dokunup seç') },
  {
    key: 'wing',
    name: _T('SPOYLER'),
    desc: _T('Yere basma — yüksek hızda ek çekiş'),
    lvls: [NONE, _T('LİP SPOYLER'), _T('GT KANAT'), _T('YARIŞ KANADI')],
  },
  {
    key: 'exhaust',
    name: _T('EGZOZ'),
    desc: _T('Az tork artışı, tok ses; 2. kademeden pat-pat'),
    lvls: [STOCK, _T('SPOR EGZOZ'), _T('FULL SİSTEM'), _T('YARIŞ MANİFOLD')],
  },
  {
    key: 'brakes',
    name: _T('FREN DİSKİ'),
    desc: _T('Fren gücü + ısı dayanımı — seramik geç fade olur'),
    lvls: [STOCK, _T('SPOR'), _T('KARBON'), _T('SERAMİK')],
  },
  {
    key: 'inter',
    name: _T('İNTERCOOLER'),
    desc: _T('Emme havası soğur — turbo ısısı düşer'),
    lvls: [NONE, _T('KÜÇÜK FMIC'), _T('GENİŞ FMIC'), _T('YARIŞ FMIC')],
  },
  CLUTCH_PART,
  GEARBOX_PART,
];
