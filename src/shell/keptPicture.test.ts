/*
 * Checks how hidden drawings share out their time: what is painted before the limit, what waits
 * for the next call, and that nothing finished is painted again. Painters move a fake clock
 * forward themselves and note their names, so each expectation follows from adding up
 * milliseconds. Surfaces are faked, since only the order of the painting matters.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { widthOf } from './draw/text';
import { drawHidden, drawPart, drawPartsHidden, screenPicture } from './keptPicture';
import { shell } from './state';

/**
 * Whatever the object lacks answers as a function that does nothing, so painters may call any
 * drawing method. `getTransform` gives nothing either, which is why the tests use `screenPicture`:
 * it never asks for the transform.
 */
const contextOf = (canvas: object) =>
  new Proxy({ canvas }, { get: (own, name) => Reflect.get(own, name) ?? (() => {}) }) as CanvasRenderingContext2D;

vi.mock('./surface', () => ({
  anySurface: (width: number, height: number) => contextOf({ width, height }),
  returnSurface() {},
  // Painters draw on `shell.ctx`, so it has to be swapped for the picture's context and put back
  // afterwards.
  withContext(context: CanvasRenderingContext2D, draw: () => void) {
    const before = shell.ctx;
    shell.ctx = context;
    draw();
    shell.ctx = before;
  },
}));

const AREA = { x: 0, y: 0, w: 10, h: 10 };

// A new canvas and context for each test, so a `measureText` that one test adds doesn't reach the
// next. At an `RSD` of 1, units are pixels.
beforeEach(() => {
  vi.useFakeTimers();
  const canvas = {} as HTMLCanvasElement;
  Object.assign(shell, { cv: canvas, ctx: contextOf(canvas), RSD: 1 });
});

it('stops painting when a hidden drawing is out of time, and goes on from there, but never cuts a picture short', () => {
  const painted: string[] = [];
  const picture = (name: string, inner?: () => void) =>
    screenPicture(AREA, () => {
      vi.advanceTimersByTime(6);
      painted.push(name);
      inner?.();
    });
  const pictures = [picture('dial'), picture('panel', picture('knob')), picture('lever')];
  const draw = () => {
    for (const drawPicture of pictures) drawPicture();
  };

  // The dial ends at 6 ms, below the limit of 10, so the panel may begin. It ends at 12, yet its
  // knob is still painted, because it belongs to a picture already begun. The lever has to wait.
  expect(drawHidden(draw, 10)).toBe(false);
  expect(painted).toEqual(['dial', 'panel', 'knob']);
  expect(drawHidden(draw, 10)).toBe(true);
  expect(painted).toEqual(['dial', 'panel', 'knob', 'lever']);
});

it('paints one picture at least in each hidden drawing, however slow the rest of it is', () => {
  const pictures = [screenPicture(AREA, () => {}), screenPicture(AREA, () => {})];
  const draw = () => {
    // The 20 ms pass before the first picture is reached, so the limit is over by then. If that
    // stopped all painting, the drawing would never be complete.
    vi.advanceTimersByTime(20);
    for (const drawPicture of pictures) drawPicture();
  };
  expect([drawHidden(draw, 10), drawHidden(draw, 10)]).toEqual([false, true]);
});

it('measures a few new texts of an unseen menu in each frame; a race, whose figures always change, is soon complete', () => {
  const measured: string[] = [];
  const measureText = (text: string) => {
    vi.advanceTimersByTime(6);
    measured.push(text);
    return { width: 50 };
  };
  Object.assign(shell, { ctx: Object.assign(shell.ctx, { measureText }), SCREEN: 'menu' });
  const draw = (texts: string) => () => {
    for (const text of texts) widthOf(text, 'bold');
  };

  // Each text takes 6 ms: "a" ends at 6, "b" at 12, and "c" is put off. The next call knows both
  // widths and measures only the other two.
  expect([drawHidden(draw('abcd'), 10), measured.join('')]).toEqual([false, 'ab']);
  expect([drawHidden(draw('abcd'), 10), measured.join('')]).toEqual([true, 'abcd']);
  // Now all four are measured in one go, though they take 24 ms against a limit of 10.
  Object.assign(shell, { SCREEN: 'game' });
  expect([drawHidden(draw('efgh'), 10), measured.join('')]).toEqual([true, 'abcdefgh']);
});

it('draws a race hidden part by part: each until it lacks nothing, all of them for each new race, and always on show', () => {
  const drawn: string[] = [];
  const part = (name: string, inner?: () => void) => () => {
    vi.advanceTimersByTime(20);
    drawn.push(name);
    inner?.();
  };
  const dials = [1, 2].map((dial) => screenPicture(AREA, () => void drawn.push(`dial ${dial}`)));
  const parts = [
    part('road', () => {
      for (const drawDial of dials) drawDial();
    }),
    part('controls'),
    part('panel'),
  ];
  const race = () => parts.forEach(drawPart);
  const frame = (occasion: number) => {
    drawn.length = 0;
    return [drawPartsHidden(race, 10, occasion), ...drawn];
  };

  // The road alone uses up the limit, so only one dial is painted and the road comes again in the
  // next frame. Once it has its second dial it lacks nothing, and the controls follow.
  expect(frame(1)).toEqual([false, 'road', 'dial 1']);
  expect(frame(1)).toEqual([false, 'road', 'dial 2']);
  expect(frame(1)).toEqual([false, 'controls']);
  // A new occasion starts again at the road, although the panel was never reached. Both dials are
  // kept by now, so one frame is enough for it.
  expect(frame(2)).toEqual([false, 'road']);
  expect(frame(2)).toEqual([false, 'controls']);
  expect(frame(2)).toEqual([true, 'panel']);
  drawn.length = 0;
  // Outside a hidden drawing no part is skipped, whatever the time.
  race();
  expect(drawn).toEqual(['road', 'controls', 'panel']);
});
