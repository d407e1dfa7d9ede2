/** What keeps a car on a bridge, and on the road. */

import { box, disc } from '../../shell/draw/shapes';
import { bevel, every, fading, glazeDown, grain, pole, rail, shadow } from './brushes';
import { STRIP_W } from './rows';
import { panel, type Sprite } from './sprites';
import { ink, levelInk } from './stage';

interface Railing {
  /** The distances of its balusters and of its posts, and a post's width. */
  balusters: number;
  posts: number;
  postW: number;
  colours(): { rails: string; posts: string; deck: string };
}

/** A steel bridge's railing ("ray") on the edge of its deck. */
export const railing = ({ balusters, posts, postW, colours }: Railing): Sprite =>
  panel('ray', STRIP_W, 24, 0, () => {
    const paint = colours();
    every(balusters, 0, STRIP_W, (x) => pole(paint.rails, x, 4, 1.4, 10));
    rail(paint.rails, 0, 2, STRIP_W, 3);
    rail(paint.rails, 0, 13, STRIP_W, 2);
    every(posts, 0, STRIP_W, (x) => pole(paint.posts, x, 0, postW, 16));
    box(paint.deck, 0, 15, STRIP_W, 9);
    every(posts, 0, STRIP_W, (x) => bevel(x, 15, posts, 9));
    glazeDown(fading(0, 0.3), 0, 17, STRIP_W, 7);
    grain('stone', 0.2);
  });

/** A guard rail 7 high with a groove along it, bolted to a post at `firstBolt` and at every `bolts` after it. */
export function paintGuardRail(y: number, groove: number, bolts: number, firstBolt: number): void {
  box(ink('#b4bac0', '#464c56'), 0, y, STRIP_W, 7);
  box(ink('#858c94', '#2e333b'), 0, y + 3, STRIP_W, groove);
  box(levelInk('#e2e6ea', '#68707c'), 0, y, STRIP_W, 1.4);
  glazeDown(fading(0, 0.34), 0, y + 5, STRIP_W, 2);
  glazeDown(fading(0.4, 0), 0, y + 7, STRIP_W, 4);
  every(bolts, firstBolt, STRIP_W, (x) => disc(shadow(0.5), x, y + 3 + groove / 2, 0.7));
  grain('stone', 0.16);
}
