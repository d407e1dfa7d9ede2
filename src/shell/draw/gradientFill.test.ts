/*
 * Runs fillFromBitmap frame by frame on stub surfaces and fake timers, to tell when a gradient's
 * bitmap is made and when it is copied. What a frame reports is read before noteFrameEnds.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { noteFrameBegins, noteFrameEnds } from '../spareTime';
import { shell } from '../state';
import { fillFromBitmap, GFILL, gfillForget, gfillRegister } from './gradientFill';

const surfaceOf = (width: number, height: number) => ({
  canvas: { width, height },
  getTransform: () => ({ a: 1, b: 0, c: 0, d: 1, e: 0, f: 0 }),
  resetTransform() {},
  setTransform() {},
  clearRect() {},
  fillRect() {},
  drawImage: vi.fn(),
});

vi.mock('../surface', () => ({
  newSurface: (width: number, height: number) => surfaceOf(width, height),
  freeSoon() {},
  noteRepainted() {},
}));

const screen = surfaceOf(960, 540);
let gradient: CanvasGradient;

/** A frame that fills the gradient, and the jobs' turn after it. Tells whether the frame copied a bitmap, or made one. */
function frame(): { copied: boolean; made: boolean } {
  const before = GFILL.lru.size;
  noteFrameBegins();
  const copied = fillFromBitmap(screen as unknown as CanvasRenderingContext2D, gradient, 0, 0, 960, 540);
  const made = GFILL.lru.size > before;
  noteFrameEnds();
  return { copied, made };
}

function frames(count: number): void {
  for (let i = 0; i < count; i++) {
    expect(frame()).toEqual({ copied: false, made: false });
    vi.advanceTimersByTime(16);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  gfillForget();
  // Fills are counted by gradient and outlast gfillForget, so only a new object starts at zero.
  gradient = {} as CanvasGradient;
  gfillRegister(gradient);
  Object.assign(shell, { SCREEN: 'menu', cv: screen.canvas });
});

it('makes between frames what a menu goes on filling, and at once what a drive fills', () => {
  // Sixty fills only raise the count; the 61st finds it at 60 and queues the bitmap, made after
  // that frame, so the 62nd copies it.
  frames(61);
  expect(frame()).toEqual({ copied: true, made: false });

  gfillForget();
  Object.assign(shell, { SCREEN: 'game' });
  expect(frame()).toEqual({ copied: true, made: true });
});

it('makes none for a gradient that went before its turn came', () => {
  // The 61st fill queues the bitmap, but gfillForget drops its maker before the timers advance, so
  // a later job finds nothing to make.
  frames(60);
  frame();
  gfillForget();
  vi.advanceTimersByTime(1000);
  expect(GFILL.lru.size).toBe(0);
});
