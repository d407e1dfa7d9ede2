/** Who speaks when on the radio: lines are asked for in groups, wait, and are played one at a time. */

import type { Seconds } from '../../../audio/nodes';
import { own } from '../../../core/json';
import { randomBelow } from '../../../core/random';
import { KU } from '../state';
import type { Cue } from './cue';
import { type Group, KU_DLG, KU_DLG_VAR, type Line } from './script.data';
import { kuRadyoAc, kuRadyoKapa } from './transmission';
import { CLICK, CLICK_SECONDS, KU_SES_GEC, KU_SES_SLOT, kuSesVar } from './voices';
import { KU_SES_SURE } from './voices.data';

const MOST_WAITING = 6;
/** The longest that a line waits for its recording, and the shortest silence between two lines. */
const LONGEST_WAIT: Seconds = 0.5;
const SILENCE: Seconds = 0.25;

/** The time to read a line without a recording. */
const kuSatirSure = ({ en }: Line): Seconds => Math.max(2.2, 0.052 * en.length + 0.9);

const kuSesSatirSure = (line: Line): Seconds =>
  kuSesVar(line.id) ? KU_SES_GEC + KU_SES_SURE[line.id] : kuSatirSure(line);

/** So long must it be quiet before the next line: the key's click has to end. */
const kuSesAra = (): Seconds => (KU_SES_SLOT.get(CLICK) ? CLICK_SECONDS + 0.12 : 0);

/** The lines of a group. Where it can be said in several ways, one that is recorded is chosen for the whole run. */
function kuDlgSec(group: Group): readonly Line[] {
  const ways = KU_DLG_VAR[group];
  if (!ways) return KU_DLG[group];
  const recorded = ways.filter((lines) => lines.every(({ id }) => kuSesVar(id)));
  const choices = recorded.length ? recorded : ways.slice(0, 1);
  KU.dlgVar[group] ??= randomBelow(choices.length);
  return choices[KU.dlgVar[group]];
}

function endLine(silence: Seconds): void {
  kuRadyoKapa();
  KU.dlg = null;
  KU.dlgBos = silence;
}

/**
 * Asks for a group of lines: `cd` seconds must have passed since the last time, `ust` interrupts what plays. The radio is
 * the plane's: a level without one is silent.
 */
export function kuKonus(group: Group, { cd = 0, ust = false } = {}): boolean {
  if (!KU.on || KU.variant.noPlane || !own(KU_DLG, group)) return false;
  if (cd && KU.t - (KU.dlgSon[group] ?? Number.NEGATIVE_INFINITY) < cd) return false;
  KU.dlgSon[group] = KU.t;
  if (ust) {
    KU.dlgQ.length = 0;
    if (KU.dlg) endLine(kuSesAra());
  }
  const cues = kuDlgSec(group).map((line): Cue => ({ ...line, dur: kuSesSatirSure(line), t: 0, bek: 0 }));
  KU.dlgQ.push(...cues.slice(0, MOST_WAITING - KU.dlgQ.length));
  return true;
}

/** The next line waits a moment for its recording. */
function kuSesBekle(cue: Cue, dt: Seconds): boolean {
  if (!kuSesVar(cue.id) || !KU_SES_SLOT.awaits(cue.id)) return false;
  cue.bek += dt;
  return cue.bek < LONGEST_WAIT;
}

function stepLines(dt: Seconds): void {
  if (KU.dlg) {
    KU.dlg.t += dt;
    if (KU.dlg.t >= KU.dlg.dur) endLine(Math.max(SILENCE, kuSesAra()));
  }
  if (KU.dlg) return;
  if (KU.dlgBos > 0) {
    KU.dlgBos -= dt;
    return;
  }
  const next = KU.dlgQ[0];
  if (!next || kuSesBekle(next, dt)) return;
  KU.dlgQ.shift();
  KU.dlg = next;
  kuRadyoAc(next);
}

export function kuIletisimTick(dt: Seconds): void {
  stepLines(dt);
  KU.pm = KU.dlg;
}
