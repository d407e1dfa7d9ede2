/** Two lines of figures over the race, for a developer whose device the server has marked. */

import { fpsForced } from '../../graphics/frameRate';
import { GPUG } from '../../graphics/gpuGuard';
import { GAME_VC } from '../../rules/build';
import { DIAG, PLOG } from '../../shell/diagnostics';
import { box } from '../../shell/draw/shapes';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { S } from '../../vehicle/state';
import { diagDevice, diagNative } from './device';

/**
 * Averages the race's frame times and draws them above the facts about the device. The log feeds
 * diagFrame with each race frame, which gathers sums in DIAG and turns them into averages at the
 * end of a short window; drawDiagOverlay reads those averages, so the figures stay still long
 * enough to be read. While it is shown, it also has the native facts asked for anew every few
 * seconds of race time.
 */
const WINDOW = { frames: 12, seconds: 0.6 };
const PROBE_EVERY_SECONDS = 5;

let switchedOn: boolean | undefined;

/** Whether the developer's switch is on ("açık"). */
export function diagUiAcik(): boolean {
  // Read from storage once; a later change of the stored value shows after a restart.
  switchedOn ??= lsGet('zq_diagui') === '1';
  return switchedOn;
}

/** Takes a race frame's whole time and its script's into the averages. */
export function diagFrame(ms: number, jsMs: number): void {
  DIAG.fN++;
  DIAG.fSum += ms;
  DIAG.fJs += jsMs;
  // The window ends at 12 frames or after more than 0.6 s of race time, whichever comes first.
  // Twelve frames adding up to 200 ms give 16.7 ms and 60 fps.
  if (DIAG.fN < WINDOW.frames && S.time - DIAG.fT <= WINDOW.seconds) return;
  DIAG.ms = DIAG.fSum / DIAG.fN;
  DIAG.js = DIAG.fJs / DIAG.fN;
  DIAG.fps = 1000 / Math.max(1, DIAG.ms);
  Object.assign(DIAG, { fN: 0, fSum: 0, fJs: 0, fT: S.time });
}

/**
 * The GPU figure is what the script leaves of the frame, not a measurement, so waiting for the
 * display counts in it too.
 */
function frameLine(): string {
  const { cv, DPR_LIM, GQUAL, FPS_CAP } = shell;
  const { fps, ms, js } = DIAG;
  return [
    `TANI vc${GAME_VC}`,
    `${Math.round(fps)} fps`,
    `kare ${ms.toFixed(1)} ms`,
    `JS ${js.toFixed(1)}`,
    `GPU ${Math.max(0, ms - js).toFixed(1)}`,
    `bs ${cv.width}x${cv.height}`,
    `dpr ${DPR_LIM}`,
    `${GQUAL}/${FPS_CAP}${fpsForced() ? '🔒' : ''}`,
    `heal ${GPUG.heals}`,
  ].join('  ');
}

function deviceLine(): string {
  // The first call in a launch runs the canvas benchmark, unless a report has already done so;
  // later ones get the stored facts.
  const { gpu, fill20, blit20 } = diagDevice();
  const { hz, therm, batT, batL, chg, psave, memAvail, lowMem } = DIAG.nat ?? {};
  const shown = (value: unknown) => (typeof value === 'number' || typeof value === 'string' ? value : '?');
  const saving = psave ? 'ACIK' : 'kapali';
  return [
    shown(gpu),
    `Hz ${shown(hz)}`,
    `termal ${shown(therm)}`,
    `pil ${shown(batT)}C ${shown(batL)}%${chg ? '+' : ''}`,
    `tasarruf ${psave === undefined ? '?' : saving}`,
    `RAM ${shown(memAvail)}MB${lowMem ? ' DUSUK' : ''}`,
    `doldur ${shown(fill20)}`,
    `blit ${shown(blit20)}`,
  ].join('  ');
}

export function drawDiagOverlay(): void {
  if (!PLOG.on || !diagUiAcik()) return;
  if (S.time - DIAG.natT > PROBE_EVERY_SECONDS) {
    // Noted before the probe, so one that fails is not tried again at the next frame.
    DIAG.natT = S.time;
    diagNative();
  }
  const { ctx } = shell;
  ctx.save();
  box('rgba(0,0,0,0.82)', 150, 54, 900, 40);
  Object.assign(ctx, { font: '11px monospace', textAlign: 'left', textBaseline: 'top', fillStyle: INK.gold });
  ctx.fillText(frameLine(), 158, 60);
  ctx.fillStyle = '#9ad0ff';
  ctx.fillText(deviceLine(), 158, 76);
  ctx.restore();
}
