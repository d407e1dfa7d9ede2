// The shop's ten body kits, each made to the taste of its car. Kits 11 to 20 are their second editions, in other colours and cuts.
import type { Body } from '../body/body';
import { blower, tailPipe, wing } from '../body/fittings';
import type { Car } from '../body/model';
import { archLips } from '../body/trim';
import type { Point } from '../draw/curves';
import type { Finish } from '../draw/studio';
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
import {
  carbonBlade,
  carbonTail,
  carbonWave,
  chequers,
  chevrons,
  claws,
  diagonals,
  dippedNose,
  fenderHashes,
  flames,
  halved,
  hockeyStick,
  lightning,
  rockerStripes,
  spear,
  strobe,
  sweep,
  tailBands,
  tricolour,
  worksBands,
} from './graphics';
import { type Taste, tasteOf } from './taste';

type Kit = (body: Body, taste: Taste) => void;

const isOld = ({ scene }: Taste): boolean => scene === 'vintage' || scene === 'muscle';

/** A muscle car wears its engine outside; others make do with a scoop. */
function power(body: Body, { scene }: Taste, finish: Finish): void {
  if (scene === 'muscle') blower(body, Math.max(body.car.windscreen[1] + 420, body.car.wheelbase - 330), 1.1);
  else if (scene === 'exotic') roofScoop(body, finish);
  else bonnetScoop(body, finish);
}

/** A racing wing, unless the car is a gentleman's: that keeps to a lip on its boot. */
function tail(
  body: Body,
  taste: Taste,
  lift: number,
  chord: number,
  plate: number,
  finish: Finish,
  more: Parameters<typeof racingWing>[5],
): void {
  if (taste.scene === 'vintage') ducktail(body, 70 + lift * 0.22, finish);
  else racingWing(body, lift * (taste.scene === 'muscle' ? 0.75 : 1), chord, plate, finish, more);
}

/** Family cars go on holiday with a box or a board on the roof, and old coupes to the beach; the rest just look low. */
function holiday(body: Body, taste: Taste): void {
  const { car, size } = body;
  const roomy = car.doors[2] !== undefined || body.top(size.x0 + 330) > size.h1 - 260;
  if (isOld(taste) && !taste.second) roofLoad(body, 'board', taste.accent);
  else if (taste.scene === 'tuner' && roomy) roofLoad(body, taste.second ? 'board' : 'box', taste.accent);
  else {
    if (!isOld(taste)) roof(body, 'gloss');
    windowLouvres(body, 'gloss');
  }
}

const street: Kit = (body, taste) => {
  const { second, accent, pick } = taste;
  tint(body);
  (isOld(taste) ? pick(tailBands, rockerStripes) : pick(rockerStripes, fenderHashes))(body, taste);
  if (second) bonnet(body, 'gloss');
  else roof(body, 'gloss');
  splitter(body, 40, 54, 'gloss', accent);
  skirts(body, 44, 'gloss', accent);
  diffuser(body, 70, 'gloss');
  ducktail(body, second ? 104 : 84, second ? 'paint' : 'gloss');
};

const sport: Kit = (body, taste) => {
  const { second, pick } = taste;
  gills(body, 3);
  (isOld(taste) ? pick(hockeyStick, strobe) : pick(spear, strobe))(body, taste);
  if (taste.scene !== 'exotic') bonnetScoop(body, second ? 'satin' : 'paint');
  splitter(body, 50, 80, 'paint', 'satin');
  skirts(body, 56, 'paint', 'satin');
  diffuser(body, 90, 'satin');
  tail(body, taste, second ? 230 : 190, 320, second ? 90 : 60, second ? 'satin' : 'paint', {
    postFinish: 'paint',
    post: 130,
  });
};

const rally: Kit = (body, taste) => {
  const { second, accent, pick } = taste;
  flares(body, 70, second ? 'black' : 'paint');
  pick(sweep, worksBands, chevrons)(body, taste);
  cage(body, accent);
  raceNumber(body, taste.number, 'square', pick('yellow', 'white'));
  splitter(body, 10, 70, 'black', 'steel');
  if (taste.scene === 'exotic') {
    // It races on circuits, not through woods.
    skirts(body, 40, 'black', accent);
    canards(body, 2, 'satin');
  } else {
    mudFlaps(body, accent);
    roofScoop(body, 'paint');
    spotLamps(body);
  }
  if (isOld(taste)) ducktail(body, 70, 'black');
  else racingWing(body, 220, 320, 120, 'paint', { postFinish: 'paint', post: 170 });
};

const drift: Kit = (body, taste) => {
  const { second, accent, pick } = taste;
  flares(body, 78, 'paint', 'bolted');
  (isOld(taste) && !second ? flames : pick(lightning, claws))(body, taste);
  if (taste.scene === 'muscle') power(body, taste, 'satin');
  else bonnet(body, 'satin');
  cage(body, accent);
  splitter(body, 50, 70, 'paint', accent);
  skirts(body, 44, 'paint', accent);
  towStrap(body, accent);
  tail(body, taste, second ? 400 : 330, 360, 130, 'satin', { edge: accent });
};

const touring: Kit = (body, taste) => {
  const { accent, pick } = taste;
  flares(body, 104, 'paint', 'square');
  pick(halved, dippedNose, chequers)(body, taste);
  cage(body, 'white', true);
  raceNumber(body, taste.number, 'round', 'white');
  splitter(body, 70, 100, 'paint', 'carbon');
  skirts(body, 70, 'paint', 'carbon');
  diffuser(body, 110, 'carbon');
  if (isOld(taste)) ducktail(body, 170, accent);
  else racingWing(body, 190, 380, 160, 'carbon', { edge: accent });
};

const euro: Kit = (body, taste) => {
  const { second } = taste;
  tint(body);
  if (isOld(taste)) roof(body, 'white');
  graphic(body, '-2,-10 -2,36 102,36 102,-10', 'gloss');
  pinstripe(body, 0.84, 22, second ? 'white' : 'gold');
  archLips(body, 0, 'chrome');
  splitter(body, 16, 50, 'paint', 'chrome');
  skirts(body, 24, 'paint', 'chrome');
  holiday(body, taste);
  ducktail(body, 40, 'paint');
};

const widebody: Kit = (body, taste) => {
  const { second, accent } = taste;
  tint(body);
  roof(body, 'gloss');
  splitter(body, 90, 90, second ? 'satin' : 'paint', 'satin');
  skirts(body, 76, second ? 'satin' : 'paint', 'satin');
  flares(body, 128, second ? 'satin' : 'paint', 'bolted');
  archLines(body, 10, accent);
  diffuser(body, 150, 'satin');
  canards(body, 2, 'satin');
  windowLouvres(body, 'satin');
  skirtLine(body, 10, accent);
  towStrap(body, accent);
  ducktail(body, second ? 140 : 180, second ? 'paint' : 'satin');
};

const timeAttack: Kit = (body, taste) => {
  const { second, accent, pick } = taste;
  gills(body, 3);
  pick(carbonBlade, carbonTail)(body, taste);
  bonnet(body, 'carbon');
  if (second) roof(body, 'carbon');
  cage(body, accent);
  archLouvres(body, 'carbon');
  splitter(body, 130, 80, 'carbon', 'carbon', 240);
  canards(body, 3, accent);
  skirts(body, 40, 'carbon', accent, 210);
  diffuser(body, 170, 'carbon');
  tail(body, taste, 400, 500, 230, 'carbon', { edge: accent, post: 80 });
};

const groupA: Kit = (body, taste) => {
  flares(body, 96, 'paint', 'square');
  taste.pick(tricolour, diagonals)(body, taste);
  cage(body, 'red', true);
  raceNumber(body, taste.number, 'square', 'white');
  if (taste.scene !== 'exotic') bonnetScoop(body, 'black');
  splitter(body, 30, 120, 'paint', 'black');
  skirts(body, 30, 'black');
  towStrap(body, 'red');
  tail(body, taste, 250, 360, 120, 'paint', { postFinish: 'black', post: 150 });
};

const ultra: Kit = (body, taste) => {
  const { second } = taste;
  const accent = second ? taste.accent : 'gold';
  tint(body);
  duct(body, accent);
  carbonWave(body, { ...taste, accent });
  roof(body, 'carbon');
  bonnet(body, 'carbon');
  flares(body, 100, 'carbon');
  archLines(body, 22, accent);
  archLouvres(body, 'carbon');
  if (taste.scene === 'exotic') sharkFin(body, 'carbon');
  power(body, taste, 'carbon');
  splitter(body, 100, 90, 'carbon', accent, second ? 170 : 0);
  canards(body, 2, accent);
  skirts(body, 60, 'carbon', accent, 170);
  diffuser(body, 170, 'carbon');
  tail(body, taste, 320, 450, 180, 'carbon', { edge: accent, postFinish: 'carbon', post: 90 });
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

/** A car as it is before a kit goes on. */
export const underKits = (car: Car): Car => ({ ...car, smoothed: true });

/** Completes an assembled car with a kit, or with 0 as it leaves the works. Another `choice` gives another design. */
export function fitKit(body: Body, id: string, number: number, choice = 0): void {
  const exits = SIDE_EXITS[id];
  const ownExit = exits?.['*'] !== undefined;
  if (number) {
    const index = (number - 1) % KITS.length;
    const [kit, radius, finish] = KITS[index];
    kit(body, tasteOf(body, id, index, number > KITS.length, choice));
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
