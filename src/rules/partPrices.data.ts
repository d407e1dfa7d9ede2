// Base prices in coins, from stock upward. What a part costs on a given car is scaled from them (`prices.ts`).

/** By upgrade and level. */
export const UPGRADE_PRICES = {
  motor: [0, 3600, 8300, 15000],
  turbo: [0, 4600, 10100, 18000],
  clutch: [0, 2800, 6300, 12200],
  tires: [0, 2400, 5800, 10800],
  radiator: [0, 2300, 5100, 9900],
  wing: [0, 1900, 4500, 8900],
  exhaust: [0, 2300, 5100, 10200],
  brakes: [0, 2800, 6300, 12900],
  inter: [0, 2400, 5800, 10800],
  gearbox: [0, 7600],
};

const KITS = [2100, 2900, 3600, 4400, 5100, 5700, 6400, 7000, 7500, 8400];

/** By body slot and variant. Only the kit and the rims are on sale. */
export const VARIANT_PRICES = {
  fbump: [0, 1500, 2600, 3000],
  rbump: [0, 1500, 2600, 3000],
  hood: [0, 1700, 2900, 3100],
  ffender: [0, 1700, 2800, 3100],
  skirt: [0, 1500, 2600, 3000],
  rfender: [0, 1700, 2800, 3100],
  trunk: [0, 1700, 2900, 3300],
  shell: [0, 4200, 4300, 4400],
  kit: [0, ...KITS, ...KITS],
  wheels: [0, 1400, 2600, 4200, 1700, 2100, 2900, 3200, 3700, 4400, 4800, 5200, 5700, 6100, 6600],
};
