/*
 * Searches for the genes of lowest cost by sampling alone, without a gradient. A round takes 21
 * evaluations, 20 children and the moved centre, after one for the start. The cheapest genes of
 * all rounds are returned, even if the centre has since drifted away from them.
 */
import { clamp01 } from '../../../src/core/math';
import { type Chance, gauss } from '../simulator/pipes';

export interface Found {
  genes: number[];
  cost: number;
}

const BROOD = 20;
const PARENTS = 8;
/**
 * The best parent counts ln(8.5) = 2.14 and the eighth ln(8.5 / 8) = 0.06, before the weights are
 * scaled to a sum of 1.
 */
const RANKS = Array.from({ length: PARENTS }, (_, i) => Math.log((PARENTS + 0.5) / (i + 1)));
const WEIGHTS = RANKS.map((rank) => rank / RANKS.reduce((sum, other) => sum + other));

/**
 * An evolution strategy over genes in 0..1: each brood is drawn around a centre, which moves towards the best of them,
 * and each gene's spread follows the steps that did well.
 */
export function evolve(
  start: number[],
  cost: (genes: number[]) => number,
  broods: number,
  firstSpread: number,
  chance: Chance,
): Found {
  let best = { genes: start, cost: cost(start) };
  let centre = start;
  let spread = start.map(() => firstSpread);
  for (let round = 0; round < broods; round++) {
    const brood = Array.from({ length: BROOD }, () => {
      const steps = centre.map(() => gauss(chance));
      const genes = centre.map((gene, i) => clamp01(gene + spread[i] * steps[i]));
      return { steps, genes, cost: cost(genes) };
    }).sort((a, b) => a.cost - b.cost);
    const mean = (of: (child: (typeof brood)[number]) => number) =>
      WEIGHTS.reduce((sum, weight, k) => sum + weight * of(brood[k]), 0);
    // The cap shrinks from 1.05 of the first spread towards 0.05, which forces the search to
    // settle.
    const widest = firstSpread * (1.05 - round / broods);
    centre = centre.map((_, i) => mean((child) => child.genes[i]));
    // A normal step squared averages 1, which leaves the spread alone; an average of 2 widens it
    // by 9 %.
    spread = spread.map((width, i) =>
      Math.min(widest, width * Math.exp(0.09 * (mean((child) => child.steps[i] ** 2) - 1))),
    );
    best = [best, brood[0], { genes: centre, cost: cost(centre) }].reduce((a, b) => (b.cost < a.cost ? b : a));
  }
  return best;
}
