/** From a run that the server has opened into its mission. */

import { ev } from '../../account/events';
import { guard } from '../../core/guard';
import type { Unchecked } from '../../core/json';
import { leaveModes } from '../../drive/mode';
import type { MissionKind, MissionStartReply } from '../../rules/wire/missions';
import { KU } from '../cargo/state';
import { MSN } from '../chase/state';
import { FETCHED } from '../fetched';
import { MSN3 } from '../heist/state';
import { gorevMsnIzin } from '../report';
import { GOREV, missions } from '../state';
import { runIn } from './replies';
import { noteAllowance } from './status';

/** The cargo plane's start asks this: it takes the permission only while the service is the one who starts it. */
export const ogkIzin = (): boolean => missions.OGK_GIR && gorevMsnIzin();

function ogkGir(): boolean {
  missions.OGK_GIR = true;
  const started = guard(() => FETCHED.cargo?.kuStart()) === true && KU.on;
  missions.OGK_GIR = false;
  if (started) KU.gorev = 1;
  return started;
}

function enterChase(): boolean {
  FETCHED.chase?.msnStart();
  return MSN.on;
}

function enterHeist(): boolean {
  FETCHED.heist?.msn3Start();
  return MSN3.on;
}

/** Each starts a mission, and tells whether it runs. */
const WAYS_IN: Record<MissionKind, () => boolean> = { polis: enterChase, konteyner: enterHeist, kargo: ogkGir };

/** After a failure the run stays open on the server, and the next start asks whether to abandon it. */
export function gorevOyunaGir(j: Unchecked<MissionStartReply>, uid0: string): boolean {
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

  const entered = guard(WAYS_IN[run.gorev]) === true;
  GOREV.izin = 0;
  if (entered) return true;
  GOREV.oturum = null;
  GOREV.donus = false;
  leaveModes();
  return false;
}
