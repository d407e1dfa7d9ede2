import { composeOnward, decodedFor } from '../carart/peers/composePeer';
import { peerCarFix } from '../carart/peers/store';
import { isitEkle } from '../carart/peers/warmUp';
import { carart } from '../carart/state';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import type { LoadTask } from '../drive/loading';
import { ML } from '../drive/loading';
import { PLOG, plS } from '../shell/diagnostics';
import { imgOk } from '../shell/images';
import { CARS } from '../vehicle/cars';
import { ML_ADIM_MS, mlEv, mlMaxDur } from './timing';

// The rivals' cars, composed one after another, a slice a frame.

const STOCK_LOOK = '0|0|0|0|0|0|0|0|0';

/** Queues a rival's car, once for each rival. */
export function mlAddTask(uid: string | undefined, askedCar: string | undefined, look?: string): void {
  if (!uid || !askedCar || !Object.hasOwn(CARS, askedCar) || ML.tasks.some((task) => task.uid === uid)) return;
  const [car, k] = peerCarFix(askedCar, look || STOCK_LOOK);
  ML.total = ML.tasks.push({ uid, car, k, done: false, t0: null });
  isitEkle(uid, car, k);
}

function finishTask(task: LoadTask): void {
  if (!task.done) ML.done++;
  task.done = true;
}

/** The next task in turn; until time is short, only one whose picture has come. */
function takeTask(late: boolean): LoadTask | null {
  for (let turn = 0; turn < ML.total; turn++) {
    const index = (ML.i + turn) % ML.total;
    const task = ML.tasks[index];
    if (task.done || !(late || imgOk(CARS[task.car].base))) continue;
    if (!decodedFor(task.uid, task.car, task.k)) return null;
    ML.i = index + 1;
    return task;
  }
  return null;
}

function compose(task: LoadTask): void {
  const began = monoNow();
  task.t0 ??= began;
  carart.CMP_OUT++;
  const step = guard(composeOnward, task.uid, task.car, task.k);
  carart.CMP_OUT--;
  if (PLOG.on) plS(`mlcmp:${task.car}`, began);
  const stalled = !step?.value && monoNow() - task.t0 > ML_ADIM_MS;
  if (stalled) mlEv('ml_task_atla');
  if (step?.value || stalled) finishTask(task);
  else if (step?.done === false) ML.i = ML.tasks.indexOf(task);
}

/** Works on one task; false when there was none. What is left when time is up is composed during the race. */
export function runTask(elapsed: number): boolean {
  const late = elapsed >= mlMaxDur();
  const task = takeTask(late);
  if (task) compose(task);
  if (late) ML.tasks.forEach(finishTask);
  return task !== null;
}
