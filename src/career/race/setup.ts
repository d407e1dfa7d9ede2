/**
 * Sets up the three kinds of race against bots. Each writes into the level's record at every start;
 * the `tlim` written there only marks the race as timed.
 */

import { between } from '../../core/random';
import { LONG_AGO } from '../../drive/lanes';
import { LS } from '../../drive/level';
import { MP } from '../../drive/racers';
import { pickOne } from '../../drive/traffic';
import type { Level } from '../../drive/types/level';
import type { Bot } from '../../drive/types/run';
import { PAINTS } from '../../vehicle/paints.data';
import { myZQR, powerScore } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { Y2_ZQR_MIN, y100Race } from '../levels/championships';
import { gset } from '../levels/rows';
import { BOT_CARS, botAd } from './botNames';
import { botPerf, botPerfAtZQR, botSinifK, speedOfScore } from './botPace';

/** Seconds from the race coming into view to green. */
export const COUNTDOWN = 4.2;

/** Championship 100: the bots' share of the player's top speed and acceleration, at first and gained by the end. */
const BOT_KV0 = 0.9;
const BOT_KV1 = 0.12;
const BOT_KA0 = 0.8;
const BOT_KA1 = 0.3;
/** Championship 150: their share of the rating's performance, and what they gain through a leg (ayak). */
const BOT2_KV = 0.95;
const BOT2_KA = 0.9;
const BOT2_AYAK = 0.03;
/** Plain races: their share of the player's acceleration. */
const RACE_KA = 0.95;
const GRID_ROW = 8;
const GATE_STEP = 500;

const CHAMPION_NAMES = ['RAKİP EFE', 'DELİ DURAN', 'ŞİMŞEK', 'KARA KEDİ'];
export const SOKAK_NM = ['GECE KUŞU', 'MAKASÇI', 'ASFALT AĞASI', 'TURBO CEMİL'];

type Talent = Pick<Bot, 'vmax' | 'acc' | 'react'>;

const randomLook = () => `${Math.floor(Math.random() * PAINTS.length)}|${Math.random() < 0.5 ? 1 : 0}|0|0|0|0|0|0|0`;

/** Enters the bot among the peers, so that it is drawn, named and heard like a networked rival. */
export function publish(bot: Bot): void {
  MP.peers[bot.uid] ??= { uid: bot.uid, d: 0, v: 0, f: 0, off: 0, c: bot.car, k: bot.k, r: 5000, g: '4' };
  const peer = MP.peers[bot.uid];
  peer.d = bot.d;
  peer.v = bot.v;
  peer.l = bot.lane;
  peer.rdF = bot.rdF;
  peer.rdS = peer.br = bot.rdS ? 1 : 0;
  peer.rxT = peer.ts = S.time;
}

/** Arms the start light and fills the lanes beyond the player's, row by row. */
function lineUp(count: number, lanes: number, names: string[], talent: () => Talent): void {
  const columns = Math.max(1, lanes - 1);
  LS.green = LS.foul = false;
  LS.lit = 0;
  LS.goT = LS.t0y = S.time + COUNTDOWN;
  LS.bots = Array.from({ length: count }, (_, i) => ({
    ...talent(),
    uid: `sb${i}`,
    d: 0 - GRID_ROW * Math.floor(i / columns),
    v: 0,
    lane: 1 + (i % columns),
    laneCd: 0,
    fin: null,
    finW: null,
    car: pickOne(BOT_CARS, Math.random()),
    k: randomLook(),
    rd: false,
    rz: 0,
    rdF: LONG_AGO,
    rdS: false,
    gs: false,
    gst: null,
    gstK: '',
  }));
  LS.byName = Object.fromEntries(LS.bots.map(({ uid }, i) => [uid, botAd(names[i % names.length])]));
  // The race's first picture, painted behind the loading screen, has them too.
  LS.bots.forEach(publish);
}

export function y100Setup(level: Level): void {
  const { progress, elimination, bots, need } = y100Race(level.y100 ?? 0);
  const { goalDist = 0 } = level;
  const pace = speedOfScore(powerScore()) * (0.66 + 0.05 * progress);
  level.lanes = Math.min(4, bots + 1);
  level.traf = {
    gap: Math.round(elimination ? 300 - 90 * progress : 480 - 100 * progress),
    v0: 45 + Math.round(15 * progress),
  };
  level.gates = elimination ? gset(GATE_STEP, goalDist, 14 - Math.round(6 * progress)) : null;
  level.tlim = Math.max(20, Math.round((goalDist / pace + 6) * (1.35 - 0.28 * progress)));
  level.needPos = need;

  const { vmax, a1 } = botPerf();
  lineUp(bots, level.lanes, CHAMPION_NAMES, () => {
    const form = between(0.95, 1.05);
    return {
      vmax: vmax * (BOT_KV0 + BOT_KV1 * progress) * form,
      acc: a1 * (BOT_KA0 + BOT_KA1 * progress) * form,
      react: Math.max(0.35, 1.25 - 0.8 * progress) + between(0, 0.4),
    };
  });
}

export function y2Setup(level: Level): void {
  const { goalDist = 0, y2 = 0, y2bots = 3, y2elim, rec = Y2_ZQR_MIN, rain } = level;
  const { vmax, a1 } = botPerfAtZQR(rec);
  level.lanes = Math.min(4, y2bots + 1);
  level.traf = { gap: y2elim ? 210 : 380, v0: 60 };
  level.gates = y2elim ? gset(GATE_STEP, goalDist, 8) : null;
  level.tlim = Math.max(20, Math.round((goalDist / (0.6 * vmax) + 6) * 1.1));
  level.needPos = level.y2need;

  const throughLeg = 1 + (BOT2_AYAK * (y2 % 10)) / 9;
  lineUp(y2bots, level.lanes, CHAMPION_NAMES, () => {
    const form = throughLeg * between(0.985, 1.015);
    return {
      vmax: vmax * BOT2_KV * (rain ? 0.97 : 1) * form,
      acc: a1 * BOT2_KA * (rain ? 0.94 : 1) * form,
      react: between(0.35, 0.5),
    };
  });
}

export function raceSetup(level: Level): void {
  const { bots = 3, pow = 1, react = 0.6, needPos = 1 } = level.race ?? {};
  level.needPos = needPos;
  level.tlim = Math.max(40, Math.round(((level.goalDist ?? 0) / (0.72 * speedOfScore(powerScore())) + 8) * 1.6));

  const { vmax, a1 } = botPerf();
  const boost = botSinifK(myZQR());
  lineUp(bots, level.lanes ?? 1, SOKAK_NM, () => {
    const form = between(0.95, 1.05);
    return {
      vmax: vmax * Math.min(1.05, 0.8 + 0.22 * pow) * form * boost.v,
      acc: a1 * pow * RACE_KA * form * boost.a,
      react: react + between(0, 0.4),
    };
  });
}
