import { bridges } from '../host/bridges';
import { ev } from '../online/hooks';
import { diagEvent, startFrameRate } from '../shell/frameRate';
import { loadAdvice } from '../shell/graphics/advice';
import { loadBenchmark } from '../shell/graphics/benchmark';
import { DEVICE, gq4Oto } from '../shell/graphics/device';
import { zqMemLow } from '../shell/graphics/memory';
import { applyGfx, loadGraphicsSettings } from '../shell/graphics/settings';
import { startCanvas } from '../shell/resize';
import { shell } from '../shell/state';
import { loadPedalGuide } from '../vehicle/controls/pedalGuide';
import { loadBrakeMode } from '../vehicle/controls/pedals';
import { zqBack } from './input/back';
import { startKeyboard } from './input/keyboard';
import { startPointer } from './input/pointer';

const LOW_MEMORY_REPORT_MS = 15_000;

function reportLowMemoryTier(): void {
  if (!gq4Oto() || shell.GQUAL !== 'lo') return;
  diagEvent(`gq4:${DEVICE.kay}:${DEVICE.mb}`);
  ev('gq4_lo');
}

/** The canvas, with the stored graphics settings in force from the first frame. */
export function startGraphics(): void {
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
