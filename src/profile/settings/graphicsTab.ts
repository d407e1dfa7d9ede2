/** Quality, effects, resolution and frame rate, and how smoothly the device takes them. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { HW } from '../../graphics/benchmark';
import { FPS_LBL, FPS_OPTS, fpsSet, panelState } from '../../graphics/frameRate';
import { OG } from '../../graphics/ladder';
import { chooseCustom, chooseEffects, choosePreset, chooseResolution, QUALITY_TIERS } from '../../graphics/settings';
import { HW_REF_MS, hwGuess, hwLabel, hwLevel, hwTahminMs, perfObsMs } from '../../graphics/smoothness';
import { _L, _T } from '../../i18n/text';
import { framed, rule } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { RES_LBL, RES_OPTS } from '../../shell/pixelRatio';
import { shell } from '../../shell/state';
import { BAR_TRACK } from '../colours';
import { controlRect, setGeo } from './layout';
import { segmentAt, setField, setSegment } from './widgets';

/**
 * Draws the graphics page and takes its taps. The choice rows are data in `ROWS`, and drawing and
 * tapping walk that same list with the same rectangles, so a segment is hit where it is seen. The
 * rows keep no state of their own: they read `shell` at each draw, and a tap goes out through the
 * graphics setters. Above them stands a smoothness meter, fed by a measured, benchmarked or
 * guessed speed, and below them a line on frame rate and hardware.
 */
interface GraphicsRow {
  y: number;
  label: string;
  hint(): string;
  labels(): string[];
  chosen(): number;
  choose(index: number): void;
}

const ROW_HEIGHT = 40;
const METER = { y: 155, h: 20, marks: [0.5, 0.75] };
/**
 * The index of the ÖZEL segment, which is appended after the tiers. It fits only while
 * `tierLabels` gives one label for each entry of `QUALITY_TIERS`, in the same order.
 */
const CUSTOM = QUALITY_TIERS.length;

const EFFECT_HINTS = [
  _T('duman lite · yansıma yok · az damla'),
  _T('duman lite · yansıma yok · far + neon'),
  _T('duman v5 · ıslak yansıma · tam ışık'),
];

const tierLabels = (): string[] => [_L('DÜŞÜK'), _L('NORMAL'), _L('YÜKSEK')];

function chooseQuality(index: number): void {
  if (index === CUSTOM) chooseCustom();
  // Picking the preset in force still takes it out of the automatic ladder's hands.
  else if (shell.GFX_OZEL || QUALITY_TIERS[index] !== shell.GQUAL || !OG.man) choosePreset(QUALITY_TIERS[index]);
}

const ROWS: readonly GraphicsRow[] = [
  {
    y: 180,
    label: _T('Grafik kalitesi'),
    hint: () => (shell.GFX_OZEL ? _L('özel: efekt / çözünürlük elle') : _L('efekt + çözünürlük birlikte')),
    labels: () => [...tierLabels(), _L('ÖZEL')],
    chosen: () => (shell.GFX_OZEL ? CUSTOM : shell.GQN),
    choose: chooseQuality,
  },
  {
    y: 228,
    label: _T('Efekt seviyesi'),
    // The description follows `EQN` but the gold segment follows `EQNB`, so the two can stand for
    // different levels.
    hint: () => _L(EFFECT_HINTS[shell.EQN]),
    labels: tierLabels,
    chosen: () => shell.EQNB,
    choose: (index) => chooseEffects(QUALITY_TIERS[index]),
  },
  {
    y: 276,
    label: _T('Çözünürlük'),
    hint: () => `${_L('tuval ')}${shell.cv.width}×${shell.cv.height}`,
    labels: () => RES_OPTS.map((mode) => _L(RES_LBL[mode])),
    chosen: () => RES_OPTS.indexOf(shell.RES_MODE),
    choose: (index) => chooseResolution(RES_OPTS[index]),
  },
  {
    y: 324,
    label: 'FPS',
    hint: () => _L('kare hızı tavanı'),
    labels: () => FPS_OPTS.map((mode) => FPS_LBL[mode]),
    chosen: () => FPS_OPTS.indexOf(shell.FPS_MODE),
    choose: (index) => fpsSet(FPS_OPTS[index]),
  },
];

/** Smoothness from 0 to 1: as races have measured it, else by the benchmark, else guessed. */
function smoothness(): { level: number; text: string; guessed?: boolean } {
  const measured = perfObsMs();
  // A time under the reference still counts as 1, and twice the reference gives 0.5. Without a
  // measurement the benchmark's level is taken; if that is negative, only the guess is left.
  const level = measured > 0 ? Math.min(1, HW_REF_MS / measured) : hwLevel();
  if (level < 0) return { level: hwGuess(), text: _L('tahmini · ölçülüyor…'), guessed: true };
  const figure = measured > 0 ? `✓ ${Math.round(measured)}` : `≈ ${Math.round(hwTahminMs())}`;
  return { level, text: `${hwLabel(level)}  ${figure} ms` };
}

function drawMeter(): void {
  const { ctx } = shell;
  const { A } = setGeo();
  const bar = controlRect(METER.y, METER.h);
  const middle = bar.y + bar.h / 2;
  const { level, text, guessed } = smoothness();
  // At least as wide as the bar is high, 20, so that the corner radius of 10 still fits at level
  // 0.
  const fill = { ...bar, w: Math.max(bar.h, level * bar.w) };
  write(_L('AKICILIK'), A, middle, boldFont(11), INK.grey, 'left', bar.x - A - 12);
  framed(bar, 10, BAR_TRACK);
  // The hue goes by the square of the level, from red at 0 over 30, orange, at 0.5 to 120, green,
  // at 1. A guess is drawn darker.
  framed(fill, 10, `hsl(${Math.round(120 * level ** 2)},85%,${guessed ? 26 : 52}%)`);
  if (guessed) {
    ctx.save();
    // This clips to the path left by `framed`, so nothing may be drawn between the two.
    ctx.clip();
    ctx.fillStyle = 'rgba(0,0,0,0.35)';
    // The stripes stop short of the text.
    const end = bar.x + bar.w - widthOf(text, boldFont(11)) - 16;
    for (let x = fill.x + 5; x < end; x += 10) ctx.fillRect(x, bar.y, 3, bar.h);
    ctx.restore();
  }
  for (const share of METER.marks) {
    const x = bar.x + share * bar.w;
    rule(x, bar.y, x, bar.y + bar.h, 'rgba(255,255,255,0.25)');
  }
  // Dark letters need a bright fill above level 0.55; a width of 0 leaves the first pass empty and
  // the text all white.
  drawMeterText(text, bar, !guessed && level > 0.55 ? fill.w : 0);
}

/** Dark over the first `brightWidth` of the bar and light beyond, so that it can be read wherever the fill ends. */
function drawMeterText(text: string, bar: Rect, brightWidth: number): void {
  const { ctx } = shell;
  for (const [from, to, colour] of [
    [0, brightWidth, INK.well],
    [brightWidth, bar.w, INK.white],
  ] as const) {
    // The same text is written twice in the same place, each time clipped to its own stretch. The
    // restore lifts one clip before the next is set.
    ctx.save();
    ctx.beginPath();
    ctx.rect(bar.x + from, bar.y, to - from, bar.h);
    ctx.clip();
    write(text, bar.x + bar.w - 10, bar.y + bar.h / 2 + 1, boldFont(11), colour, 'right');
    ctx.restore();
  }
}

function hardwareSource(): string {
  if (HW.src === 'probe') return _L('  ·  donanım: bu açılışta ölçüldü');
  return HW.src === 'saved' ? _L('  ·  donanım: önceki açılış') : _L('  ·  donanım: tahmin');
}

/**
 * The arrow appears when the cap is below the chosen rate: 120 under a cap of 60 adds "→ 60". A
 * mode that does not begin with a number parses to NaN, fails the comparison and adds nothing.
 */
function drawInformation(): void {
  const { A, W } = setGeo();
  const { hz, psave } = panelState();
  const text = [
    _L('istenen ') + FPS_LBL[shell.FPS_MODE],
    shell.FPS_CAP < Number.parseInt(shell.FPS_MODE, 10) ? ` → ${shell.FPS_CAP}` : '',
    hz ? `${_L('  ·  panel ')}${hz} Hz` : _L('  ·  panel ?'),
    psave ? _L('  ·  ⚡ PİL TASARRUFU AÇIK') : '',
    hardwareSource(),
  ].join('');
  writeFitted(text, A, 384, 10, psave ? INK.orange : INK.grey, 'left', W - 48, font);
}

export function drawGraphicsTab(accent: string): void {
  for (const row of ROWS) {
    const r = controlRect(row.y, ROW_HEIGHT);
    setField(r, _L(row.label), row.hint());
    setSegment(r, row.labels(), row.chosen(), accent);
  }
  drawMeter();
  drawInformation();
}

export function graphicsTabTap(g: Point): void {
  for (const row of ROWS) {
    const index = segmentAt(g, controlRect(row.y, ROW_HEIGHT), row.labels().length);
    if (index < 0) continue;
    row.choose(index);
    upgradeBlip();
    return;
  }
}
