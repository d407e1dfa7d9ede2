import { _L, _T } from '../i18n/text';
import { CARSHOP_ALL } from '../rules/carTables';
import type { SlotKey } from './fitted';

interface BodyVariant {
  /** Turkish: pass it through `_L`. */
  readonly name: string;
  /** For the active car, put in by `priceApply`. */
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

const variant = (name: string, cars?: readonly string[]): BodyVariant => ({ name, price: 0, cars });
const stock = (): BodyVariant => variant(_T('STOK'));
const M2_ONLY = ['m2'];
const RETIRED = ['_impreza_v1_emekli'];

const bumpers = () => [stock(), variant(_T('SPOR')), variant(_T('YARIŞ')), variant(_T('DRIFT'), M2_ONLY)];

const KITS = [
  variant(_T('SOKAK')),
  variant(_T('SPOR')),
  variant(_T('RALLİ')),
  variant(_T('DRİFT')),
  variant(_T('TURİNG')),
  variant(_T('EURO')),
  variant(_T('PANDEM')),
  variant(_T('TIME ATTACK')),
  variant(_T('GRUP A')),
  variant(_T('ULTRA')),
];

/** No table holds the suffixed name, so it comes translated already. */
const secondEdition = (kit: BodyVariant): BodyVariant => ({
  get name() {
    return `${_L(kit.name)} II`;
  },
  price: 0,
});

const RIMS = [
  variant(_T('ÇELİK')),
  variant(_T('GÜMÜŞ')),
  variant(_T('SPOR')),
  variant(_T('ALTIN')),
  variant(_T('RALLİ')),
  variant(_T('GECE')),
  variant(_T('ON KOL')),
  variant(_T('SPLİT')),
  variant(_T('MESH')),
  variant(_T('BRONZ')),
  variant(_T('AL ÖRGÜ')),
  variant(_T('TEL')),
  variant(_T('TURBOFAN')),
  variant(_T('KARBON')),
  variant(_T('KAMELYON')),
];

export const BODY_PARTS: readonly BodyPart[] = [
  { key: 'fbump', name: _T('ÖN TAMPON'), not: CARSHOP_ALL, variants: bumpers() },
  { key: 'rbump', name: _T('ARKA TAMPON'), not: CARSHOP_ALL, variants: bumpers() },
  { key: 'hood', name: _T('KAPUT + ÖN ÇAMURLUK'), not: CARSHOP_ALL, variants: [stock(), variant(_T('DELİKLİ')), variant(_T('KARBON')), variant(_T('KABARTILI'), M2_ONLY)] },
  { key: 'ffender', name: _T('ÖN ÇAMURLUK'), cars: RETIRED, variants: [stock(), variant(_T('VENTLİ')), variant(_T('FLARE')), variant(_T('GENİŞ FLARE'))] },
  { key: 'skirt', name: _T('MARŞPİYEL'), cars: RETIRED, variants: [stock(), variant(_T('SPOR')), variant(_T('YARIŞ')), variant(_T('GENİŞ'))] },
  { key: 'rfender', name: _T('ARKA ÇAMURLUK'), cars: RETIRED, variants: [stock(), variant(_T('GENİŞ')), variant(_T('FLARE')), variant(_T('GENİŞ FLARE'))] },
  { key: 'trunk', name: _T('BAGAJ + ARKA ÇAMURLUK'), not: CARSHOP_ALL, variants: [stock(), variant(_T('GENİŞ')), variant(_T('KARBON')), variant(_T('VENTLİ'), M2_ONLY)] },
  { key: 'shell', name: _T('GÖVDE'), not: CARSHOP_ALL, variants: [stock(), variant(_T('YARIŞ')), variant(_T('İKİ RENK'), M2_ONLY), variant(_T('RALLİ'), M2_ONLY)] },
  { key: 'kit', name: _T('MODİFİYE KİT'), cars: CARSHOP_ALL, variants: [stock(), ...KITS, ...KITS.map(secondEdition)] },
  { key: 'wheels', name: _T('JANTLAR'), variants: RIMS },
];
