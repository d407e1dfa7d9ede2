/*
 * Pairs the paint of a livery with an optional named set of bodywork, which is put on by calling
 * part functions on the body. The wide set starts from flares and adds race, and duck adds a tail
 * to street. The legal gear names come from the keys of GEAR itself.
 */
import type { Body } from '../body/body';
import { blower } from '../body/fittings';
import {
  canards,
  diffuser,
  ducktail,
  flares,
  mudFlaps,
  racingWing,
  roofScoop,
  skirts,
  splitter,
  spotLamps,
} from '../kits/aero';
import { cage } from '../kits/dress';
import type { Brush } from './brush';

export const WHITE = '#f2f2ee';
export const BLACK = '#121213';
export const GOLD = '#d8aa3c';

/** Bodywork that comes with a livery. */
export const GEAR = {
  street(body: Body) {
    splitter(body, 36, 50, 'paint', 'gloss');
    skirts(body, 40, 'paint', 'gloss');
  },
  race(body: Body) {
    cage(body, 'steel');
    splitter(body, 70, 70, 'paint', 'carbon');
    skirts(body, 44, 'paint', 'carbon');
    diffuser(body, 110, 'carbon');
    // A car with a wing of its own, such as r34, keeps it and gets no second one.
    if (!body.car.wing) racingWing(body, 250, 340, 140, 'carbon');
  },
  wide(body: Body) {
    flares(body, 96, 'paint', 'bolted');
    GEAR.race(body);
    canards(body, 2, 'carbon');
  },
  rally(body: Body) {
    cage(body, 'steel');
    mudFlaps(body, 'red');
    roofScoop(body, 'paint');
    spotLamps(body);
  },
  duck(body: Body) {
    GEAR.street(body);
    ducktail(body, 90, 'paint');
  },
  blower: (body: Body) => blower(body, body.car.wheelbase - 330, 1.3),
};

export interface Livery {
  gear?: keyof typeof GEAR;
  paint(brush: Brush): void;
}
