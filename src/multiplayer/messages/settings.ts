/** The host's choices, and what the room says to them. */

import { finite, isOneOf, wholeFrom } from '../../core/json';
import { clamp } from '../../core/math';
import { ML } from '../../drive/loading';
import { MAPS_TABAN_N } from '../../drive/maps/current';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpMe, plyByUid } from '../../drive/seats';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { myZQR, zqrLimStr } from '../../vehicle/rating';
import type { Heard } from '../matches';
import { mpWxNorm } from '../race/payload';
import { mpSeriesReset } from '../race/series';
import { ag3dCfgM3 } from '../roomMapChoice';
import { MPV } from '../state';
import { limitFrom, mpVoteResolve, openVote } from '../votes/limit';
import { mpHerkesHazir } from '../votes/readiness';
import { tellVote } from '../votes/rematch';

const LAST_RACE = 7;

const isHost = (uid: string): boolean => uid !== '' && uid === MPL.host;

export function cfg(message: Heard<'cfg'>, from: string): void {
  if (!isHost(from) || from === MP.you) return;
  const { sm, di, mi, tf, ln, jp, hv } = message;
  if (isOneOf([0, 1, 2], sm) && sm !== MPL.smode) {
    Object.assign(MPL, { smode: sm, bo3: sm === 1 });
    mpSeriesReset();
  }
  MPL.distIdx = clamp(wholeFrom(di), 0, LAST_RACE);
  MPL.mapIdx = clamp(Math.trunc(finite(mi, -1)), -1, MAPS_TABAN_N - 1);
  MPL.m3 = ag3dCfgM3(message);
  MPL.trfIdx = clamp(wholeFrom(tf), 0, 3);
  MPL.laneOn = MPL.trfIdx > 0 || ln ? 1 : 0;
  MPL.jumpOn = jp ? 1 : 0;
  MPL.wxIdx = mpWxNorm(hv);
  // He sends it as soon as he is back after a lost link, and has not heard what was voted meanwhile.
  if (MPR.over && !ML.on) tellVote();
}

export function rdy({ on }: Heard<'rdy'>, from: string): void {
  const player = plyByUid(from);
  if (player) player.rdy = on ? 1 : 0;
  mpHerkesHazir();
}

/** The host proposes another rating limit. */
export function zqrp({ v }: Heard<'zqrp'>, from: string): void {
  if (!isHost(from)) return;
  openVote(finite(v));
  if (from === MP.you) return;
  showMsg(_L('⚖ Ev sahibi ODA SINIRI için oylama başlattı: MAKS ZQR ') + zqrLimStr(MPV.prop), TONE.info, 3);
}

export function zqrv({ ok }: Heard<'zqrv'>, from: string): void {
  if (!MPV.on) return;
  MPV.votes[from] = ok ? 1 : -1;
  mpVoteResolve();
}

/** Whoever is over the new limit can't stay ready. */
function checkOwnCar(): void {
  if (myZQR() <= MPL.maxTier) return;
  const me = mpMe();
  if (me?.rdy) {
    me.rdy = 0;
    MP.send({ t: 'rdy', on: 0 });
  }
  showMsg(`${_L('⚠ Aracın (ZQR ')}${myZQR()}${_L(') yeni limitin üstünde — araç değiştir!')}`, TONE.danger, 3.4);
}

/** The host has settled the vote. */
export function zqrs({ v, ok }: Heard<'zqrs'>, from: string): void {
  if (!isHost(from)) return;
  Object.assign(MPV, { on: false, sent: false });
  if (!ok) {
    showMsg(_L('⚖ Sınır önerisi REDDEDİLDİ — oylar yetmedi.'), TONE.muted, 2.6);
    return;
  }
  MPL.maxTier = limitFrom(finite(v));
  showMsg(_L('⚖ ODA SINIRI DEĞİŞTİ: MAKS ZQR ') + zqrLimStr(MPL.maxTier), TONE.info, 3);
  checkOwnCar();
}
