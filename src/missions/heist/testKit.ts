/** For the heist's tests and tools: a heist without the service, and a driver with a player's controls alone. */

import { middleOf } from '../../core/geometry';
import { LNS } from '../../drive/lanes';
import { ML } from '../../drive/loading';
import { trfPos } from '../../drive/traffic';
import { mpLaneChange } from '../../physics/hooks';
import { S } from '../../vehicle/state';
import { msn3Leave, msn3Release, msn3Start, msn3Tap } from '../hooks';
import { GOREV } from '../state';
import { msn3Cruise } from './autopilot';
import { msn3HookCond } from './hook/condition';
import { msn3BtnRect } from './hud/layout';
import { MSN3 } from './state';

const FINGER = 7;
/** Where the driver waits behind the trailer, and how far ahead he looks, m. */
const BEHIND = 10;
const LOOK_AHEAD = 90;
/** m/s² */
const EASY_BRAKING = 4;

/** Starts a heist, past its loading screen, as if the server had opened a run. */
export function startHeist(): void {
  msn3Leave();
  GOREV.oturum = { sid: 'run', gun: '', gorev: 'konteyner', tip: 'tam', sev: -1, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  msn3Start();
  ML.on = false;
}

const blocked = (lane: number): boolean =>
  LNS.trf.some((car) => {
    const ahead = trfPos(car) - S.dist;
    return !car.msn3 && Math.abs(car.lane - lane) < 0.7 && ahead > -8 && ahead < LOOK_AHEAD;
  });

/** Past the civilians, and at last into the convoy's lane. */
function chooseLane(gap: number): void {
  const home = MSN3.K?.lane ?? 1;
  const wanted = [S.lane, S.lane + 1, S.lane - 1].filter((lane) => lane >= 0 && lane < LNS.lanes && !blocked(lane));
  const target = gap < 150 && !blocked(home) ? home : (wanted[0] ?? S.lane);
  if (target !== S.lane && S.laneCd <= 0) mpLaneChange(Math.sign(target - S.lane));
}

function catchUp(dt: number): void {
  const { gap } = msn3HookCond();
  chooseLane(gap);
  const left = gap - BEHIND;
  const faster = left > 0 ? Math.min(0.4 * left, Math.sqrt(2 * EASY_BRAKING * left)) : Math.max(-5, 0.4 * left);
  msn3Cruise(Math.min(MSN3.vL, (MSN3.K?.v ?? 0) + faster), dt);
}

function useHook(): void {
  if (!MSN3.hook) msn3Tap(middleOf(msn3BtnRect()), FINGER);
  else if (Math.abs(MSN3.hook.x - 0.5) < 0.05) msn3Release({ pointerId: FINGER } as PointerEvent);
}

/** One frame at the wheel, before the physics step. */
export function driveHeist(dt: number): void {
  if (MSN3.ph === 'fren') Object.assign(S, { gas: 0, brake: MSN3.hk?.st === 'fly' ? 0 : 1 });
  else if (MSN3.ph === 'radio' || MSN3.ph === 'yetis' || MSN3.ph === 'kanca') catchUp(dt);
  else if (MSN3.ph === 'pull' && !MSN3.winCine) msn3Cruise(MSN3.vL, dt);
  if (MSN3.ph === 'kanca' && (MSN3.hook || MSN3.hookWin?.ok)) useHook();
}
