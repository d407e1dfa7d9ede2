/** A partner overtakes the thief and blocks his way. The game never asks one to. */

import { guard } from '../../../core/guard';
import { clamp } from '../../../core/math';
import { LNS } from '../../../drive/lanes';
import { onRoad, placeTraffic, trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL, inTheWay, setSpeed } from '../helpers';
import { msnNpcSivil } from '../partners/clearance';
import { crossOver, msnNpcLaneBusy } from '../partners/escort';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar, Partner } from '../types';
import { p2Yakala } from './catch';
import { p2AiDogur } from './crew';
import { nearest } from './escort';
import { p2SeritSinir } from './ready';
import { P2EMP } from './tuning.data';
import type { CutOff, Emp } from './types';

/** How much faster than he it overtakes, and how much slower it then is before him; its acceleration and braking. */
const PACE = { overtake: 14, block: 6, acc: 9, dec: 12 };

const canGo = ({ mode, tr }: Partner): boolean => mode !== 'leave' && mode !== 'eski' && LNS.trf.includes(tr);

export function p2AiBasla(): void {
  const { emp, tr: thief } = MSN;
  if (!emp || !thief || emp.ai || emp.bitti || MSN.ph !== 'go') return;
  const partner = nearest(trfPos(thief), canGo) ?? p2AiDogur();
  if (emp.ekip === partner) emp.ekip = null;
  partner.mode = 'kes';
  emp.ai = { p: partner, t: 0, blk: 0 };
  showMsg(_L('📻 Ekip arkadaşın kaçağın önünü kesiyor'), CHASE_COL.squeeze, 2.2);
}

/** The player or a partner has the lane near the car. */
const p2AiEngeller = (lane: number, partner: Partner): boolean =>
  msnNpcLaneBusy(partner, lane, trfPos(partner.tr)) ||
  (Math.abs(S.laneVis - lane) < 0.9 && Math.abs(S.dist - trfPos(partner.tr)) < C.carLen + 4);

/** The lane beside him in which it overtakes. */
function laneBeside(partner: Partner, thief: ChaseCar): number {
  const his = p2SeritSinir(thief.lane);
  const beside = [his - 1, his + 1].filter(onRoad);
  return beside.find((lane) => !p2AiEngeller(lane, partner)) ?? beside[0];
}

/** Right before his nose, with the civilians there out of the way. */
function p2AiGarantiYer({ tr, tgt }: Partner, thief: ChaseCar): void {
  const position = trfPos(thief) + C.carLen + P2EMP.ai.kesM;
  LNS.trf = LNS.trf.filter(
    (car) => !inTheWay(car) || Math.abs(car.lane - tgt) >= 0.9 || Math.abs(trfPos(car) - position) >= C.carLen,
  );
  tr.lane = tgt;
  placeTraffic(tr, position, thief.v);
}

/** Whether it now stands in his way. */
function blocksHim({ tr }: Partner, thief: ChaseCar): boolean {
  const lead = trfPos(tr) - trfPos(thief) - C.carLen;
  return lead > 0 && lead <= P2EMP.ai.blkM && Math.abs(tr.lane - thief.lane) < 0.5;
}

function overtake(partner: Partner, thief: ChaseCar, dt: number): void {
  const { tr } = partner;
  const past = trfPos(tr) - trfPos(thief) - C.carLen >= P2EMP.ai.gecM;
  partner.tgt = past ? p2SeritSinir(thief.lane) : laneBeside(partner, thief);
  const wanted = Math.max(0, past ? thief.v - PACE.block : thief.v + PACE.overtake);
  setSpeed(tr, clamp(wanted, tr.v - PACE.dec * dt, tr.v + PACE.acc * dt));
  tr.brk = past ? 1 : 0;
  crossOver(partner, dt);
  if (!past) guard(msnNpcSivil, tr);
}

export function p2AiTick(emp: Emp, cut: CutOff, thief: ChaseCar, dt: number): void {
  if (emp.bitti) return;
  cut.t += dt;
  overtake(cut.p, thief, dt);
  cut.blk = blocksHim(cut.p, thief) ? cut.blk + dt : 0;
  if (cut.t < P2EMP.ai.sn && cut.blk < P2EMP.ai.blkSn) return;
  if (cut.blk < P2EMP.ai.blkSn) {
    cut.p.tgt = p2SeritSinir(thief.lane);
    p2AiGarantiYer(cut.p, thief);
  }
  p2Yakala('ai');
}
