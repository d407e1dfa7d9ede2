import { wallNow } from '../core/clock';
import { EVT } from './state';

/** With so many events waiting, recording ends for the launch. */
const MOST_WAITING = 40;

/** Records a telemetry event, once a launch. */
export function ev(key: string): void {
  if (!EVT.on || EVT.seen.has(key)) return;
  EVT.seen.add(key);
  if (EVT.buf.push([key, wallNow() - EVT.t0]) >= MOST_WAITING) EVT.on = false;
}
