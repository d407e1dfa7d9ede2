/** A race against bots, from the countdown to the placing. */

import { clamp } from '../../core/math';
import { LS } from '../../drive/level';
import { ERKEN_CEZA_SN, isRacing } from '../../drive/standing';
import { GREEN_LAMP, lampsAfter } from '../../drive/startLamps';
import { TONE } from '../../drive/tone';
import type { Level } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { lose } from '../run/failure';
import { lightLamps, START_SLACK } from '../run/startLights';
import { driveBot } from './botDriving';
import { botGreenPrep, botGreenStart } from './greenStart';
import { COUNTDOWN, publish } from './setup';

const foulText = () => _L('ERKEN ÇIKIŞ — +3 sn ceza!');

function countDown(level: Level): void {
  const left = (LS.goT ?? S.time) - S.time;
  LS.t = 0;
  botGreenPrep(level);
  if (left > 0) {
    lightLamps(Math.min(GREEN_LAMP - 1, lampsAfter(COUNTDOWN - left)));
    if (LS.foul || S.dist <= START_SLACK) return;
    LS.foul = true;
    showMsg(foulText(), TONE.danger, 2.4);
    return;
  }
  lightLamps(GREEN_LAMP);
  LS.green = true;
  LS.t0y = S.time;
  botGreenStart(level);
  if (LS.foul) LS.t = ERKEN_CEZA_SN;
  showMsg(_L('YEŞİL! BAS BAS BAS!'), TONE.go, 1.3);
}

/** Seconds since something at this place and speed crossed the line. */
const sinceLine = (d: number, v: number, goal: number) => (d - goal) / Math.max(1e-6, Math.abs(v));

function moveBots(level: Level, goal: number, dt: number): void {
  for (const bot of LS.bots) {
    // Also beyond the line: a winner who stopped dead there would stand in the player's view.
    if (LS.green && S.time - (LS.t0y ?? 0) > bot.react) driveBot(bot, level, dt);
    if (bot.fin === null && bot.d >= goal) {
      bot.fin = LS.t;
      if (LS.penW !== null) bot.finW = LS.penW + dt - sinceLine(bot.d, bot.v, goal);
    }
    publish(bot);
  }
}

/** Behind the result card the field drives on. */
export function driveOn(level: Level, dt: number): void {
  moveBots(level, Number.POSITIVE_INFINITY, dt);
}

/** A player who jumped the start waits behind the line to see who comes in within the penalty. */
function waitsOutPenalty(goal: number, dt: number): boolean {
  const racing = LS.bots.some(isRacing);
  if (LS.penW === null) {
    LS.penW = clamp(sinceLine(S.dist, S.speed, goal), 0, dt);
    LS.penT = LS.t;
    if (racing) showMsg(foulText(), TONE.danger, 3);
  } else if (S.tow > 0) LS.penTow = true;
  else LS.penW += dt;
  LS.t = LS.penT;
  // The tow truck ends the run in the garage, with no result.
  return LS.penTow || (racing && LS.penW < ERKEN_CEZA_SN);
}

/** True when the race is won. */
export function y100Tick(dt: number, level: Level): boolean {
  const { goalDist = 0, needPos = 1 } = level;
  if (!LS.green) countDown(level);
  moveBots(level, goalDist, dt);
  if (S.dist < goalDist && LS.penW === null) return false;
  if (LS.foul && waitsOutPenalty(goalDist, dt)) return false;

  LS.pos = 1 + LS.bots.filter((bot) => !isRacing(bot) && (bot.finW ?? 0) <= ERKEN_CEZA_SN + 1e-6).length;
  return (
    LS.pos <= needPos ||
    lose(_L('{P}. bitirdin — en az {N}. olmalıydın!').replace('{P}', `${LS.pos}`).replace('{N}', `${needPos}`))
  );
}
