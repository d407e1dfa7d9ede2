/*
 * Draws a six-column strip on a ramp whose slope shrinks from frame to frame, and measures how far
 * apart the feet of neighbouring pieces lie. The mocked surface notes each canvas's origin and
 * lean; `drawImage` combines these with where the copy lands and puts foot heights into `ends`,
 * which both loops check. `shell.last` must advance before each counted draw, as it tells frames
 * apart when columns take turns.
 */
import { expect, it, vi } from 'vitest';
import { shell } from '../shell/state';
import { LeaningStrip } from './leaningStrip';

/** Canvases that know where their strip's foot lies and how it leans. */
interface Copy {
  x: number;
  y: number;
  lean: number;
}

const paints = vi.hoisted(() => ({ n: 0 }));

vi.mock('../shell/surface', () => {
  const surfaceOf = (canvas: Copy) => ({
    canvas,
    save() {},
    restore() {},
    translate() {},
    setTransform: (_a: number, _b: number, _c: number, _d: number, x: number, y: number) =>
      Object.assign(canvas, { x, y }),
    rotate: (lean: number) => Object.assign(canvas, { lean }),
  });
  return {
    anySurface: () => surfaceOf({ x: 0, y: 0, lean: 0 }),
    reuseCanvas: surfaceOf,
    tvkSifirla() {},
    withContext(_: unknown, paint: () => void) {
      paints.n++;
      paint();
    },
  };
});

it.each([
  { name: 'a strip', settings: {} },
  { name: 'an opaque one that takes turns', settings: { opaque: true, takesTurns: true } as const },
])('$name stays in one piece on a ramp that bends, though each frame renews but one column', ({ settings }) => {
  const columns = 6;
  const width = 600;
  let lean = 0.05;
  const ends: [left: number, right: number][] = [];
  shell.RSD = 1;
  shell.ctx = Object.assign(Object.create(null), {
    canvas: { width },
    // With cos and sin as its first entries the zoom stays 1, so only the lean can outdate a
    // column.
    getTransform: () => ({ a: Math.cos(lean), b: Math.sin(lean), c: 0, d: 1, e: 0, f: 300 }),
    ...Object.fromEntries(
      ['resetTransform', 'setTransform', 'save', 'restore', 'beginPath', 'rect', 'clip'].map((name) => [
        name,
        () => {},
      ]),
    ),
    drawImage(copy: Copy, ...place: number[]) {
      const isWhole = place.length === 2;
      // Eight numbers follow the canvas when a part is copied: source x, source width and target y
      // are at 0, 2 and 5.
      const [from, w, top] = isWhole ? [0, width / columns, place[1]] : [place[0], place[2], place[5]];
      const footAt = (x: number) => top + copy.y + copy.lean * (x - copy.x);
      ends.push([footAt(from), footAt(from + w)]);
    },
  });
  const strip = new LeaningStrip({
    columns,
    limit: columns,
    columnW: width / columns,
    height: 100,
    source: () => 1,
    paint() {},
    ...settings,
  });
  const jumps = () => ends.slice(1).map(([left], i) => Math.abs(left - ends[i][1]));
  // Nothing is kept yet, so this paints all six columns, which would break the limit of one below.
  strip.draw(0, 0, 0, width, 0);

  for (; lean > 0; lean -= 0.0014) {
    shell.last++;
    ends.length = 0;
    paints.n = 0;
    strip.draw(0, 0, 0, width, 0);
    expect(paints.n).toBeLessThanOrEqual(1);
    // A column may lag six frames, about 0.0084 rad: hung by its middle, it is 0.42 pixels off at
    // either end of its 100. Two such ends and the rounding stay below 2.
    expect(Math.max(...jumps())).toBeLessThan(2);
  }

  // On an even ramp they meet as closely as whole pixels allow.
  for (lean = 0.05; lean > 0; lean -= 0.0014) {
    // One column is renewed per frame, so after six all are fresh; only the seventh frame's ends
    // are measured.
    for (let frame = 0; frame <= columns; frame++) {
      shell.last++;
      ends.length = 0;
      strip.draw(0, 0, 0, width, 0);
    }
    expect(Math.max(...jumps())).toBeLessThan(1.05);
  }
});
