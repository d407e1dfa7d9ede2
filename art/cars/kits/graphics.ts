// The stickers of the body kits, in the flank's own coordinates. A sticker covers only paint, so the uppermost comes
// first; and no colour may cover so much that the game takes it for the body's.
import type { Body } from '../body/body';
import { lerp, steps } from '../draw/curves';
import type { Finish } from '../draw/studio';
import { flameShape } from '../liveries/flank';
import { graphic } from './dress';
import type { Taste } from './taste';

type Design = (body: Body, taste: Taste) => void;

/** A band from tail to nose between two heights. */
const band = (body: Body, from: number, to: number, finish: Finish) =>
  graphic(body, `-2,${from} -2,${to} 102,${to} 102,${from}`, finish);

/** A bar from under the sill to over the roof, whose top leans forward by `lean`. */
const slash = (body: Body, u: number, wide: number, lean: number, finish: Finish) =>
  graphic(body, `${u},-10 ${u + lean},230 ${u + lean + wide},230 ${u + wide},-10`, finish);

export const rockerStripes: Design = (body, { accent }) => {
  graphic(body, '20,20 21,31 76,31 75,20', 'white');
  graphic(body, '21.3,34 21.7,38.5 76.7,38.5 76.3,34', accent);
};

/** A stripe that breaks up into ever shorter blocks. */
export const strobe: Design = (body, { accent }) => {
  graphic(body, '44,58 45.5,74 84,70 80,60', 'white');
  steps(40.5, 14, 8).forEach((u, i) => {
    const wide = lerp(2.8, 0.9, i / 7);
    graphic(body, `${u},58 ${u + 1.5},74 ${u + 1.5 + wide},74 ${u + wide},58`, accent);
  });
};

export const spear: Design = (body, { accent }) => {
  graphic(body, '-2,62 -2,88 34,82 86,68 34,68', 'satin');
  graphic(body, '-2,54 -2,61 34,67 74,66 34,60', accent);
};

export const hockeyStick: Design = (body) => graphic(body, '4,112 10,112 13,84,90 88,80 88,76 10,68,140', 'white');

export const tailBands: Design = (body, { accent }) => {
  slash(body, 5, 6, 0, 'white');
  for (const u of [3.2, 11.6]) slash(body, u, 1.2, 0, accent);
};

export const fenderHashes: Design = (body, { accent }) => {
  graphic(body, '66,56 69,130 72,130 69,56', 'white');
  graphic(body, '62,56 65,104 68,104 65,56', accent);
};

/** Stripes that fall from the tail to the doors. */
export const sweep: Design = (body, { accent, partner }) => {
  graphic(body, '-2,96 -2,112 20,112,200 42,50,300 102,42 102,30 40,34,300 18,96,200', accent);
  graphic(body, '-2,82 -2,96 18,96,200 40,34,300 102,30 102,21 38,23,300 16,82,200', 'white');
  graphic(body, '-2,68 -2,82 16,82,200 38,23,300 102,21 102,12 36,12,300 14,68,200', partner);
};

export const worksBands: Design = (body, { accent, partner }) => {
  band(body, 79, 92, accent);
  band(body, 70, 79, 'white');
  band(body, 57, 70, partner);
};

export const chevrons: Design = (body, { accent, partner }) => {
  for (const [i, finish] of [partner, 'white' as const, accent].entries()) {
    const u = 9 + i * 5;
    graphic(body, `${u},230 ${u + 5},230 ${u + 25},50 ${u + 17},-10 ${u + 12},-10 ${u + 20},50`, finish);
  }
};

export const lightning: Design = (body, { accent, partner }) => {
  graphic(body, '4,96 32,90 27,82 58,80 49,70 84,66 42,62 47,74 19,76 23,86', accent);
  graphic(body, '24,26 72,42 56,50 84,57 40,56 48,45', partner);
  graphic(body, '-2,20 -2,98 22,92 16,80 44,84 36,66 66,64 50,48 76,36 40,30 46,16', 'satin');
};

export const claws: Design = (body, { accent, partner }) => {
  for (const [i, finish] of [accent, partner, accent, 'white' as const].entries()) {
    const [u, top] = [24 + i * 12, 98 - i * 12];
    graphic(body, `${u},8 ${u + 7},${top * 0.62} ${u + 22},${top} ${u + 11},${top * 0.5} ${u + 6},8`, finish);
  }
  graphic(body, '-2,-10 -2,60 20,96 34,98 28,70 48,92 42,52 62,76 56,34 74,50 70,-10', 'satin');
};

export const flames: Design = (body) => {
  graphic(body, flameShape(50), 'yellow');
  graphic(body, flameShape(26), 'red');
};

export const halved: Design = (body, { accent }) => {
  slash(body, -22, 36, 16, accent);
  slash(body, 15.5, 3, 16, 'white');
};

export const dippedNose: Design = (body, { accent }) => {
  slash(body, 74, 50, 20, accent);
  slash(body, 70.5, 2.4, 20, 'white');
  band(body, -10, 22, 'satin');
};

export const chequers: Design = (body, { accent }) => {
  slash(body, -22, 26, 16, accent);
  for (let row = 0; row < 7; row++) {
    for (let column = row % 2; column < 9; column += 2) {
      const [u, v] = [5 + column * 2.6 + row * 0.95, 4 + row * 14];
      graphic(body, `${u},${v} ${u + 0.95},${v + 14} ${u + 3.55},${v + 14} ${u + 2.6},${v}`, 'white');
    }
  }
};

/** Three stripes that come down the rear pillar and run on to the nose. */
export const tricolour: Design = (body, { accent, partner }) => {
  for (const [i, finish] of [partner, 'white' as const, accent].entries()) {
    const [u, v] = [26 + i * 3.6, 12 + i * 13];
    const shape = `${u - 16},230 ${u - 12.4},230 ${u + 3.6},${v + 13},160 102,${v + 13} 102,${v} ${u},${v},160`;
    graphic(body, shape, finish);
  }
};

export const diagonals: Design = (body, { accent, partner }) => {
  for (const [i, finish] of [accent, 'white' as const, partner].entries()) slash(body, 10 + i * 6, 6, 26, finish);
};

export const carbonBlade: Design = (body, { accent }) => {
  graphic(body, '20,-10 30,42 72,30 78,-10', 'carbon');
  graphic(body, '30,42 31,49 73,36 72,30', accent);
};

export const carbonTail: Design = (body, { accent }) => {
  graphic(body, '-2,-10 -2,230 20,230 42,56 36,26 76,20 78,-10', 'carbon');
  graphic(body, '20,230 22.4,230 44.6,56 39,32 76,25 76,20 36,26 42,56', accent);
};

export const carbonWave: Design = (body, { accent }) => {
  graphic(body, '-2,-10 -2,74 24,70,200 48,34,300 102,26 102,-10', 'carbon');
  graphic(body, '-2,74 -2,79 25,75,200 49,38,300 102,30 102,26 48,34,300 24,70,200', accent);
};
