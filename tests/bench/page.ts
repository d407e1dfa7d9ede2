/** The bench's side of the page. It runs before the game and answers the calls of `tests/bench.ts`. */
import { noteFrameBegins } from '../../src/shell/spareTime';
import { shell } from '../../src/shell/state';
import { signedText } from '../../src/shell/storage';
import { awaitsFrame, holdTime, passTime, realNow, realTimeout, refreshDisplay } from './clock';
import { loadsDone, watchLoads } from './loads';
import { runScript } from './names';
import { tellServerTheTime } from './pageClock';
import { recordDrawing } from './recorder';
import { holdSound, renderSound, soundTargets } from './sound';
import { forgetTexts, type Written, watchTexts, writtenTexts } from './written';

export interface PageOptions {
  plain: Record<string, string>;
  signed: Record<string, unknown>;
  seed: number;
  epoch: number;
  renderer: string;
  sound: boolean;
  watchTexts: boolean;
  realTime: boolean;
}

declare global {
  var benchOptions: PageOptions;
  var bench: typeof pageBench;
}

const UNMASKED_RENDERER = 0x9246;
const FRAMES_BETWEEN_WAITS = 6;
/** On a busy machine a start takes many times as long as usual. */
const LONGEST_START_MS = 120_000;

function fillStorage({ plain, signed }: PageOptions): void {
  // After a reload the game finds what it has stored itself.
  if (sessionStorage.getItem('filled')) return;
  sessionStorage.setItem('filled', '1');
  for (const [key, text] of Object.entries(plain)) localStorage.setItem(key, text);
  for (const [key, value] of Object.entries(signed))
    localStorage.setItem(`${key}2`, signedText(key, JSON.stringify(value)));
}

function seedChance(seed: number): void {
  let state = seed;
  Math.random = () => {
    state = (state + 0x6d2b79f5) | 0;
    let bits = Math.imul(state ^ (state >>> 15), state | 1);
    bits ^= bits + Math.imul(bits ^ (bits >>> 7), bits | 61);
    return ((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** A headless browser reports a software renderer, upon which the game would drop its quality. */
function nameRenderer(renderer: string): void {
  const { getParameter } = WebGLRenderingContext.prototype;
  WebGLRenderingContext.prototype.getParameter = function (name) {
    return name === UNMASKED_RENDERER ? renderer : getParameter.call(this, name);
  };
}

/** Runs all drawing code, but under an empty clip: pixels are what costs. */
function refreshUnpainted(): void {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.rect(0, 0, 0, 0);
  ctx.clip();
  refreshDisplay();
  ctx.restore();
}

const pageBench = {
  realNow,
  passTime,
  refreshDisplay,
  loadsDone,
  runScript,
  soundTargets,

  /** Waits until the game has asked for its first frame; false if it never does. */
  async started(): Promise<boolean> {
    const deadline = realNow() + LONGEST_START_MS;
    while (!awaitsFrame() && !document.getElementById('zq-splash-err') && realNow() < deadline) {
      await new Promise((resolve) => realTimeout(resolve, 5));
    }
    await document.fonts.ready;
    await loadsDone();
    return awaitsFrame();
  },

  async frames(count: number, hz: number, each?: string, seen = true): Promise<void> {
    for (let frame = 0; frame < count; frame++) {
      if (frame % FRAMES_BETWEEN_WAITS === 0) await loadsDone();
      passTime(1000 / hz);
      if (each) runScript(each);
      // On a fast display the pacer may skip the very last callback.
      if (seen && count - frame <= Math.ceil(hz / 60)) refreshDisplay();
      else refreshUnpainted();
    }
  },

  async wait(seconds: number): Promise<void> {
    for (let left = seconds * 1000; left > 0; left -= 250) {
      passTime(Math.min(left, 250));
      await loadsDone();
    }
  },

  render: (seconds: number, each: string, withGame: boolean) =>
    renderSound(seconds, () => {
      if (withGame) passTime(1000 / 60);
      // A late frame builds no part of the sound.
      noteFrameBegins();
      if (each) runScript(each);
      if (withGame) refreshUnpainted();
    }),

  drawn: (count: number) => recordDrawing(shell.ctx, shell.RS, () => pageBench.frames(count, 60)),

  /** Where each text of the next frame stands, on a display of `hz`. */
  async written(hz: number): Promise<Written[]> {
    forgetTexts();
    await pageBench.frames(1, hz);
    return writtenTexts();
  },

  /** The calls that some drawing makes on the main context, outside any frame. */
  recordCalls: (draw: () => void) => recordDrawing(shell.ctx, shell.RS, async () => draw()),

  pointer(type: string, x: number, y: number, pointerId: number, pointerType = 'touch'): void {
    const { left, top, right } = shell.cv.getBoundingClientRect();
    const at = shell.turned
      ? { clientX: right - y * shell.scale, clientY: top + x * shell.scale }
      : { clientX: left + x * shell.scale, clientY: top + y * shell.scale };
    shell.cv.dispatchEvent(
      new PointerEvent(type, { ...at, pointerId, pointerType, buttons: 1, bubbles: true, cancelable: true }),
    );
  },

  key(type: string, key: string): void {
    document.body.dispatchEvent(new KeyboardEvent(type, { key, bubbles: true, cancelable: true }));
  },

  setHidden(hidden: boolean): void {
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
    Object.defineProperty(document, 'visibilityState', { value: hidden ? 'hidden' : 'visible', configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  },
};

fillStorage(benchOptions);
seedChance(benchOptions.seed);
nameRenderer(benchOptions.renderer);
if (!benchOptions.realTime) {
  holdTime(benchOptions.epoch);
  tellServerTheTime();
  watchLoads();
}
if (benchOptions.sound) holdSound();
if (benchOptions.watchTexts) watchTexts();
globalThis.bench = pageBench;
