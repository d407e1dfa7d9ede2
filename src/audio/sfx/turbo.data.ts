import { withDonorRows } from '../profiles/packs.data';

const rows = <Row>(row: Row, cars: string) => Object.fromEntries(cars.split(' ').map((car) => [car, row]));

/** 1 for a car that has a turbo from the factory (stok). A car without a row is judged by its sound profile. */
export const TURBO_STOK: Readonly<Record<string, number>> = {
  ...rows(1, 'supra rx7 r34 m2 impreza evo8 p992 golf8 civicr i20n fabiars leon scirocco gnx87 m765lt p993'),
  ...rows(1, 'corsac polo12 focus2 megane3 egea f40 g80 g70 fortegt stinger optima sonatan elantran supra90 evox rs6c8'),
  ...rows(0, 'hatch sahin honda huracan lfa golf z350 m3gtr c8z06 enzo p206 passat e60 s2000 w124 c63'),
  ...rows(0, 'viperacr charger69 charger70 camaro69 camarozl1 cuda70 gt500_67 mclarenf1 superbird70 transam77 fordgt05'),
  ...rows(0, 'challenger70 chevelle70 demon170 gt500_20 db5 mini65 etype61 p106 testa86 f458 f50 gcoupe tiburon mustanggt'),
};

/** How loud a factory turbo is without an upgrade (taban: base), and the cars that differ. */
export const TURBO_STOK_TABAN = 0.42;
export const TURBO_STOK_K: Readonly<Record<string, number>> = { rx7: 0.71 };

/** Small, medium, large. */
export type TurboSize = 'kucuk' | 'orta' | 'buyuk';
type BlowOffClass = readonly [size: TurboSize, twin: 0 | 1];

/** Each car's blow-off; a car without a row has a single medium turbo. */
export const BOV_ARAC: Readonly<Record<string, BlowOffClass>> = withDonorRows({
  ...rows<BlowOffClass>(['kucuk', 0], 'hatch golf8 civicr p206 i20n passat leon scirocco s2000 w124'),
  ...rows<BlowOffClass>(['orta', 0], 'impreza evo8 huracan fabiars e60'),
  ...rows<BlowOffClass>(['orta', 1], 'm2 c63 p993 rx7 p992'),
  ...rows<BlowOffClass>(['buyuk', 1], 'supra r34'),
});

type Attenuation = readonly [level: number, hold: number, decay: number];

/** How far a blow-off is turned down (kısmak): at a gear change (vites) and at a lift (bırak). */
export const BOV_KIS: Readonly<Record<'vites' | 'birak', Attenuation>> = { vites: [0.32, 0.14, 0.06], birak: [0.56, 0.3, 0.1] };
