/** The player changes into the crew car beside the thief, to cut him off. */

import { vib } from '../../../audio/sfx/haptics';
import { guard } from '../../../core/guard';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { rollIn } from '../../rollingStart';
import { CHASE_COL } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { Partner } from '../types';
import { p2RefakatBirak, p2TakasAday } from './escort';
import { p2SeritSinir } from './ready';
import { P2EMP } from './tuning.data';
import type { Emp } from './types';

const IDLE = 900;

/** Puts the player's car in gear at a speed. */
export function p2VitesAyar(speed: number): void {
  rollIn(speed, C.startRpmMin);
  Object.assign(S, { clutch: 0, running: true, rpm: Math.max(IDLE, S.rpm) });
}

/** Player and crew car change places; the player drives on as fast as the thief. */
function changePlaces({ tr }: Partner): void {
  const position = trfPos(tr);
  const { lane } = tr;
  const left = { position: S.dist, lane: S.laneVis, speed: Math.max(0, S.speed) };
  Object.assign(S, { dist: position, lane: p2SeritSinir(lane), laneVis: lane });
  const speed = Math.max(0, (MSN.tr ?? tr).v);
  S.speed = speed;
  guard(p2VitesAyar, speed);
  // Else the start's hold would bring the old speed back.
  MSN.vPrev = speed;
  tr.lane = left.lane;
  placeTraffic(tr, left.position, left.speed);
}

function leaveBehind(emp: Emp, partner: Partner, wasBehind: boolean): void {
  p2RefakatBirak();
  if (emp.eski?.mode === 'eski') emp.eski.mode = null;
  const tgt = p2SeritSinir(partner.tr.lane);
  Object.assign(partner, { mode: 'eski', st: wasBehind ? 'behind' : 'trail', tgt, lcCd: 1, lcT: 0 });
  emp.eski = emp.kancaKok = partner;
}

/** True when the player has changed cars. */
export function p2TakasBas(): boolean {
  const { emp } = MSN;
  const partner = p2TakasAday();
  if (!emp?.st || !partner) return false;
  const wasBehind = S.dist < trfPos(partner.tr);
  changePlaces(partner);
  emp.st.takas = 1;
  emp.takasN++;
  MSN.t0S = Math.max(MSN.t0S, S.time - C.kafaIlkSn + P2EMP.takas.muafSn);
  leaveBehind(emp, partner, wasBehind);
  vib(25);
  showMsg(_L('👮 Ekip arabasına geçtin, şimdi kaçağın önünü kes'), CHASE_COL.squeeze, 2.2);
  return true;
}
