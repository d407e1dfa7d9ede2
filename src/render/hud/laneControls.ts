/** The lane buttons, and the warnings of the lane road. */

import type { LaneButtons } from '../../career/lanes/buttons';
import { laneBtnL, laneBtnR } from '../../career/lanes/buttons';
import { trfPos } from '../../career/lanes/road';
import { y100BotOnde } from '../../career/race/race';
import { activeLevel, career, LNS, LS, levelOver, SOKAKMP } from '../../career/state';
import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { MPR } from '../../multiplayer/state';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { LANE_SOLUK_A, laneKilitSoluk } from '../../vehicle/controls/laneLock';
import { S } from '../../vehicle/state';
import { drawLaneControls } from '../hooks';
import { label, plate, strokePath } from '../paint';
import { drawLaneStrip, STRIP_FILL } from './laneStrip';
import { drawPursuit } from './pursuit';
import { ALARM, DIM, framed, GREEN, ORANGE, OUTLINE, widthOf, YELLOW } from './style';

/** Metres within which traffic in the own lane is announced, and within which it and a blocked road turn red. */
const TRAFFIC = { shown: 300, near: 60 };
const JAM_NEAR = 110;

function laneBtn(r: Rect, direction: 1 | -1, active: boolean): void {
  const target = S.lane + direction;
  const enabled = active && S.laneCd <= 0 && target >= 0 && target < LNS.lanes;
  const blocked = S.laneBlkT > S.time && S.laneBlkD === direction;
  const fill = blocked ? 'rgba(214,64,52,0.9)' : enabled ? 'rgba(78,163,205,0.85)' : 'rgba(30,40,54,0.7)';
  framed(r, 10, fill, enabled ? '#bfe3f5' : OUTLINE, 2);
  label(direction > 0 ? '▲' : '▼', r.x + r.w / 2, r.y + r.h / 2, boldFont(20), enabled ? '#eaf6ff' : DIM);
}

function drawPair(pair: LaneButtons | null, active: boolean): void {
  if (!pair) return;
  laneBtn(pair.up, 1, active);
  laneBtn(pair.dn, -1, active);
}

function drawPlaceAmongBots(strip: Rect): void {
  const level = activeLevel();
  if (!level || !LS.green || LS.bots.length === 0) return;
  let ahead = 0;
  for (const bot of LS.bots) if (y100BotOnde(bot, level)) ahead++;
  const middle = strip.x + strip.w - 34;
  plate(STRIP_FILL, middle - 34, strip.y - 25, 68, 24, 6);
  label(`${ahead + 1}. / ${LS.bots.length + 1}`, middle, strip.y - 12, boldFont(16), ahead ? YELLOW : GREEN);
}

function drawTrafficChip(y: number): void {
  const ahead = LNS.trf[LNS.trfA];
  const gap = ahead ? trfPos(ahead) - S.dist : 0;
  if (gap <= 0 || gap >= TRAFFIC.shown) return;
  const text = `${_L('⚠ TRAFİK ')}${Math.round(gap)}${_L(' m — ŞERİDİNDE!')}`;
  label(text, shell.DW / 2, y, boldFont(11), gap < TRAFFIC.near ? ALARM : YELLOW);
}

/** It blinks the faster the nearer the road is blocked. */
function drawJamBanner(y: number): void {
  const jam = LNS.jams[LNS.jamA];
  const gap = jam ? jam.d - S.dist : 0;
  if (gap <= 0 || gap >= SOKAKMP.WARN_D) return;
  const rate = 6 + (1 - gap / SOKAKMP.WARN_D) * 12;
  if (Math.sin(rate * S.time) <= -0.35) return;
  const near = gap < JAM_NEAR;
  const text = `${MPR.on ? _L('⚠ DİKKAT — İLERİDE TRAFİK  ') : _L('⚠ DİKKAT — İLERİDE KAZA  ')}${Math.round(gap)} m`;
  const width = widthOf(text, boldFont(15)) + 28;
  plate('rgba(40,8,6,0.88)', (shell.DW - width) / 2, y - 15, width, 30, 8);
  strokePath(near ? ALARM : ORANGE, 2);
  label(text, shell.DW / 2, y, boldFont(15), near ? '#ff8a7a' : YELLOW);
}

drawLaneControls.define(function drawLaneControls(chipY: number): void {
  if (!LNS.on || !LNS.btns || (!MPR.on && levelOver())) return;
  const { ctx } = shell;
  const active = !MPR.on || MPR.green;
  ctx.save();
  if (laneKilitSoluk()) ctx.globalAlpha *= LANE_SOLUK_A;
  drawPair(laneBtnR(), active);
  drawPair(laneBtnL(), active);
  ctx.restore();

  const strip = drawLaneStrip();
  drawPlaceAmongBots(strip);
  if (career.LEVEL && LS.pol) drawPursuit(LS.pol, strip);
  if (!active) return;
  if (MPR.on) drawTrafficChip(chipY);
  drawJamBanner(chipY + 22);
});
