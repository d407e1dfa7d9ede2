// What makes a kit one car's own: colours that stand out from its paint, and a choice among the kit's designs.
import { FABR } from '../../../src/garage/factoryColours.data';
import type { Body } from '../body/body';
import { coloured, type Finish, rgb } from '../draw/studio';

export interface Taste {
  scene: Body['car']['scene'];
  /** The kit's second edition. */
  second: boolean;
  /** Two colours that go together. */
  accent: Finish;
  partner: Finish;
  /** A racing number. */
  number: string;
  /** One of several designs: not the same for a kit's two editions. */
  pick<T>(...designs: T[]): T;
}

type Pair = readonly [accent: string, partner: string];

const LOUD: readonly Pair[] = [
  ['#e42a86', '#22b8e8'],
  ['#8cd61e', '#7a2ad8'],
  ['#ee6a14', '#f0c41c'],
  ['#22b8e8', '#1e52d0'],
  ['#f0c41c', '#d41c1e'],
  ['#12c2a8', '#e42a86'],
  ['#d41c1e', '#ee8a14'],
];
const PERIOD: readonly Pair[] = [
  ['#c4161a', '#1c3f9c'],
  ['#e8a81c', '#d8541a'],
  ['#1c50b8', '#c4161a'],
  ['#e8661a', '#38a6e8'],
  ['#148a4c', '#e8b81c'],
];
/** The least distance in RGB at which a colour stands out from the paint. */
const APART = 135;

export function tasteOf(body: Body, id: string, kit: number, second: boolean, choice: number): Taste {
  const { scene } = body.car;
  const own = [...id].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) % 9973, 7);
  const turn = own + kit * 5 + Number(second) + choice;
  const paint = rgb(FABR[id]![0]);
  const pairs = (scene === 'vintage' || scene === 'muscle' ? PERIOD : LOUD).filter(
    ([accent]) => Math.hypot(...rgb(accent).map((value, c) => value - paint[c])) > APART,
  );
  const [accent, partner] = pairs[(own + kit + Number(second)) % pairs.length];
  return {
    scene,
    second,
    accent: coloured(accent),
    partner: coloured(partner),
    number: String(2 + ((turn * 37) % 96)),
    pick: (...designs) => designs[turn % designs.length],
  };
}
