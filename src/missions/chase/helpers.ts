/** Small questions that all parts of the chase ask, and its logs. */

import { LNS } from '../../drive/lanes';
import { trafficClock, trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { S } from '../../vehicle/state';
import { MSN } from './state';
import { MSN_CFG } from './tuning';

/** The colours that tell how things stand. */
export const CHASE_COL = {
  good: '#54c47a',
  caution: '#ffd166',
  warn: '#ff9f43',
  alarm: '#ff4d3f',
  bad: '#ff6b6b',
  squeeze: '#7fd1ff',
  caught: '#4ecdc4',
} as const;

/** From the patrol car's nose to the thief's tail, m; negative once it is level with him. */
export const msnGap = (): number => (MSN.tr ? trfPos(MSN.tr) - S.dist - MSN_CFG.carLen : 0);

/** The pursuit is on. */
export const msnKafaFaz = (): boolean => MSN.ph === 'chase' || MSN.ph === 'follow' || MSN.ph === 'go';

/** The thief has stopped and the arrest in the marked zone runs. */
export const arresting = (): boolean => MSN.ph === 'cuff' || MSN.ph === 'hands';

export const thiefLives = (): number => Math.max(0, MSN_CFG.nudgeMax - MSN.nudges);

export const topLane = (): number => LNS.lanes - 1;

const stamp = (): number => Math.round(MSN.t * 100) / 100;

/** Logs a phase or a milestone. */
export function msnLog(name: string): void {
  MSN.log.ph.push([name, stamp()]);
}

/** Logs an event. */
export function msnEv(name: string): void {
  MSN.log.ev.push([name, stamp()]);
}

/** Counts an act of a position guard, and logs it at most twice a second. */
export function noteGuard(name: string): void {
  MSN.guard[name] ??= { n: 0, t: Number.NEGATIVE_INFINITY };
  const count = MSN.guard[name];
  count.n++;
  if (S.time - count.t < 0.5) return;
  count.t = S.time;
  msnEv(name);
}

/** Changes a car's speed where it is. */
export function setSpeed(car: Traffic, v: number): void {
  car.d0 += (car.v - v) * trafficClock();
  car.v = v;
}

/** A car that is no part of the mission, and can be hit. */
export const inTheWay = (car: Traffic): boolean => !car.msn && !car.noHit;

/** A civilian, for the head-on rules. */
export const msnKafaSivil = (car: Traffic): boolean => inTheWay(car) && !car.siren && !car.cop;

/** The closing speed from which a frontal hit is a head-on crash, m/s. */
export const msnKafaEsik = (): number => (MSN_CFG.kafaDv > 0 ? MSN_CFG.kafaDv : 15);

/** The thief's rollover runs; the player's. */
export const msnTaklaSurer = (): boolean => Boolean(MSN.tk?.on);
export const msnPlTaklaSurer = (): boolean => Boolean(MSN.pk?.on);

export function removeTraffic(gone: (car: Traffic) => boolean): void {
  if (!LNS.trf.some(gone)) return;
  LNS.trf = LNS.trf.filter((car) => !gone(car));
  LNS.trfA = -1;
  LNS.jamA = -1;
}

/** The PIT position has been held long enough, or was so a moment ago. */
export const msnReady = (): boolean => MSN.okT >= MSN_CFG.pitReady || S.time - MSN.okLast <= MSN_CFG.pitTol;

/** A strip lies on the road before the thief. */
export const stripLies = (): boolean => MSN.spk?.st === 'laid' || MSN.spk?.st === 'dodge';

/** Asks the thief to swerve after a contact. */
export function msnDodgeReq(): void {
  if (!MSN.th || !MSN_CFG.dodgeOn || stripLies()) return;
  MSN.th.dodgeReq = 1;
  msnEv('dodge_req');
}
