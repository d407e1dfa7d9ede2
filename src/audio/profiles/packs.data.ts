/** A pack car and the car whose sound, layer row and blow-off class it starts from. */
export type Donation = readonly [car: string, donor: string];

const from = (donor: string, cars: string): Donation[] => cars.split(' ').map((car) => [car, donor]);

/** The first two packs. They come before the patch steps, which then give each of them a sound of its own. */
export const EARLY_PACKS: readonly Donation[] = [
  ...from('e60', 'viperacr'),
  ...from('m3gtr', 'charger69 charger70 camaro69'),
  ...from('c8z06', 'camarozl1'),
  ...from('m3gtr', 'cuda70 gt500_67'),
  ...from('enzo', 'mclarenf1'),
  ...from('m3gtr', 'superbird70 transam77'),
  ...from('c8z06', 'fordgt05'),
  ...from('m3gtr', 'challenger70'),
  ...from('z350', 'gnx87'),
  ...from('m3gtr', 'chevelle70'),
  ...from('c8z06', 'demon170 gt500_20'),
  ...from('w124', 'db5'),
  ...from('hatch', 'mini65'),
  ...from('w124', 'etype61'),
  ...from('c8z06', 'm765lt'),
];

/** The last three packs. They come after the patch steps and sound as their donors do. */
export const LATE_PACKS: readonly Donation[] = [
  ...from('fabiars', 'corsac polo12 focus2 megane3 egea'),
  ...from('p206', 'p106'),
  ...from('m765lt', 'f40'),
  ...from('mclarenf1', 'testa86'),
  ...from('c8z06', 'f458'),
  ...from('enzo', 'f50'),
  ...from('z350', 'g80 g70'),
  ...from('i20n', 'fortegt'),
  ...from('z350', 'stinger'),
  ...from('golf8', 'optima'),
  ...from('leon', 'sonatan'),
  ...from('z350', 'gcoupe'),
  ...from('passat', 'tiburon'),
  ...from('i20n', 'elantran'),
  ...from('supra', 'supra90'),
  ...from('evo8', 'evox'),
  ...from('m3gtr', 'rs6c8'),
  ...from('c8z06', 'mustanggt'),
];

/** A per-car table in which every pack car has its donor's row, if the donor has one. */
export function withDonorRows<Row>(rows: Record<string, Row>): Record<string, Row> {
  const table = { ...rows };
  for (const [car, donor] of [...EARLY_PACKS, ...LATE_PACKS]) if (donor in table) table[car] = table[donor];
  return table;
}
