/** The results of a networked race, with the buttons for a rematch and for the lobby. */

import { MPR } from '../../drive/netRace';
import { mpColor } from '../../drive/racerColour';
import { GHOST, MP } from '../../drive/racers';
import { decimalText, ordinal } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { GREEN, GREY, LIGHT, PURPLE, RED, TEAL } from '../../render/hud/style';
import { plate, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { mpRanking } from '../race/ranking';
import { mpLobiHazir } from '../race/resultPhase';
import { mpSeriesStr, mpTourStr } from '../race/series';
import type { ResultRow } from '../state';
import { MP_LOBBTN, MP_REMBTN, MPS, MPT, REM, REM_BEKLE } from '../state';
import { remSayac } from '../votes/rematch';
import { mpSonucBtnCiz, mpSonucBtnYerles, mpSonucRenk } from './resultButtons';

const WIDTH = 300;
const TOP = ROAD_Y + 60;
const ROW_H = 26;
/** Seconds after the player's own end before the board takes taps. */
const SETTLE = 1.2;

const inSeries = (): boolean => MPT.on || MPS.on;

function title(): string {
  if (MPR.over) return _L('🏁 YARIŞ BİTTİ');
  return MPR.elim ? _L('💥 ELENDİN — İZLİYORSUN') : _L('🏁 SIRALAMA');
}

function seriesLine(): string {
  if (MPT.on) {
    if (MPT.done) return _L('🏆 TURNUVA BİTTİ · PUAN ') + mpTourStr();
    return `${_L('🏆 TURNUVA ')}${Math.min(3, MPT.leg + (MPR.scored ? 0 : 1))}${_L('/3 · PUAN ')}${mpTourStr()}`;
  }
  if (MPS.done) return _L('🏆 SERİ TAMAMLANDI · ') + mpSeriesStr();
  return _L('⚔ Bo3 SERİSİ · ') + mpSeriesStr() + _L(' · 2 GALİBİYET KAZANIR');
}

function nameText({ uid, name }: ResultRow): string {
  if (MPT.on) return `${name.slice(0, 11)} ${MPT.pts[uid] ?? 0}P`;
  return MPS.on ? `${name.slice(0, 11)} ★${MPS.wins[uid] ?? 0}` : name.slice(0, 14);
}

function drawRow(row: ResultRow, place: number, left: number, y: number): void {
  const type = boldFont(12);
  const right = left + WIDTH - 22;
  if (MPR.over && !GHOST.on) {
    const vote = REM.oy[row.uid];
    if (vote === 'rem') label('✓', left + 7, y, type, GREEN, 'left');
    else if (vote === 'lobi') label('←', left + 7, y, type, RED, 'left');
    else label('·', left + 7, y, type, '#46536a', 'left');
  }
  label(`${place}. ${nameText(row)}`, left + 22, y, type, mpSonucRenk(mpColor(row.uid)), 'left', 150);
  if (row.elim !== undefined) label(`${_L('ELENDİ · K')}${row.elim + 1}`, right, y, type, RED, 'right', 100);
  else if (row.t === null) label(_L('yarışıyor…'), right, y, type, GREY, 'right', 100);
  else {
    const penalised = MPR.foul && row.uid === MP.you;
    label(`${penalised ? '⚠ ' : ''}${decimalText(row.t, 2)}${_L(' sn')}`, right, y, type, LIGHT, 'right', 100);
  }
}

function rematchLabel(): string {
  if (GHOST.on) return GHOST.data ? _L('🔄 TEKRAR') : _L('🔄 HAYALET ARA');
  if (REM.kilit) return _L('✓ HERKES HAZIR');
  if (REM.oy[MP.you] === 'rem') return _L('✓ RÖVANŞ ') + remSayac();
  if (MPT.on) return MPT.done ? _L('🔄 YENİ TURNUVA') : `▶ ${_L('{n}. AYAK').replace('{n}', ordinal(MPT.leg + 1))}`;
  if (MPS.on) return MPS.done ? _L('🔄 YENİ SERİ') : _L('▶ SONRAKİ MAÇ');
  return _L('🔄 RÖVANŞ İSTE');
}

function drawButtons(left: number, height: number): void {
  const vote = REM.oy[MP.you];
  mpSonucBtnYerles(left, TOP, WIDTH, height);
  MP_REMBTN.on = true;
  MP_LOBBTN.on = mpLobiHazir();
  const lobby = _L('← LOBİYE DÖN') + (MP_LOBBTN.on ? '' : `  ${Math.ceil(REM_BEKLE - REM.t)}`);
  mpSonucBtnCiz(MP_REMBTN, rematchLabel(), vote === 'rem' || REM.kilit ? GREEN : TEAL, true, 1);
  mpSonucBtnCiz(MP_LOBBTN, lobby, vote === 'lobi' ? RED : PURPLE, MP_LOBBTN.on, Math.min(1, REM.t / REM_BEKLE));
}

export function drawResultsBoard(): void {
  const rows = mpRanking();
  const middle = shell.DW / 2;
  const left = middle - WIDTH / 2;
  const room = WIDTH - 20;
  const seriesH = inSeries() ? 17 : 0;
  const rewardH = MPR.odul ? 15 : 0;
  const penaltyH = MPR.foul && MPR.fin !== null ? 15 : 0;
  const height = 66 + seriesH + rewardH + penaltyH + ROW_H * rows.length;
  const firstRow = TOP + 50 + seriesH + rewardH;
  const accent = MPR.elim && !MPR.over ? RED : TEAL;

  plate('rgba(10,13,19,0.92)', left, TOP, WIDTH, height, 12);
  strokePath(accent, 2);
  label(title(), middle, TOP + 24, boldFont(16), accent, 'center', room);
  if (seriesH)
    label(seriesLine(), middle, TOP + 40, boldFont(11), (MPT.on ? MPT : MPS).done ? TEAL : PURPLE, 'center', room);
  if (rewardH) label(MPR.odul, middle, firstRow - 21, boldFont(12), TEAL, 'center', room);
  for (let index = 0; index < rows.length; index++) drawRow(rows[index], index + 1, left, firstRow + ROW_H * index);
  if (penaltyH) {
    const y = firstRow + ROW_H * rows.length + 2;
    label(_L('⚠ sürene +3 sn erken kalkış cezası dahil'), middle, y, boldFont(10), RED, 'center', room);
  }
  if (MPR.resT <= SETTLE) return;
  if (MPR.over) drawButtons(left, height);
  else label(_L('dokun → lobiye dön'), middle, TOP + height - 12, font(10), GREY);
}
