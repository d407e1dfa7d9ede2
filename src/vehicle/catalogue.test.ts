import { afterEach, expect, it } from 'vitest';
import { lookString } from '../garage/lookString';
import { lansmanTeslim } from '../garage/paint';
import { bodyImgAdi, bodyStep, slotAvail } from '../garage/parts';
import { SKIN } from '../garage/state';
import { i18n } from '../i18n/state';
import { seat } from '../physics/testKit';
import { CARSHOP_ALL, HP_REAL, ZQR_BASE } from '../rules/carTables';
import { tierIdxOf } from '../rules/rating';
import { BODY_PARTS } from './bodyParts.data';
import { CARSHOP_DESC } from './carDescriptions.data';
import { CAR_META } from './carMeta.data';
import { CARS, labelledCar } from './cars';
import { BODY, GAR_ALL } from './fitted';
import { gearCountKey } from './gears';
import { modSoz } from './modWord';
import { priceApply } from './prices';
import { carZQR, myZQR } from './rating';
import { revTop } from './revs';
import { MECH_PARTS } from './upgrades.data';

const kit = BODY_PARTS.find((part) => part.key === 'kit')!;

afterEach(() => {
  i18n.LANG = 'tr';
});

it('lists 73 cars by rating, behind the two that every player starts among', () => {
  expect(CARSHOP_ALL).toHaveLength(73);
  expect(CARSHOP_ALL.slice(0, 3)).toEqual(['sahin', 'hatch', 'mini65']);
  const scores = CARSHOP_ALL.slice(2).map((id) => ZQR_BASE[id]);
  expect(scores).toEqual(scores.toSorted((a, b) => a - b));
});

it('tells the truth about every car in the shop', () => {
  seat('hatch');
  for (const id of CARSHOP_ALL) {
    const line = CARSHOP_DESC[id];
    expect(line).toContain(`${HP_REAL[id]} hp, ${CARS[id].drive.toUpperCase()}, ${gearCountKey(id)} ileri`);
    const revs = /([\d.]+) devir/.exec(line)?.[1];
    if (revs) expect(Number(revs.replace('.', '')), id).toBe(revTop(id));
    expect(CAR_META[id], id).toBeDefined();
    expect(BODY_PARTS.filter((part) => slotAvail(part, id)).map((part) => part.key)).toEqual(['kit', 'wheels']);
  }
});

it('spells labels for the language', () => {
  const patrol = labelledCar({ ...CARS.hatch, labelTR: 'DEVRİYE' });
  expect(patrol.label).toBe('DEVRİYE');
  i18n.LANG = 'en';
  expect(patrol.label).toBe('DEVRIYE');
  patrol.label = 'ŞAHİN';
  expect(patrol.label).toBe('SHAHIN');
});

it.each([
  ['golf', 7, 'golf_kit_7'],
  ['z350', 10, '350z_kit_10'],
  ['egea', 15, 'egea_kit_15'],
  ['enzo', 20, 'enzo_kit_20'],
])('goes round the kits of the %s', (id, last, picture) => {
  seat(id);
  expect([bodyStep(kit, 0, -1), bodyStep(kit, last, 1), bodyImgAdi(kit, last)]).toEqual([last, 0, picture]);
});

it('prices parts by the car, without compounding', () => {
  const pricesFor = (id: string) => {
    priceApply(id);
    return [...MECH_PARTS[0].prices!, kit.variants[1].price, kit.variants[11].price];
  };
  expect(pricesFor('m2')).toEqual([0, 4700, 10800, 19500, 6000, 6000]);
  expect(pricesFor('honda')).toEqual([0, 1500, 3400, 6100, 2100, 2100]);
  expect(pricesFor('rx7')).toEqual([0, 1800, 4200, 7500, 2700, 2700]);
  expect(pricesFor('hatch')).toEqual([0, 600, 1400, 2600, 1600, 1600]);
});

it('delivers a launch paint once', () => {
  expect(['i20n', 'i20n', 'golf'].map(lansmanTeslim)).toEqual([true, false, false]);
  expect(GAR_ALL.i20n).toMatchObject({ u: { paint: 16 }, o: { paint: 16 } });
});

it('rates cars as the server does', () => {
  seat('r34', { motor: 2, turbo: 1, exhaust: 3, tires: 1, gearbox: 1 });
  expect(myZQR()).toBe(845);
  GAR_ALL.sahin = { u: { turbo: 3 }, b: {} };
  GAR_ALL.golf = { u: { motor: 2 }, b: {} };
  expect(['sahin', 'golf', 'p992', 'unknown'].map(carZQR)).toEqual([295, 510, 795, 370]);
  expect([109, 110, 259, 260].map(tierIdxOf)).toEqual([0, 1, 4, 5]);
});

it('shows other players only what is owned', () => {
  seat('hatch', { paint: 3, wing: 1, exhaust: 2 });
  Object.assign(BODY, { wheels: { eq: 1, own: [0, 1] }, kit: { eq: 4, own: [0] } });
  SKIN.eq.hatch = 'flames';
  expect(lookString()).toBe('3|1|2|0|0|0|0|0|1|0|');
  SKIN.own.flames = 1;
  expect(lookString()).toMatch(/\|flames$/);
});

it('counts parts in the right plural', () => {
  i18n.LANG = 'ru';
  expect([1, 3, 5, 11, 21, 22].map(modSoz).join(' ')).toBe('деталь детали деталей деталей деталь детали');
  i18n.LANG = 'en';
  expect([1, 21].map(modSoz)).toEqual(['mod', 'mods']);
});
