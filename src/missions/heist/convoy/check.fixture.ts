/** For tests: whether a set of convoy pictures fits together. */

import type { ConvoyGeometry } from './types';

/**
 * Slack in drawing units that the container may stick out at either end, both past the trailer and
 * past its outer posts.
 */
const OVERHANG = 0.5;
const two = (value: number): string => value.toFixed(2);

/** What doesn't fit, in words; `hiza` and `zemin` are how far coupling and road may be missed. */
export function konvoyKontrol(
  { tir, dorse, konteyner, hiza }: ConvoyGeometry,
  { hiza: miss = 2, zemin: gapMax = 1 } = {},
): string[] {
  const problems: string[] = [];
  const must = (fits: boolean, problem: string) => {
    if (!fits) problems.push(problem);
  };
  must(Math.abs(hiza.dx) <= miss, `hiza dx ${two(hiza.dx)} > ${miss}`);
  must(Math.abs(hiza.dy) <= miss, `hiza dy ${two(hiza.dy)} > ${miss}`);
  const wheels = [
    ...tir.tekerler.map((wheel) => ({ ...wheel, arac: 'tir' })),
    ...dorse.tekerler.map((wheel) => ({ ...wheel, arac: 'dorse' })),
  ];
  for (const [i, { y, r, arac }] of wheels.entries()) {
    // The road is at y 0 and heights above it are negative, so `y + r` is the tyre's lowest point:
    // below zero it floats, above zero it sinks in.
    must(Math.abs(y + r) <= gapMax, `teker ${arac}#${i} zemin sapması ${two(y + r)}`);
  }
  // Positive when the container's bottom edge lies lower than the posts' top, negative when it
  // hovers above them.
  const sunk = konteyner.y + konteyner.h - dorse.postUst;
  must(Math.abs(sunk) <= gapMax, `konteyner altı post üstünde değil: ${two(sunk)}`);
  const [rear, front] = [konteyner.x - konteyner.w / 2, konteyner.x + konteyner.w / 2];
  const within = (from: number, to: number) => rear >= from - OVERHANG && front <= to + OVERHANG;
  must(within(dorse.bbox.x0, dorse.bbox.x1), 'konteyner dorse bbox dışında');
  must(within(...dorse.postSpan), 'konteyner post açıklığı dışında');
  must(konteyner.y <= dorse.postUst, 'konteyner pivotu post altında');
  // Since y grows downwards, the larger value is the lower one: the plate's top may not rise above
  // the top of the trailer's beam.
  must(tir.plakaUst >= dorse.kirisUst, 'tır plakası dorse kirişinin üstüne taşıyor');
  must(dorse.kirisAlt <= tir.kaplin.y + miss, 'dorse kirişi tır şasisinin altına iniyor');
  return problems;
}
