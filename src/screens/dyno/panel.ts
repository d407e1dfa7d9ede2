/*
 * Lays out the dynamometer's panel from top to bottom: title, chart, three figures, and then a
 * hint or the finished test's result. drawDynoPanel asks dynoCur() once for the moment on show,
 * and its kind decides which figures appear. Everything is read afresh from the replay's state in
 * each draw and nothing is written back.
 */
import type { Rect } from '../../core/geometry';
import { decimalText, labelled, secs, unitSign } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { framed, slab } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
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
  // Only a point of the power curve has `r`; a step of the launch has `rpm` and `v`. The check
  // picks the figures and narrows the type as well.
  if ('r' in now) {
    return [
      revs,
      [_L('GÜÇ'), Math.round(now.hp) + _L(' BG'), INK.gold],
      [_L('TORK'), `${Math.round(now.tq)} ${unitSign('Nm')}`, INK.teal],
    ];
  }
  return [
    [_L('HIZ'), speedText(now.v), INK.blue],
    revs,
    [_L('SÜRE'), `${decimalText(replayTime(), 1)} ${unitSign('s')}`, INK.white],
  ];
}

/**
 * The same labels in the same order as in the power sweep, so only the dashes change when that
 * test starts.
 */
const restingCells = (): Cell[] => [_L('DEVİR'), _L('GÜÇ'), _L('TORK')].map((label) => [label, '—', INK.dim]);

/** The finished test's result, in a line. */
export function dynoResult(): string {
  // Both peaks need a curve with points in it, and their revs are printed as the curve holds them,
  // unrounded.
  if (DY.mode === 'hp') {
    const power = peakOf('hp');
    const torque = peakOf('tq');
    return `${Math.round(power.hp)}${_L(' BG @')}${power.r}  ·  ${Math.round(torque.tq)} ${unitSign('Nm')} @${torque.r}`;
  }
  if (DY.mode === 'acc') {
    // Null means that the replay never reached 100 km/h, so there is no time to show.
    return DY.mt100 === null
      ? _L("100 km/s'e ULAŞAMADI")
      : labelled('0-100', `${secs(DY.mt100)} ${unitSign('s')} (${_L('sport otomatik')})`);
  }
  // After a stop progress() stays at the share that was reached, so dynoCur() and replayTime()
  // keep giving that moment.
  const now = dynoCur();
  if (DY.stopped && now && 'v' in now)
    return `${_L('DURDURULDU: ')}${speedText(now.v)} @ ${decimalText(replayTime(), 1)} ${unitSign('s')}`;
  // A full run reports the top speed from the car's figures in `res`, not the last sample of the
  // replay.
  return _L('SON HIZ (1 dk sonunda): ') + speedText(DY.res?.vmax ?? 0);
}

function drawTitle(r: Rect): void {
  const title = DY.mode ? _L(TITLES[DY.mode]) : _L('VİTES BİLGİSİ');
  write(title, r.x + 14, r.y + 19, boldFont(12), INK.white, 'left', r.w - 28);
  if (DY.mode !== 'vmax' || DY.phase !== RUNNING) return;
  // The hint gets what the title leaves: 14 units of margin on each side and 8 between the two are
  // taken off first.
  const room = r.w - 36 - widthOf(title, boldFont(12));
  writeFitted(_L('gerçek zamanlı — ⏹ DURDUR ile bitir'), r.x + r.w - 14, r.y + 19, 9, INK.grey, 'right', room, font);
}

export function drawDynoPanel(r: Rect): void {
  // A panel 400 high gives a chart of 208 and puts `cellsY` 266 below its top. Below a height of
  // about 231 the minimum of 120 takes over.
  const chartH = Math.max(120, Math.floor(0.52 * r.h));
  const cellsY = r.y + 32 + chartH + 26;
  const now = dynoCur();
  framed(r, 12, 'rgba(16,22,32,0.8)', INK.faintLine);
  drawTitle(r);
  dyChart(r.x + 12, r.y + 32, r.w - 24, chartH);
  (now ? cells(now) : restingCells()).forEach(([label, value, colour], i) => {
    // Three cells and two gaps of 8 fill the width less 12 on each side: 3w + 16 = r.w - 24.
    const w = (r.w - 40) / 3;
    const x = r.x + 12 + i * (w + 8);
    slab(x, cellsY - 16, w, 54, 10, INK.well, '#232c3b');
    write(label, x + w / 2, cellsY - 2, boldFont(10), INK.grey, 'center');
    write(value, x + w / 2, cellsY + 20, boldFont(22), colour, 'center');
  });
  if (!now) {
    const hint = _L("Aracının gücünü görmek için GÜÇ TESTİ'ne bas.");
    writeFitted(hint, r.x + r.w / 2, r.y + r.h - 44, 13, UI.text2, 'center', r.w - 28, font);
  }
  // The result waits for the end of the run, since dynoResult() words unfinished runs as if they
  // were over.
  if (DY.phase !== FINISHED) return;
  const box = { x: r.x + 12, y: cellsY + 48, w: r.w - 24, h: 68 };
  framed(box, 10, '#12251f', INK.teal, 1.5);
  write(_L('SONUÇ'), box.x + 14, box.y + 18, boldFont(11), INK.teal);
  writeFitted(dynoResult(), box.x + 14, box.y + 44, 21, INK.white, 'left', box.w - 28);
}
