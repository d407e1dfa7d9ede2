/*
 * Counts down the lightning timers in `WX` and paints from them. `wxTick` starts a strike when
 * `nextT` runs out, and the strike fills the flash, bolt and thunder timers together with a place
 * and a seed. The drawing only reads these, so the picture stays the same from frame to frame.
 */
import { thunder } from '../../../audio/weather/thunder';
import { FLASH_SECONDS, WX, weather } from '../../../drive/weather/state';
import { yagTunelTick } from '../../../drive/weather/tunnelRain';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { hash } from '../../hash';

const BOLT_SECONDS = 0.16;
const THUNDER_DELAY = 0.01;

/** The weather's step, once in every physics step. */
export function wxTick(dt: number): void {
  yagTunelTick(dt);
  if (!weather.RAINY) {
    // Dry weather ends the light at once but leaves `nextT` and `thunderT` untouched.
    WX.flashT = WX.boltT = 0;
    return;
  }
  WX.nextT -= dt;
  if (WX.nextT <= 0) strike();
  WX.flashT = Math.max(0, WX.flashT - dt);
  WX.boltT = Math.max(0, WX.boltT - dt);
  if (WX.thunderT > 0) {
    WX.thunderT -= dt;
    if (WX.thunderT <= 0) {
      // Below zero means that no thunder is due, so each strike sounds once. With steps of 1/60 s
      // the delay of 0.01 s is over in the strike's own step.
      WX.thunderT = -1;
      thunder();
    }
  }
}

function strike(): void {
  WX.nextT = 6 + 10 * Math.random();
  WX.flashT = FLASH_SECONDS;
  WX.boltT = BOLT_SECONDS;
  WX.boltX = 80 + Math.random() * Math.max(100, shell.DW - 160);
  WX.boltSeed = Math.random() * 1000;
  WX.thunderT = THUNDER_DELAY;
}

const BOLT_STEPS = 9;
const BRANCH_STEP = 3;

/** A plain flash and bolt over the road band. Not in use: the storm sky draws the lightning that is seen. */
export function drawLightning(): void {
  const { ctx, DW } = shell;
  ctx.save();
  if (WX.flashT > 0) {
    ctx.fillStyle = `rgba(220,230,255,${(0.42 * WX.flashT) / FLASH_SECONDS})`;
    ctx.fillRect(0, ROAD_Y, DW, ROAD_H);
  }
  if (WX.boltT > 0) {
    // Full strength until the last 0.1 s, then a linear fade: 0.05 s left gives 0.5.
    const strength = Math.min(1, WX.boltT / 0.1);
    ctx.lineCap = ctx.lineJoin = 'round';
    strokeBolt(`rgba(170,190,255,${0.35 * strength})`, 7, false);
    strokeBolt(`rgba(255,255,255,${0.95 * strength})`, 2.2, true);
  }
  ctx.restore();
}

function strokeBolt(colour: string, width: number, branched: boolean): void {
  const { ctx } = shell;
  const fall = (0.55 * ROAD_H - 6) / BOLT_STEPS;
  let x = WX.boltX;
  let y = ROAD_Y + 6;
  ctx.beginPath();
  ctx.moveTo(x, y);
  for (let step = 0; step < BOLT_STEPS; step++) {
    x += (hash(WX.boltSeed + step) - 0.5) * 46;
    y += fall;
    ctx.lineTo(x, y);
    if (branched && step === BRANCH_STEP) {
      ctx.lineTo(x + (hash(WX.boltSeed + 99) - 0.5) * 90, y + 40);
      // Back to the main stroke, or the rest of the bolt would grow from the branch's tip.
      ctx.moveTo(x, y);
    }
  }
  ctx.strokeStyle = colour;
  ctx.lineWidth = width;
  ctx.stroke();
}
