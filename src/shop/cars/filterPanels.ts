/*
 * Draws whichever panel `SHOPF.panel` names, and while drawing fills `SHOPF.hit` with tap zones
 * and their actions. The filter bar's tap handler later looks a tap up in that list, runs the
 * action and renews the car list, so the actions here just change state. What is drawn and what
 * can be tapped therefore come from the same rectangles.
 */
import { monoNow } from '../../core/clock';
import { grown, type Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { dialogBox, rule, veil } from '../../shell/draw/panels';
import { widthOf, write, writeCentred, writeCut } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { controlInk, drawCount, shopFKutu } from './filterBar';
import { clearGroups, shopFLabel, shopFSeriler } from './filters';
import { GROUPS, OPTIONS, QUICK_TABS } from './filters.data';
import type { Group } from './state';
import { SHOPF } from './state';

// The two panels over the car shop: the detailed filters, and the choice of a series.

const CHIP = { h: 36, gap: 8, line: 42, indent: 128 };
/**
 * From the top of a group's last line to the next group: a chip of 36 and a space of 20.
 */
const GROUP_STEP = 56;
const SERIES_STEP = 44;

const FILTERS_PANEL = R((): Rect => ({ x: 60, y: 44, w: shell.DW - 120, h: shell.DH - 88 }));
/**
 * The height follows the number of rows: four series give 56 + 4 × 44 = 232, and the last row ends
 * at 214, which leaves 18 below it.
 */
const seriesPanel = (): Rect => ({
  x: shell.DW / 2 - 190,
  y: 70,
  w: 380,
  h: 56 + SERIES_STEP * shopFSeriler().length,
});

function drawFrame(panel: Rect, title: string): void {
  // A tap outside this rectangle closes the panel; until it is set, such a tap does nothing.
  SHOPF.pr = panel;
  dialogBox(panel, INK.line, 1.5);
  write(title, panel.x + 18, panel.y + 24, boldFont(16), INK.white);
}

function drawChoice(r: Rect, label: string, on: boolean, act: () => void): void {
  shopFKutu(r, on);
  writeCentred(label, r, 13, controlInk(on));
  SHOPF.hit.push({ r, act });
}

function drawSeries(panel: Rect): void {
  drawFrame(panel, shopFLabel(QUICK_TABS, 'seri'));
  shopFSeriler().forEach(([id, label, count], i) => {
    const r = { x: panel.x + 16, y: panel.y + 46 + SERIES_STEP * i, w: panel.w - 32, h: 36 };
    const on = SHOPF.q === 'seri' && SHOPF.seri === id;
    shopFKutu(r, on, 10);
    writeCut(label, r.x + 14, r.y + 18, boldFont(13), on ? INK.teal : INK.white, r.w - 56);
    write(String(count), r.x + r.w - 14, r.y + 18, font(12), INK.grey, 'right');
    // The tab and the series change together, since the 'seri' tab tests cars against
    // `SHOPF.seri`.
    SHOPF.hit.push({ r, act: () => Object.assign(SHOPF, { q: 'seri', seri: id, panel: '' }) });
  });
}

/** Draws a group's chips from `top`, and gives the top of their last line. */
function drawGroup(group: Group, panel: Rect, top: number): number {
  const chosen = SHOPF.f[group];
  const left = panel.x + CHIP.indent;
  let x = left;
  let y = top;
  for (const [id] of OPTIONS[group]) {
    // `opt` is gathered from the whole catalogue, not from the filtered list, so chips do not
    // vanish as the filters narrow it.
    if (!SHOPF.opt[group].has(id)) continue;
    const label = shopFLabel(OPTIONS[group], id);
    const w = Math.ceil(widthOf(label, boldFont(13))) + 30;
    // The first chip of a line never wraps; one too wide for the panel would otherwise leave an
    // empty line above itself.
    if (x > left && x + w > panel.x + panel.w - 16) {
      x = left;
      y += CHIP.line;
    }
    // `delete` gives false when the id was not in the set, and then `add` runs, so a tap toggles
    // the option.
    drawChoice({ x, y, w, h: CHIP.h }, label, chosen.has(id), () => chosen.delete(id) || chosen.add(id));
    x += w + CHIP.gap;
  }
  return y;
}

function closePanel(): void {
  SHOPF.panel = '';
}

function drawFilters(panel: Rect): void {
  const right = panel.x + panel.w;
  drawFrame(panel, _L('FİLTRELE'));
  drawCount(right - 18, panel.y + 24);
  let y = panel.y + 56;
  for (const [group, label] of GROUPS) {
    // A group that no car on offer has an option for takes up no height.
    if (!OPTIONS[group].some(([id]) => SHOPF.opt[group].has(id))) continue;
    writeCut(_L(label), panel.x + 18, y + CHIP.h / 2, boldFont(12), INK.grey, 104);
    rule(panel.x + 18, y - 10, right - 18, y - 10, '#1c2431');
    // A group with one line moves `y` by 56, one with two lines by 42 + 56 = 98.
    y = drawGroup(group, panel, y) + GROUP_STEP;
  }
  const button = { y: panel.y + panel.h - 54, w: 130, h: 40 };
  drawChoice({ ...button, x: panel.x + 18 }, _L('TEMİZLE'), false, clearGroups);
  drawChoice({ ...button, x: right - 148 }, _L('TAMAM'), true, closePanel);
}

/** Draws the open panel over everything, and notes its tap zones. */
export function shopFPanelCiz(): void {
  if (!SHOPF.panel) return;
  // Renewed with each drawing; once it is over 600 ms old, `closeForsakenPanel` shuts the panel.
  SHOPF.pseen = monoNow();
  // Without this the zones would pile up, and a tap takes the first match, which would be an old
  // one.
  SHOPF.hit.length = 0;
  const [panel, draw] = SHOPF.panel === 'seri' ? [seriesPanel(), drawSeries] : [FILTERS_PANEL, drawFilters];
  veil('rgba(0,0,0,0.72)');
  drawSteady(shopFPanelCiz, grown(panel, 2), () => draw(panel));
}
