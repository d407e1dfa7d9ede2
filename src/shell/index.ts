/*
 * Starts the two halves of the shell, graphics and input, and hands the host its entry points
 * through `bridges`. In both, what is stored is loaded first, and only then do the parts start
 * that work with it.
 */
import { bridges } from '../host/bridges';
import { ev } from '../online/hooks';
import { diagEvent, startFrameRate } from './frameRate';
import { loadAdvice } from './graphics/advice';
import { loadBenchmark } from './graphics/benchmark';
import { DEVICE, gq4Oto } from './graphics/device';
import { zqMemLow } from './graphics/memory';
import { applyGfx, loadGraphicsSettings } from './graphics/settings';
import { zqBack } from './input/back';
import { startKeyboard } from './input/keyboard';
import { loadPedalGuide } from './input/pedalGuide';
import { loadBrakeMode } from './input/pedals';
import { startPointer } from './input/pointer';
import { startCanvas } from './resize';
import { shell } from './state';

const LOW_MEMORY_REPORT_MS = 15_000;

function reportLowMemoryTier(): void {
  // Read when the timer fires, not at the start, so a quality that changes within the first 15
  // seconds is reported as it stands by then.
  if (!gq4Oto() || shell.GQUAL !== 'lo') return;
  diagEvent(`gq4:${DEVICE.kay}:${DEVICE.mb}`);
  ev('gq4_lo');
}

/** The canvas, with the stored graphics settings in force from the first frame. */
export function startGraphics(): void {
  // The loads have to come before `startCanvas` and `applyGfx`, or the first frame would be drawn
  // with the defaults.
  loadGraphicsSettings();
  loadBenchmark();
  loadAdvice();
  startFrameRate();
  startCanvas();
  applyGfx();
  bridges.zqMemLow = zqMemLow;
  setTimeout(reportLowMemoryTier, LOW_MEMORY_REPORT_MS);
}

export function startInput(): void {
  loadBrakeMode();
  loadPedalGuide();
  startPointer();
  startKeyboard();
  bridges.zqBack = zqBack;
}
