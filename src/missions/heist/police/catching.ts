/** The player is caught when he is slow for too long with police around him. */

import { trfPos } from '../../../drive/traffic';
import { _L, _T } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Ev } from '../log';
import { msn3Fail } from '../outcome';
import { msn3Kv } from '../rating';
import { msn3Beep } from '../sound/cues';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import { isReeling, sameLane } from './cars';

const BESIDE = 1.6;

/** In the plain mode police cars count whose noses are ahead of the load. */
const blocks = (): boolean => C.catchMode === 'blok';

export const msn3CatchLim = (): number => msn3Kv('catchT') * (blocks() ? C.catchBlokK : 1);

/** Police cars around the player; one that is cutting in before him counts twice. */
function countAround(): number {
  let around = 0;
  let cutsIn = 0;
  for (const cop of MSN3.cops) {
    const ahead = trfPos(cop.tr) - S.dist;
    const near = Math.abs(ahead) <= C.catchNearM && Math.abs(cop.tr.lane - S.laneVis) <= BESIDE;
    if (!near || cop.crashed || isReeling(cop)) continue;
    around++;
    if (cop.blok && ahead > 0 && sameLane(cop.tr.lane, S.laneVis)) cutsIn = 1;
  }
  return around + cutsIn;
}

function countAhead(): number {
  let ahead = 0;
  for (const cop of MSN3.cops) if (cop.ahead) ahead++;
  return ahead;
}

function sound(text: string): void {
  MSN3.catchOn = true;
  msn3Ev('catch_on');
  msn3Beep();
  showMsg(_L(text), CHASE_COL.alarm, 1.6);
}

function press(count: number, enough: number, alarm: string, dt: number): void {
  if (!MSN3.catchOn) {
    if (blocks()) MSN3.catchCnt++;
    sound(alarm);
  }
  MSN3.catchFree = 0;
  const time = dt * (count > enough ? C.catchMulti : 1);
  MSN3.catchT += time;
  MSN3.catchTotal += time;
  if (MSN3.catchT >= msn3CatchLim()) msn3Fail('yakalandi');
}

/** A short breath doesn't end the alarm. */
function breathe(dt: number): void {
  if (!MSN3.catchOn) return;
  MSN3.catchFree += dt;
  if (MSN3.catchFree < C.catchDecay) return;
  MSN3.catchOn = false;
  MSN3.catchT = 0;
  msn3Ev('catch_off');
}

export function msn3CatchTick(dt: number): void {
  if (MSN3.ph !== 'pull' || MSN3.winCine) return;
  const slow = S.speed < C.catchSlowK * (MSN3.vL || MSN3.vT);
  const [count, enough] = blocks() ? [slow ? countAround() : 0, C.catchNearN] : [countAhead(), 1];
  const alarm = blocks() ? _T('🚨 POLİS SENİ SIKIŞTIRDI — HIZLAN!') : _T('🚨 Polis burnu dorsenin önünde!');
  if (count >= enough) press(count, enough, alarm, dt);
  else breathe(dt);
}
