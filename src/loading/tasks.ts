import { ISIT, peerCarFix } from '../carart/peers/store';
import { isitEkle } from '../carart/peers/warmUp';
import { PEER_COMP } from '../carart/state';
import { ML } from '../drive/loading';
import { CARS } from '../vehicle/cars';
import { mlEv, mlMaxDur } from './timing';

// The rivals' cars.

const STOCK_LOOK = '0|0|0|0|0|0|0|0|0';

/** Has a rival's car prepared, once for each rival. */
export function mlAddTask(uid: string | undefined, askedCar: string | undefined, look?: string): void {
  if (!uid || !askedCar || !Object.hasOwn(CARS, askedCar) || ML.tasks.some((task) => task.uid === uid)) return;
  const [car, k] = peerCarFix(askedCar, look || STOCK_LOOK);
  ML.total = ML.tasks.push({ uid, car, k, done: false });
  isitEkle(uid, car, k);
}

/** Counts the cars that are ready. What is left when time is up is composed during the race; a league's waits for its rival. */
export function countTasks(elapsed: number): void {
  const late = !ML.lig5 && elapsed >= mlMaxDur();
  for (const task of ML.tasks) {
    const ready = !ISIT.q.has(task.uid) && PEER_COMP.has(task.uid);
    if (late && !ready && !task.done) mlEv('ml_task_atla');
    task.done ||= late || ready;
  }
  ML.done = ML.tasks.filter(({ done }) => done).length;
}
