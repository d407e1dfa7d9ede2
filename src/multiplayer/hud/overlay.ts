/** Everything that a networked race lays over the picture. */

import { clamp01, TAU } from '../../core/math';
import { modeHas } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import { _L } from '../../i18n/text';
import { drawLaneControls } from '../../render/hud/laneControls';
import { GREEN, ORANGE, PANEL_FILL, RED, throb, YELLOW } from '../../render/hud/style';
import { arc, disc, plate, strokePath } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { mpRfnBtn } from '../../vehicle/controlLayout';
import { drawMessage } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { MP_LOBBTN, MP_REMBTN } from '../state';
import { drawMpNetWarning } from './linkWarning';
import { drawRaceStrip, endStripBefore, RACE_STRIP, stillRacing } from './raceStrip';
import { drawResultsBoard } from './resultsBoard';

/** Seconds for which the start lamps stay after green, and for which a reflex nitro is offered. */
const LAMPS_LINGER = 1.2;
const OFFER_SECONDS = 0.7;
const CHIP_Y = 71;
/** The message line stands between strip and results, which would hide it at its usual place. */
const MESSAGE_Y = 48;

/** Whether the results take the place of the message line. */
export const boardShown = (): boolean => MPR.on && !stillRacing() && !modeHas('held');

function drawMpAdvantageBadge(): void {
  if (!MPR.on || !MPR.oppFoul || MPR.foul) return;
  const text = _L('+3 SN AVANTAJ SENDE');
  plate(PANEL_FILL, 6, 4, widthOf(text, boldFont(11)) + 16, 20, 6);
  label(text, 14, 14, boldFont(11), RED, 'left');
}

function drawSpectatorBanner(watched: string): void {
  const { ctx } = shell;
  const middle = RACE_STRIP.x + RACE_STRIP.w / 2;
  plate('rgba(10,13,19,0.92)', RACE_STRIP.x, 47, RACE_STRIP.w, 24, 8);
  ctx.globalAlpha = 0.8 + 0.2 * Math.sin(4 * S.time);
  strokePath(ORANGE, 1.5);
  ctx.globalAlpha = 1;
  label(`${_L('🎥 ELENDİN — ')}${mpName(watched).slice(0, 14)}${_L(' İZLENİYOR')}`, middle, 59, boldFont(12), ORANGE);
}

function drawSlipstreamNotice(): void {
  shell.ctx.globalAlpha = 0.45 + 0.5 * MPR.draft;
  label(_L('≋ RÜZGAR GÖLGESİ ≋'), shell.DW / 2, 55, boldFont(11), 'rgb(120,220,255)');
  shell.ctx.globalAlpha = 1;
}

function drawStartLamps(): void {
  const middle = shell.DW / 2;
  const green = MPR.lit >= 4;
  plate('rgba(10,13,19,0.88)', middle - 67, 51, 134, 32, 10);
  for (let lamp = 0; lamp < 3; lamp++) {
    disc(MPR.lit > lamp && !green ? YELLOW : 'rgba(255,209,102,0.15)', middle - 51 + 34 * lamp, 67, 11);
  }
  disc(green ? GREEN : 'rgba(84,196,122,0.15)', middle + 51, 67, 11);
}

function drawReflexNitro(secondsLeft: number): void {
  const { ctx } = shell;
  const { cx, cy, r } = mpRfnBtn();
  ctx.globalAlpha = 0.5 + 0.35 * throb(9);
  disc('rgb(40,120,255)', cx, cy, r);
  ctx.globalAlpha = 1;
  arc('#8fd0ff', 3, cx, cy, r, -TAU / 4, TAU * (clamp01(secondsLeft / OFFER_SECONDS) - 0.25));
  label('N₂O', cx, cy - 8, boldFont(13), '#eaf6ff');
  label(_L('BAS!'), cx, cy + 9, boldFont(13), '#eaf6ff');
}

/**
 * `drawMatchEnd` answers true when a league's or a prize race's end panel has taken the place of the rest; `keysLeft` is
 * where the top bar's keys begin.
 */
export function drawMpOverlay(drawMatchEnd: () => boolean, keysLeft: number): void {
  endStripBefore(keysLeft);
  drawMpNetWarning();
  MP_REMBTN.on = MP_LOBBTN.on = false;
  drawMpAdvantageBadge();
  if (drawMatchEnd()) return;

  const elimination = MPR.mode === 'elim';
  drawRaceStrip();
  if (MPR.elim && MPR.watch && S.msgT <= 0) drawSpectatorBanner(MPR.watch);
  if (elimination && MPR.draft > 0.05) drawSlipstreamNotice();
  if (S.time - MPR.t0 < MPR.goT + LAMPS_LINGER) drawStartLamps();
  if (boardShown()) {
    drawResultsBoard();
    drawMessage(MESSAGE_Y);
  }
  if (MPR.on && stillRacing()) {
    drawLaneControls(CHIP_Y);
    if (elimination && MPR.green && MPR.rfn?.st === 2) drawReflexNitro(MPR.rfn.t);
  }
  shell.ctx.textBaseline = 'alphabetic';
}
