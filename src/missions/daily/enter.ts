/** From a run that the server has opened into its mission. */

import { ev } from '../../account/hooks';
import { guard } from '../../core/guard';
import type { MissionKind } from '../../rules/wire/missions';
import { KU } from '../cargo/state';
import { msnSevGeriAl } from '../chase/difficulty';
import { MSN } from '../chase/state';
import { MSN3 } from '../heist/state';
import { kuLeave, kuStart, msn3Leave, msn3Start, msnLeave, msnStart } from '../hooks';
import { spLoanOff } from '../loan';
import { gorevMsnIzin } from '../report';
import { gorevKalkanKapandi } from '../shield';
import { GOREV, missions } from '../state';
import { runIn } from './replies';
import { noteAllowance } from './status';

/** The cargo plane's start asks this: it takes the permission only while the service is the one who starts it. */
export const ogkIzin = (): boolean => missions.OGK_GIR && gorevMsnIzin();

function ogkGir(): boolean {
  missions.OGK_GIR = true;
  const started = guard(kuStart) === true && KU.on;
  missions.OGK_GIR = false;
  if (started) KU.gorev = 1;
  return started;
}

function enterChase(): boolean {
  msnStart();
  return MSN.on;
}

function enterHeist(): boolean {
  msn3Start();
  return MSN3.on;
}

function abortChase(): void {
  guard(msnLeave);
  spLoanOff();
  msnSevGeriAl();
}

const WAYS_IN: Record<MissionKind, { enter(): boolean; abort(): unknown }> = {
  polis: { enter: enterChase, abort: abortChase },
  konteyner: { enter: enterHeist, abort: msn3Leave },
  kargo: { enter: ogkGir, abort: kuLeave },
};

/** After a failure the run stays open on the server, and the next start asks whether to abandon it. */
export function gorevOyunaGir(j: Record<string, unknown>, uid0: string): boolean {
  const run = runIn(j, uid0, GOREV.skew);
  noteAllowance(j);
  GOREV.oturum = run;
  GOREV.sonuc = null;
  GOREV.ov = null;
  GOREV.msgT = 0;
  if (run.sev >= 0) GOREV.sonSev = run.sev;
  GOREV.izin = 1;
  GOREV.donus = true;
  ev('gorev_basla');

  const { enter, abort } = WAYS_IN[run.gorev];
  const entered = guard(enter) === true;
  GOREV.izin = 0;
  if (entered) return true;
  GOREV.oturum = null;
  GOREV.donus = false;
  guard(abort);
  gorevKalkanKapandi();
  return false;
}
