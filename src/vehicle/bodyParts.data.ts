import type { SlotKey } from '../garage/state';
import { _L, _T } from '../i18n/text';
import { CARSHOP_ALL } from './carTables';

interface BodyVariant {
  /** Turkish: pass it through `_L`. */
  readonly name: string;
  /** For the active car (see `priceApply`); as written here it is the base price. */
  price: number;
  /** The only cars that have this variant. */
  cars?: readonly string[];
}

/** A slot of the body. Only the kit and the rims are on sale; the others keep old saves valid. */
export interface BodyPart {
  key: SlotKey;
  /** Turkish: `bodyName` gives the one to show. */
  name: string;
  /** Cars without this slot, and the only cars with it. */
  not?: readonly string[];
  cars?: readonly string[];
  altName?: Record<string, string | undefined>;
  /** Stock first. */
  variants: readonly BodyVariant[];
}

const stock = (): BodyVariant => ({ name: _T('STOK'), price: 0 });
const variant = (name: string, price: number, cars?: readonly string[]): BodyVariant => ({ name, price, cars });
const M2_ONLY = ['m2'];
const RETIRED = ['_impreza_v1_emekli'];

const bumpers = () => [stock(), variant(_T('SPOR'), 1500), variant(_T('YARIŞ'), 2600), variant(_T('DRIFT'), 3000, M2_ONLY)];

const KITS = [
  variant(_T('SOKAK'), 2100),
  variant(_T('SPOR'), 2900),
  variant(_T('RALLİ'), 3600),
  variant(_T('DRİFT'), 4400),
  variant(_T('TURİNG'), 5100),
  variant(_T('EURO'), 5700),
  variant(_T('PANDEM'), 6400),
  variant(_T('TIME ATTACK'), 7000),
  variant(_T('GRUP A'), 7500),
  variant(_T('ULTRA'), 8400),
];

/** No table holds the suffixed name, so it comes translated already. */
const secondEdition = (kit: BodyVariant): BodyVariant => ({
  get name() {
    return `${_L(kit.name)} II`;
  },
  price: kit.price,
});

const RIMS = [
  variant(_T('ÇELİK'), 0),
  variant(_T('GÜMÜŞ'), 1400),
  variant(_T('SPOR'), 2600),
  variant(_T('ALTIN'), 4200),
  variant(_T('RALLİ'), 1700),
  variant(_T('GECE'), 2100),
  variant(_T('ON KOL'), 2900),
  variant(_T('SPLİT'), 3200),
  variant(_T('MESH'), 3700),
  variant(_T('BRONZ'), 4400),
  variant(_T('AL ÖRGÜ'), 4800),
  variant(_T('TEL'), 5200),
  variant(_T('TURBOFAN'), 5700),
  variant(_T('KARBON'), 6100),
  variant(_T('KAMELYON'), 6600),
];

export const BODY_PARTS: readonly BodyPart[] = [
  { key: 'fbump', name: _T('ÖN TAMPON'), not: CARSHOP_ALL, variants: bumpers() },
  { key: 'rbump', name: _T('ARKA TAMPON'), not: CARSHOP_ALL, variants: bumpers() },
  { key: 'hood', name: _T('KAPUT + ÖN ÇAMURLUK'), not: CARSHOP_ALL, variants: [stock(), variant(_T('DELİKLİ'), 1700), variant(_T('KARBON'), 2900), variant(_T('KABARTILI'), 3100, M2_ONLY)] },
  { key: 'ffender', name: _T('ÖN ÇAMURLUK'), cars: RETIRED, variants: [stock(), variant(_T('VENTLİ'), 1700), variant(_T('FLARE'), 2800), variant(_T('GENİŞ FLARE'), 3100)] },
  { key: 'skirt', name: _T('MARŞPİYEL'), cars: RETIRED, variants: [stock(), variant(_T('SPOR'), 1500), variant(_T('YARIŞ'), 2600), variant(_T('GENİŞ'), 3000)] },
  { key: 'rfender', name: _T('ARKA ÇAMURLUK'), cars: RETIRED, variants: [stock(), variant(_T('GENİŞ'), 1700), variant(_T('FLARE'), 2800), variant(_T('GENİŞ FLARE'), 3100)] },
  { key: 'trunk', name: _T('BAGAJ + ARKA ÇAMURLUK'), not: CARSHOP_ALL, variants: [stock(), variant(_T('GENİŞ'), 1700), variant(_T('KARBON'), 2900), variant(_T('VENTLİ'), 3300, M2_ONLY)] },
  { key: 'shell', name: _T('GÖVDE'), not: CARSHOP_ALL, variants: [stock(), variant(_T('YARIŞ'), 4200), variant(_T('İKİ RENK'), 4300, M2_ONLY), variant(_T('RALLİ'), 4400, M2_ONLY)] },
  { key: 'kit', name: _T('MODİFİYE KİT'), cars: CARSHOP_ALL, variants: [stock(), ...KITS, ...KITS.map(secondEdition)] },
  { key: 'wheels', name: _T('JANTLAR'), variants: RIMS },
];
