/** The end of the escape: police on both sides, and a line to cross in gear with the clutch released. */

import { kuSesDarbe } from '../../../crash3d/sound/synthetic';
import { kuEv, shakeStage } from '../../../crash3d/state';
import { _L } from '../../../i18n/text';
import { gearNumber } from '../../../vehicle/gears';
import { S } from '../../../vehicle/state';
import { CARGO_COL, kuMsg } from '../messages';
import { KU_ISI } from '../police.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { FinalSqueeze, PoliceCar } from '../types';

/** The line lies so many seconds ahead, but no nearer than this, m. */
const LINE = { seconds: 9, nearest: 160 };
/** The clutch command shows from at least `nearest` m before the line to `past` behind it. */
const COMMAND = { nearest: 20, past: 2 };
/** It counts above this speed, m/s. */
const LEAST_SPEED = 12;

const nextLine = (): number => S.dist + Math.max(LINE.nearest, S.speed * LINE.seconds);

function miss(fin: FinalSqueeze): void {
  fin.deneme++;
  fin.st = 'geri';
  fin.geri = KU_ISI.finGeri;
  fin.komut = false;
  S.speed *= KU_ISI.finHiz;
  kuMsg(_L('Kaçırdın — yeniden dene!'), CARGO_COL.bad, 1.6);
  kuSesDarbe(0.7);
  shakeStage(0, 0.8);
  kuEv('final:geri');
}

function cross(fin: FinalSqueeze): void {
  if (S.clutch >= KU_ISI.finDeb || gearNumber(S.gear) === 0 || S.speed <= LEAST_SPEED) {
    miss(fin);
    return;
  }
  fin.st = 'ok';
  fin.komut = false;
  kuMsg(_L('Rampa tamam!'), CARGO_COL.perfect, 1.4);
  kuEv('final:ok');
}

function headForLine(fin: FinalSqueeze): void {
  const left = fin.x - S.dist;
  fin.komut = left < Math.max(COMMAND.nearest, S.speed * KU_ISI.finKomutSn) && left > -COMMAND.past;
  if (left <= 0) cross(fin);
}

function backOff(fin: FinalSqueeze, dt: number): void {
  fin.geri -= dt;
  if (fin.geri > 0) return;
  fin.st = 'git';
  fin.x = nextLine();
}

/** The line belongs to the plane: a run without one has none. */
export function kuFinalTick(dt: number): void {
  if (KU.ph !== 'kacis' || KU.variant.noPlane) return;
  const { fin } = KU;
  if (!fin) {
    if (KU.tPh < C.kacisT - KU_ISI.finSn) return;
    KU.fin = { st: 'git', x: nextLine(), t: 0, deneme: 0, geri: 0, komut: false };
    kuMsg(_L('Rampa çizgisine!'), CARGO_COL.great, 1.6);
    kuEv('final:basla');
    return;
  }
  fin.t += dt;
  if (fin.st === 'geri') backOff(fin, dt);
  else if (fin.st === 'git') headForLine(fin);
}

/** The escape may end. */
export const kuFinalOk = () => !KU.zorV || KU.fin?.st === 'ok';

/** The side from which a car closes in; 0 for none. */
export function kuFinalYan({ i, kind }: PoliceCar): 1 | -1 | 0 {
  if (!KU.zorV || !KU.fin || KU.fin.st === 'ok' || kind === 3) return 0;
  return i % 2 ? 1 : -1;
}
