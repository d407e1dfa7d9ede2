/** How far repeating things on the road smear at speed, so that they do not strobe. Design units; speeds in m/s. */
import { clamp, lerp, smoothstep } from '../core/math';
import { PXM } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { KMH_PER_MS } from '../vehicle/constants';

/** The guard rail's posts stand nearer than the road and pass faster. */
export const RAIL_POST = { width: 7, period: 110, parallax: 1.35 } as const;

const LONGEST_FRAME = 0.05;
const noticeable = (blur: number) => (blur > 0.25 ? blur : 0);

/** Weight of the high-speed blur: none up to 200 km/h, full from 230. */
export function serHizW(speed: number): number {
  return smoothstep((Math.abs(speed) * KMH_PER_MS - 200) / 30);
}

/** The everyday blur of dashes that repeat every `period`; it never closes their gaps. */
export function laneBlur0(length: number, period: number, speed: number): number {
  const travel = Math.abs(speed) * PXM * clamp(shell.FDT, 0, LONGEST_FRAME);
  return noticeable(smoothstep((travel / period - 0.15) / 0.2) * Math.min(travel, period - length - 1));
}

/** The high-speed blur, which may merge the dashes into one line. */
export function serHizBl(length: number, period: number, speed: number): number {
  const travel = Math.abs(speed) * PXM * clamp(shell.FDT, 1 / 30, LONGEST_FRAME);
  const gap = period - length;
  if (!(gap > 0 && travel > 0)) return 0;
  return Math.max(Math.min(travel, gap), gap * smoothstep((travel / period - 0.25) / 0.25));
}

export function laneBlur(length: number, period: number, speed: number): number {
  return noticeable(lerp(laneBlur0(length, period, speed), serHizBl(length, period, speed), serHizW(speed)));
}

/** The blur of the rail's posts (dikme). */
export function serHizDikme(speed: number): number {
  return noticeable(serHizW(speed) * serHizBl(RAIL_POST.width, RAIL_POST.period, RAIL_POST.parallax * speed));
}
