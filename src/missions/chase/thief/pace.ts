/** How fast the thief wants to go. Each step changes the decision's speed in turn. */

import { lerp } from '../../../core/math';
import { MSN_CFG as C } from '../tuning';
import { drawn, matching, type Situation, type Turn } from './mind';

/** A real brake check holds him this far below his speed, m/s. */
const CHECK_DROP = 4;

/** His speed as a share of the player's, at a gap. */
export function msnRelAt(gap: number): number {
  const table = C.thRel;
  if (gap <= table[0][0]) return table[0][1];
  for (let i = 1; i < table.length; i++) {
    const from = table[i - 1];
    const to = table[i];
    if (gap <= to[0]) return lerp(from[1], to[1], (gap - from[0]) / (to[0] - from[0]));
  }
  return table[table.length - 1][1];
}

function baseSpeed(s: Situation): number {
  if (matching(s)) {
    return Math.max(C.thMinV, C.thFloor * s.vL, msnRelAt(s.gap) * s.vP) * (1 + C.thWob * Math.sin(0.9 * s.t));
  }
  return s.ph === 'radio' && C.startKmh <= 0 ? 0 : Math.max(C.thMinV, C.thRelChase * s.avg);
}

function wantsNitro({ th, s }: Turn): boolean {
  if (!C.nitroOn || !matching(s) || s.lives < 1 || s.lives > C.nitroLives || th.nitCd > 0) return false;
  if ((th.nitUsed[s.lives] ?? 0) >= (C.nitroMax[s.lives] ?? 0)) return false;
  return th.burstOn <= 0 && th.sig <= 0 && !th.pend && !th.dodge;
}

function nitro(turn: Turn): void {
  const { th, s, d } = turn;
  if (s.lives !== th.nitLives) {
    th.nitLives = s.lives;
    th.nitCd = Math.max(th.nitCd, C.nitroReact);
  }
  th.nitCd -= s.dt;
  if (th.nitOn > 0) {
    th.nitOn = Math.max(0, th.nitOn - s.dt);
    if (th.nitOn === 0) th.nitCd = drawn(turn, ...C.nitroCd);
  } else if (wantsNitro(turn)) {
    th.nitOn = d.nitroStart = drawn(turn, ...C.nitroDur);
    th.nitUsed[s.lives] = (th.nitUsed[s.lives] ?? 0) + 1;
  }
}

function burst(turn: Turn): void {
  const { th, s, d } = turn;
  if (th.burstOn > 0) {
    th.burstOn -= s.dt;
    d.v *= C.thBurstK;
  } else if (matching(s) && s.pBlock && th.blockCd <= 0 && !th.dodge) {
    th.burstOn = C.thBurstDur;
    th.blockCd = C.thBurstBlockCd + C.thBurstDur;
    th.burstT = Math.max(th.burstT, C.thBurstMin);
  } else if (th.burstT <= 0 && s.ph !== 'radio' && !th.dodge) {
    th.burstOn = C.thBurstDur;
    th.burstT = drawn(turn, C.thBurstMin, C.thBurstMax) + C.thBurstDur;
  }
}

const tailgated = (s: Situation): boolean =>
  matching(s) && Math.abs(s.pLane - s.laneF) < 0.6 && s.gap > 0 && s.gap <= C.fbR;

function brakeCheck({ th, s, d, random }: Turn): void {
  th.fbSince += s.dt;
  if (th.fbLamp > 0) {
    th.fbLamp -= s.dt;
    d.lamp = true;
    if (th.fbLamp <= 0 && th.fbMode === 'real') th.fbReal = C.fbRealDur;
  } else if (th.fbReal > 0) {
    th.fbReal -= s.dt;
    d.v = Math.min(d.v, Math.max(0, s.vT - CHECK_DROP));
  } else if (tailgated(s) && th.fbSince >= C.fbEvery && random() < C.fbRate * s.dt) {
    th.fbSince = 0;
    th.fbLamp = C.fbLampT;
    th.fbMode = random() < C.fbRealP ? 'real' : 'fake';
    d.lamp = true;
  }
}

/** He brakes down to a speed, but keeps rolling. */
export function brakeTo({ d }: Turn, speed: number): void {
  d.v = Math.min(d.v, Math.max(C.thMinV, speed));
  d.lamp = true;
}

function chooseEvasion({ th, random }: Turn): void {
  th.evadeUsed = true;
  if (random() >= C.evadeP) return;
  const draw = random();
  if (draw < C.evadeLaneP) {
    th.evadeMode = 'lane';
    th.evadeReq = 1;
    return;
  }
  const brakes = draw < C.evadeLaneP + C.evadeBrakeP;
  th.evadeMode = brakes ? 'brake' : 'accel';
  th.evadeOn = brakes ? C.evadeBrakeT : C.evadeDur;
}

function evadePit(turn: Turn): void {
  const { th, s, d } = turn;
  if (s.aligned >= C.evadeAfter && s.ph === 'go' && !th.evadeUsed) chooseEvasion(turn);
  if (s.aligned < 0.1) th.evadeUsed = false;
  if (th.evadeOn <= 0) return;
  th.evadeOn -= s.dt;
  if (th.evadeMode === 'brake') brakeTo(turn, s.vP - C.evadeDv);
  else if (th.evadeMode === 'accel') {
    d.v *= C.evadeK;
    if (th.evadeOn <= 0 && C.evadeBurst && th.nitOn <= 0) th.burstOn = Math.max(th.burstOn, C.thBurstDur);
  }
}

function resistSqueeze(turn: Turn): void {
  const { th, s, d, random } = turn;
  if (s.sqBar < 5) th.resistUsed = 0;
  for (let i = 0; i < C.resistBars.length; i++) {
    if (s.sqBar <= C.resistBars[i] || th.resistUsed & (1 << i)) continue;
    th.resistUsed |= 1 << i;
    th.resistMode = random() < 0.5 ? 'brake' : 'accel';
    th.resistT = C.resistDur;
    break;
  }
  if (th.resistT <= 0) return;
  th.resistT -= s.dt;
  if (th.resistMode === 'accel') d.v *= C.resistK;
  else {
    brakeTo(turn, s.vT - C.resistDv);
    d.dec = C.resistDec;
  }
}

export function choosePace(turn: Turn): void {
  const { th, s, d } = turn;
  d.v = baseSpeed(s);
  d.dec = C.thDec;
  th.burstT -= s.dt;
  th.blockCd -= s.dt;
  nitro(turn);
  if (th.nitOn > 0) d.v *= C.nitroK;
  else burst(turn);
  if (s.gap > C.thLag) d.v *= C.thLagK;
  brakeCheck(turn);
  evadePit(turn);
  resistSqueeze(turn);
}
