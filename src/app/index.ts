import { ev } from '../account/events';
import { loadBenchmark } from '../graphics/benchmark';
import { diagEvent, startFrameRate } from '../graphics/frameRate';
import { applyGfx, loadGraphicsSettings } from '../graphics/settings';
import { bridges } from '../host/bridges';
import { loadBrakeMode } from '../physics/controls/pedals';
import { loadPedalGuide } from '../render/controls/pedalGuide';
import { loadAdvice } from '../screens/menu/graphicsAdvice';
import { DEVICE, gq4Oto } from '../shell/device';
import { startHeadroom } from '../shell/headroom';
import { startCanvas } from '../shell/resize';
import { shell } from '../shell/state';
import { zqBack } from './input/back';
import { startKeyboard } from './input/keyboard';
import { startPointer } from './input/pointer';
import { zqMemLow } from './memory';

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
  startHeadroom();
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
