import { withDonorRows } from './packs.data';
import type { LayerRow } from './profile';

const rows = (sid: number, cars: string) => Object.fromEntries(cars.split(' ').map((car): [string, LayerRow] => [car, { sid, eq: 1, vit: 1, can: 1 }]));

/** The cars (araç) that have the equaliser, gear shimmer and liveliness layer, by its intensity. */
export const KTM_ARAC: Readonly<Record<string, LayerRow>> = withDonorRows({
  ...rows(1, 'passat fabiars'),
  ...rows(2, 'w124 e60 i20n leon scirocco s2000'),
  ...rows(3, 'huracan impreza z350 m3gtr m2 p992 p993 golf golf8 p206 hatch supra enzo lfa c8z06 evo8 rx7 r34'),
});
