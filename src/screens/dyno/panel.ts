import type { Rect } from '../../core/geometry';
import { secs } from '../../garage/format';
import { _L, _T } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { framed } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { dyChart, peakOf } from './chart';
import {
  type CurvePoint,
  DY,
  type DynoMode,
  dynoCur,
  FINISHED,
  RUNNING,
  replayTime,
  rpmOf,
  type Sample,
} from './replay';

const TITLES: Record<DynoMode, string> = {
  hp: _T('GÜÇ TESTİ — güç/tork eğrisi'),
  acc: _T('0-100 TESTİ — hızlanma'),
  vmax: _T('HIZ TESTİ — 1 dakika'),
};

type Cell = [label: string, value: string, colour: string];

const speedText = (kmh: number): string => spdN(kmh) + _L(' km/s');

function cells(now: CurvePoint | Sample): Cell[] {
  const revs: Cell = [_L('DEVİR'), String(Math.round(rpmOf(now))), INK.copper];
  if ('r' in now) {
    return [
      revs,
      [_L('GÜÇ'), Math.round(now.hp) + _L(' BG'), INK.gold],
      [_L('TORK'), `${Math.round(now.tq)} Nm`, INK.teal],
    ];
  }
  return [[_L('HIZ'), speedText(now.v), INK.blue], revs, [_L('SÜRE'), `${replayTime().toFixed(1)} s`, INK.white]];
}

/** The finished test's result, in a line. */
export function dynoResult(): string {
  if (DY.mode === 'hp') {
    const power = peakOf('hp');
    const torque = peakOf('tq');
    return `${Math.round(power.hp)}${_L(' BG @')}${power.r}  ·  ${Math.round(torque.tq)} Nm @${torque.r}`;
  }
  if (DY.mode === 'acc') {
    return DY.mt100 === null ? _L("100 km/s'e ULAŞAMADI") : `0-100: ${secs(DY.mt100)} s (${_L('sport otomatik')})`;
  }
  const now = dynoCur();
  if (DY.stopped && now && 'v' in now) return `${_L('DURDURULDU: ')}${speedText(now.v)} @ ${replayTime().toFixed(1)} s`;
  return _L('SON HIZ (1 dk sonunda): ') + speedText(DY.res?.vmax ?? 0);
}

function drawTitle(r: Rect): void {
  const title = DY.mode ? _L(TITLES[DY.mode]) : _L('VİTES BİLGİSİ');
  write(title, r.x + 14, r.y + 19, boldFont(12), INK.white, 'left', r.w - 28);
  if (DY.mode !== 'vmax' || DY.phase !== RUNNING) return;
  const room = r.w - 36 - widthOf(title, boldFont(12));
  writeFitted(_L('gerçek zamanlı — ⏹ DURDUR ile bitir'), r.x + r.w - 14, r.y + 19, 9, INK.grey, 'right', room, font);
}

export function drawDynoPanel(r: Rect): void {
  const chartH = Math.max(120, Math.floor(0.52 * r.h));
  const cellsY = r.y + 32 + chartH + 26;
  const now = dynoCur();
  framed(r, 12, 'rgba(16,22,32,0.8)', INK.faintLine);
  drawTitle(r);
  dyChart(r.x + 12, r.y + 32, r.w - 24, chartH);
  if (!now) {
    const hint = _L("Aracının gücünü görmek için GÜÇ TESTİ'ne bas.");
    writeFitted(hint, r.x + r.w / 2, r.y + r.h - 16, 11, INK.grey, 'center', r.w - 28, font);
    return;
  }
  cells(now).forEach(([label, value, colour], i) => {
    const x = r.x + ((i + 0.5) * r.w) / 3;
    write(label, x, cellsY, boldFont(9), INK.grey, 'center');
    write(value, x, cellsY + 22, boldFont(17), colour, 'center');
  });
  if (DY.phase !== FINISHED) return;
  const box = { x: r.x + 12, y: cellsY + 44, w: r.w - 24, h: 54 };
  framed(box, 10, '#12251f', INK.teal, 1.5);
  write(_L('SONUÇ'), box.x + 14, box.y + 16, boldFont(10), INK.teal);
  writeFitted(dynoResult(), box.x + 14, box.y + 36, 13, INK.white, 'left', box.w - 28);
}
