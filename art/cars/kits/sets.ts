// The shop's ten body kits. Kits 11 to 20 are their second editions, in other colours and cuts.
import type { Body } from '../body/body';
import { tailPipe, wing } from '../body/fittings';
import { archLips } from '../body/trim';
import type { Point } from '../draw/curves';
import { coloured } from '../draw/studio';
import {
  archLouvres,
  bonnet,
  bonnetScoop,
  canards,
  diffuser,
  ducktail,
  duct,
  flares,
  gills,
  mudFlaps,
  racingWing,
  roof,
  roofLoad,
  roofScoop,
  sharkFin,
  skirts,
  splitter,
  spotLamps,
  towStrap,
  windowLouvres,
} from './aero';
import { archLines, cage, graphic, pinstripe, raceNumber, sideExhaust, skirtLine, tint } from './dress';

const BLUE = coloured('#1e62d8');
const SKY = coloured('#38a6e8');
const ORANGE = coloured('#ee6a14');
const LIME = coloured('#8cd61e');
const PINK = coloured('#e42a86');
const TEAL = coloured('#12b2a0');

type Kit = (body: Body, second: boolean) => void;

const street: Kit = (body, second) => {
  tint(body);
  if (second) bonnet(body, 'gloss');
  else roof(body, 'gloss');
  splitter(body, 24, 44, 'gloss', second ? SKY : 'red');
  skirts(body, 40, 'gloss', second ? SKY : 'red');
  diffuser(body, 70, 'gloss');
  ducktail(body, second ? 84 : 62, second ? 'paint' : 'gloss');
};

const sport: Kit = (body, second) => {
  gills(body, 3);
  if (second) graphic(body, '-2,62 -2,84 34,80 70,66 34,68', 'satin');
  else
    for (const [share, width] of [
      [0.25, 56],
      [0.33, 16],
    ])
      pinstripe(body, share, width, 'satin');
  bonnetScoop(body, second ? 'satin' : 'paint');
  splitter(body, 40, 80, 'paint', 'satin');
  skirts(body, 56, 'paint', 'satin');
  diffuser(body, 90, 'satin');
  racingWing(body, second ? 190 : 140, 290, second ? 90 : 0, second ? 'satin' : 'paint', {
    postFinish: 'paint',
    post: 130,
  });
};

const rally: Kit = (body, second) => {
  const accent = second ? BLUE : 'red';
  graphic(body, second ? '-2,30 -2,100 10,100 30,30' : '-2,72 -2,92 102,92 102,72', accent);
  flares(body, 70, second ? 'black' : 'paint');
  cage(body, accent);
  raceNumber(body, second ? '14' : '7', 'square', 'yellow');
  splitter(body, 10, 70, 'black', 'steel');
  mudFlaps(body, accent);
  roofScoop(body, 'paint');
  spotLamps(body);
  racingWing(body, 200, 300, 120, 'paint', { postFinish: 'paint', post: 170 });
};

const drift: Kit = (body, second) => {
  const accent = second ? LIME : PINK;
  graphic(body, '-2,20 -2,98 22,92 16,80 44,84 36,66 66,64 50,48 76,36 40,30 46,16', 'satin');
  graphic(body, '4,96 32,90 27,82 58,80 49,70 84,66 42,62 47,74 19,76 23,86', accent);
  graphic(body, '30,30 70,44 56,50 80,56 44,54 50,46', accent);
  bonnet(body, 'satin');
  flares(body, 78, 'paint', 'bolted');
  cage(body, accent);
  splitter(body, 50, 70, 'paint', accent);
  skirts(body, 44, 'paint', accent);
  towStrap(body, accent);
  racingWing(body, second ? 400 : 330, 330, 130, 'satin', { edge: accent });
};

const touring: Kit = (body, second) => {
  const accent = second ? TEAL : ORANGE;
  graphic(body, '-2,-10 -2,230 30,230 14,-10', accent);
  graphic(body, '15.5,-10 31.5,230 34.5,230 18.5,-10', 'satin');
  flares(body, 104, 'paint', 'square');
  cage(body, 'steel', true);
  raceNumber(body, second ? '52' : '25', 'round', accent);
  splitter(body, 70, 100, 'paint', 'carbon');
  skirts(body, 70, 'paint', 'carbon');
  diffuser(body, 110, 'carbon');
  racingWing(body, 190, 360, 160, 'carbon', { edge: accent });
};

const euro: Kit = (body, second) => {
  tint(body);
  pinstripe(body, 0.84, 14, 'gold');
  if (second) graphic(body, '-2,-10 -2,36 102,36 102,-10', coloured('#6e3a1a'));
  archLips(body, 0, 'chrome');
  splitter(body, 16, 50, 'paint', 'chrome');
  skirts(body, 24, 'paint', 'chrome');
  roofLoad(body, second ? 'board' : 'box', second ? TEAL : 'gold');
  ducktail(body, 40, 'paint');
};

const widebody: Kit = (body, second) => {
  tint(body);
  splitter(body, 70, 90, second ? 'paint' : 'satin', 'satin');
  skirts(body, 76, second ? 'paint' : 'satin', 'satin');
  flares(body, 128, second ? 'paint' : 'satin', 'bolted');
  diffuser(body, 150, 'satin');
  canards(body, 1, 'satin');
  windowLouvres(body, 'satin');
  skirtLine(body, 10, second ? ORANGE : 'gold');
  ducktail(body, second ? 120 : 150, second ? 'satin' : 'paint');
};

const timeAttack: Kit = (body, second) => {
  const accent = second ? ORANGE : LIME;
  gills(body, 3);
  graphic(body, '20,-10 30,42 72,30 78,-10', 'carbon');
  graphic(body, '30,42 31,48 73,35 72,30', accent);
  bonnet(body, 'carbon');
  if (second) roof(body, 'carbon');
  cage(body, accent);
  archLouvres(body, 'carbon');
  splitter(body, 130, 80, 'carbon', 'carbon', 240);
  canards(body, 3, second ? accent : 'carbon');
  skirts(body, 40, 'carbon', accent, 210);
  diffuser(body, 170, 'carbon');
  racingWing(body, 400, 470, 230, 'carbon', { edge: accent, post: 80 });
};

const groupA: Kit = (body, second) => {
  flares(body, 96, 'paint', 'square');
  const colours = second ? (['yellow', ORANGE, 'red'] as const) : ([SKY, BLUE, 'red'] as const);
  colours.forEach((colour, i) => {
    const [u, v] = [26 + i * 3.6, 12 + i * 13];
    graphic(
      body,
      `${u - 16},230 ${u - 12.4},230 ${u + 3.6},${v + 13},160 102,${v + 13} 102,${v} ${u},${v},160`,
      colour,
    );
  });
  cage(body, 'red', true);
  raceNumber(body, second ? '3' : '1', 'square', 'yellow');
  bonnetScoop(body, 'black');
  splitter(body, 30, 120, 'paint', 'black');
  skirts(body, 30, 'black');
  towStrap(body, 'red');
  racingWing(body, 250, 340, 120, 'paint', { postFinish: 'black', post: 150 });
};

const ultra: Kit = (body, second) => {
  const accent = second ? SKY : 'gold';
  tint(body);
  duct(body, accent);
  graphic(body, '-2,-10 -2,74 24,70,200 48,34,300 102,26 102,-10', 'carbon');
  graphic(body, '-2,74 -2,79 25,75,200 49,38,300 102,30 102,26 48,34,300 24,70,200', accent);
  roof(body, 'carbon');
  bonnet(body, 'carbon');
  flares(body, 100, 'carbon');
  archLines(body, 22, accent);
  archLouvres(body, 'carbon');
  sharkFin(body, 'carbon');
  roofScoop(body, 'carbon');
  splitter(body, 100, 90, 'carbon', accent, second ? 170 : 0);
  canards(body, 2, accent);
  skirts(body, 60, 'carbon', accent, 170);
  diffuser(body, 170, 'carbon');
  racingWing(body, 320, 420, 180, 'carbon', { edge: accent, postFinish: 'carbon', post: 90 });
};

/** In the shop's order, each with the radius and finish of its tail pipe. */
const KITS = [
  [street, 44, 'chrome'],
  [sport, 48, 'chrome'],
  [rally, 46, 'steel'],
  [drift, 58, 'titanium'],
  [touring, 46, 'steel'],
  [euro, 38, 'chrome'],
  [widebody, 56, 'titanium'],
  [timeAttack, 52, 'titanium'],
  [groupA, 46, 'steel'],
  [ultra, 62, 'gold'],
] as const;

/** Side exhausts by car and kit ('*': any other), as fractions of the wheelbase ahead of and below the rear hub. */
export const SIDE_EXITS: Record<string, Record<string, Point[] | undefined> | undefined> = {
  viperacr: {
    1: [
      [0.231, 0.046],
      [0.478, 0.039],
    ],
    5: [[0.463, 0.041]],
    8: [[0.455, 0.039]],
    '*': [[0.231, 0.046]],
  },
  transam77: { 7: [[0.205, 0.049]] },
  superbird70: { 19: [[0.191, 0.047]] },
};
const SIDE_PIPE_MM = 1620;

/** Completes an assembled car with a kit, or with 0 as it leaves the works. */
export function fitKit(body: Body, id: string, number: number): void {
  const exits = SIDE_EXITS[id];
  const ownExit = exits?.['*'] !== undefined;
  if (number) {
    const [kit, radius, finish] = KITS[(number - 1) % KITS.length];
    kit(body, number > KITS.length);
    if (!ownExit) tailPipe(body, { ...body.car.pipe, radius, finish });
  } else {
    if (body.car.wing) wing(body, body.car.wing);
    if (!ownExit) tailPipe(body, body.car.pipe);
  }
  for (const [ahead, below] of exits?.[number] ?? exits?.['*'] ?? []) {
    const mouth: Point = [ahead * body.car.wheelbase, body.hubs[0].h - below * body.car.wheelbase];
    sideExhaust(body, mouth, ownExit ? 0 : SIDE_PIPE_MM);
    body.marks.exhaust ??= mouth;
  }
}
