/*
 * Draws the technical tuning screen and carries out its taps. Drawing and tapping each ask
 * gtLayout for the rectangles, so a button is touched where it is seen, and both read the settings
 * through the same rows. A tap that alters something runs through tune, which makes the change and
 * then plays the sound. garage.GTPSEL is the state they share: while it is null the screen itself
 * is live, and while it holds a slot the name picker lies on top and takes the taps.
 */
import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import { garage } from '../../garage/state';
import { GTP_NAMES, gearReset, gearTuned, gtpActive, gtpLoad, gtpSave, tuningSlot } from '../../garage/tuning';
import { decimalText, ordinal, percentText, unitSign } from '../../i18n/figures';
import { _L, _T, upperCase } from '../../i18n/text';
import { distN, spdN, spdU } from '../../i18n/units';
import { WHOLE_SCREEN } from '../../shell/canvas';
import { dialogBox, fading, framed, rule, slab, veil } from '../../shell/draw/panels';
import { widthOf, write, writeCentred, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack, navPush } from '../../shell/navigation';
import { INK, UI } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { NAV } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { car } from '../../vehicle/cars';
import { carStats } from '../../vehicle/estimator';
import { fuelPlan } from '../../vehicle/fuelLoad';
import { drawGarageBackground } from './background';
import { gtLayout, gtpModalRects, type TuningRow, tuningEffects } from './tuningRows';

/**
 * Taken from what gtLayout returns, so a rectangle added there reaches the drawing functions
 * without a second declaration.
 */
type Layout = ReturnType<typeof gtLayout>;

/**
 * Width of the left part of the summary: the dividing rule stands at this distance from its edge,
 * and the fuel plan starts 14 further right.
 */
const EFFECTS_W = 140;

/**
 * Looked up by the `st` of a fuel plan entry. The texts stay Turkish here and are translated when
 * drawn, so a change of language needs no new table.
 */
const FUEL_VERDICTS = {
  1: { text: '✓', colour: INK.green },
  0: { text: _T('⚠ SINIRDA'), colour: INK.gold },
  [-1]: { text: _T('✗ YETMEZ'), colour: INK.red },
};

/**
 * The outline takes the label's colour unless one is given; empty, inactive and plain buttons pass
 * a fainter line.
 */
function button(r: Rect, label: string, colour: string, fill: string, outline = colour): void {
  framed(r, 10, fill, outline, 1.5);
  writeCentred(label, r, 13, colour);
}

export function tuneBtn(r: Rect, glyph: string): void {
  framed(r, 8, '#16222b', INK.teal, 1.5);
  writeCentred(glyph, r, 20, INK.white);
}

function drawHead({ panelX, panelW, gx, tx, headY }: Layout): void {
  const { vmax, t100 } = carStats();
  // A `t100` of 0 or none at all shows a dash instead of a time.
  const preview = `${_L('SON HIZ')} ${spdN(vmax)} ${spdU()}   ·   0-100 ${t100 ? decimalText(t100, 1) : '—'}${unitSign('s')}`;
  // The preview is measured in the font it is drawn in below. The title gets what is left of the
  // panel, less a gap of 16, so the two cannot meet.
  const titleRoom = panelW - widthOf(preview, boldFont(16)) - 16;
  const motto = _L('Satın alınan güç değil, ÖDÜNLEŞİM: bir ucu kalkış/ekonomi, öbür ucu son hız/ısı.');
  writeFitted(_L('⚙ TEKNİK AYAR — ') + upperCase(car().label), panelX, 32, 20, INK.gold, 'left', titleRoom);
  writeFitted(motto, panelX, 56, 12, UI.text2, 'left', panelW, font);
  write(preview, panelX + panelW, 32, boldFont(16), INK.teal, 'right');
  write(_L('VİTES ORANLARI'), gx, headY, boldFont(11), INK.grey);
  write(_L('TEKNİK'), tx, headY, boldFont(11), INK.grey);
}

function drawRow(row: TuningRow): void {
  const { setting, isGear } = row;
  const value = setting.get();
  const warns = setting.warn?.(value) ?? false;
  const middle = row.y + row.h / 2;
  // Centre of the value, which may be 76 wide. In a row 452 wide this is 286 from the left edge,
  // so the value spans 248 to 324 and the minus button begins at 334.
  const valueX = row.minus.x - 48;
  const barX = row.x + (isGear ? 112 : 150);
  // The bar ends 40 before the value's centre. In a row 452 wide it is 286 - 40 - 112 = 134 long
  // for a gear and 96 for a setting, whose name needs more room; there it also sits higher, above
  // the description.
  const bar = { x: barX, y: middle - (isGear ? 3 : 11), w: valueX - 40 - barX, h: 6 };
  framed(row, 10, fading(row, '#182434', '#111a26'), warns ? '#4a2c1c' : '#232c3b', 1.5);
  if (isGear)
    writeFitted(_L('{n}. VİTES').replace('{n}', ordinal(setting.n)), row.x + 14, middle, 14, INK.white, 'left', 92);
  else {
    writeFitted(_L(setting.n), row.x + 14, middle - 8, 13, INK.white, 'left', barX - row.x - 20);
    writeFitted(_L(setting.d), row.x + 14, middle + 10, 11, UI.muted, 'left', valueX - row.x - 44, font);
  }
  // Narrow columns leave no useful bar: a setting loses it once its row is 376 wide or less, a
  // gear at 338.
  if (bar.w > 20) {
    framed(bar, 3, '#232c3b');
    // The clamp keeps the filling inside the bar when a value lies outside the range from which
    // its fraction is taken.
    framed({ ...bar, w: bar.w * clamp01(setting.frac(value)) }, 3, warns ? INK.orange : INK.teal);
  }
  writeFitted(setting.fmt(value), valueX, middle, isGear ? 17 : 14, warns ? INK.orange : INK.gold, 'center', 76);
  tuneBtn(row.minus, '−');
  tuneBtn(row.plus, '+');
}

function drawEffects({ tx, techEndY }: Layout): void {
  const { power, heat, fuel } = tuningEffects();
  const effect = (line: number, label: string, change: number, colour: string): void => {
    // A rise gets its plus here, a fall brings its own minus, and 0 has no sign.
    const text = percentText((change > 0 ? '+' : '') + change, label);
    writeFitted(text, tx + 14, techEndY + 20 + 24 * line, 13, colour, 'left', EFFECTS_W - 24);
  };
  // Fuel has three colours: green when less is burnt, plain at 0, orange when more is. Heat turns
  // orange only above 10, so +10 is still plain.
  const saving = fuel < 0 ? INK.green : UI.text2;
  effect(0, _L('GÜÇ %'), power, power > 0 ? INK.green : UI.text2);
  effect(1, _L('ISI ≈%'), heat, heat > 10 ? INK.orange : UI.text2);
  effect(2, _L('YAKIT %'), fuel, fuel > 0 ? INK.orange : saving);
}

function drawFuelPlan({ tx, colW, techEndY }: Layout): void {
  const x = tx + EFFECTS_W + 14;
  writeFitted(
    _L('YAKIT PLANI — depo / gerek (tam gaz)'),
    x,
    techEndY + 16,
    11,
    INK.grey,
    'left',
    colW - EFFECTS_W - 24,
  );
  fuelPlan().forEach(({ d, cap, need, st }, i) => {
    // The slab is 88 high, so lines at 36, 54 and 72 lie on it; a fourth, at 90, would fall below
    // its edge.
    const y = techEndY + 36 + 18 * i;
    const { text, colour } = FUEL_VERDICTS[st];
    write(distN(d / 1000) + _L(' KM'), x, y, boldFont(12), UI.text2);
    write(
      `${decimalText(cap, 2)} / ${decimalText(need, 2)} ${unitSign('L')}   ${_L(text)}`,
      x + 64,
      y,
      boldFont(12),
      colour,
    );
  });
}

/** Under the settings: what they do, and whether the fuel lasts. */
function drawSummary(layout: Layout): void {
  const { tx, colW, techEndY } = layout;
  // The slab comes first because the effects and the plan are written on it.
  slab(tx, techEndY, colW, 88, 10, INK.well, '#232c3b');
  rule(tx + EFFECTS_W, techEndY + 10, tx + EFFECTS_W, techEndY + 78, '#232c3b');
  drawEffects(layout);
  drawFuelPlan(layout);
}

function drawMemory({ mem }: Layout): void {
  mem.forEach(({ load, save }, i) => {
    // Slots count from 0 in the calls and from 1 on the buttons.
    const slot = tuningSlot(i);
    if (!slot) button(load, i + 1 + _L(' · BOŞ'), INK.dim, INK.well, INK.faintLine);
    else if (gtpActive(i)) button(load, `✓ ${i + 1} · ${_L(GTP_NAMES[slot.n])}`, INK.teal, '#15302e');
    else button(load, `${i + 1} · ${_L(GTP_NAMES[slot.n])}`, INK.white, INK.plate, INK.line);
    button(save, '💾', INK.blue, '#16283a');
  });
}

function backLabel(): string {
  // An empty history gives undefined and so the garage label, which agrees with the 'garage' that
  // a back tap hands to navBack.
  const previous = NAV.at(-1);
  if (previous === 'mplobby') return _L('← LOBİ');
  return previous === 'dyno' ? _L('← GÜÇ TESTİ') : _L('← GARAJ');
}

function drawButtons({ reset, dyno, back }: Layout): void {
  // Dimmed under the same condition that makes gearTuneTap ignore the button.
  if (gearTuned()) button(reset, _L('↺ STOK AYARLAR'), '#f3c98b', '#2a1c10', INK.amber);
  else button(reset, _L('↺ STOK AYARLAR'), INK.dim, INK.plate, INK.faintLine);
  button(dyno, _L('📈 GÜÇ TESTİ'), INK.copper, '#241a10');
  button(back, backLabel(), INK.teal, '#15302e');
}

function drawNamePicker(slot: number): void {
  const { box, names, cancel } = gtpModalRects();
  const title = _L('HAFIZA ') + (slot + 1) + _L(' — AYAR ADI SEÇ');
  veil('rgba(5,8,12,0.82)');
  dialogBox(box, INK.gold);
  writeFitted(title, box.x + box.w / 2, box.y + 30, 14, INK.gold, 'center', box.w - 32);
  for (const [i, r] of names.entries()) button(r, _L(GTP_NAMES[i]), INK.teal, '#15302e');
  button(cancel, _L('✕ VAZGEÇ'), INK.grey, INK.plate, INK.line);
}

function drawTuning(): void {
  const layout = gtLayout();
  drawGarageBackground();
  drawHead(layout);
  for (const row of layout.rows) drawRow(row);
  drawSummary(layout);
  drawMemory(layout);
  drawButtons(layout);
}

/** The technical tuning screen. */
export function drawGearTune(): void {
  // The picker is drawn after the steady picture and outside it, so it covers the finished screen.
  drawSteady(WHOLE_SCREEN, WHOLE_SCREEN, drawTuning);
  if (garage.GTPSEL) drawNamePicker(garage.GTPSEL.slot);
}

function tune(change: () => void): void {
  change();
  upgradeBlip();
}

function namePickerTap(g: Point, slot: number): void {
  const { names, cancel } = gtpModalRects();
  // Positions in `names` are positions in GTP_NAMES, so the index found can be saved as the name.
  // 0 is a valid choice and -1 means no name was hit; a tap that misses the cancel button too
  // leaves the picker open.
  const name = names.findIndex((r) => inRect(g, r));
  if (name >= 0) tune(() => gtpSave(slot, name));
  if (name >= 0 || inRect(g, cancel)) garage.GTPSEL = null;
}

export function gearTuneTap(g: Point): void {
  // Returning here keeps a tap on the picker from also moving a setting that lies beneath it.
  if (garage.GTPSEL) {
    namePickerTap(g, garage.GTPSEL.slot);
    return;
  }
  const { rows, mem, reset, dyno, back } = gtLayout();
  // These tests do not exclude one another; they rely on gtLayout keeping the rectangles apart.
  if (inRect(g, back)) navBack('garage');
  if (inRect(g, dyno)) navPush('dyno');
  if (inRect(g, reset) && gearTuned()) tune(gearReset);
  mem.forEach(({ load, save }, slot) => {
    // An empty slot has nothing to load, so a tap on it saves too.
    if (inRect(g, load) && tuningSlot(slot)) tune(() => gtpLoad(slot));
    else if (inRect(g, load) || inRect(g, save)) garage.GTPSEL = { slot };
  });
  for (const { setting, minus, plus } of rows) {
    // Only the direction is passed on; how far a press moves the value is up to the setting's
    // `adj`.
    if (inRect(g, minus)) tune(() => setting.adj(-1));
    if (inRect(g, plus)) tune(() => setting.adj(1));
  }
}

/** True when the name picker was open. */
function closeNamePicker(): boolean {
  const open = garage.GTPSEL !== null;
  garage.GTPSEL = null;
  return open;
}

/**
 * With the picker open, Escape only closes it: closeNamePicker returns true and `||` stops there.
 * The next press finds it closed and leaves the screen.
 */
export const tuningScreen: Screen = {
  draw: drawGearTune,
  tap: gearTuneTap,
  keys: { escape: () => closeNamePicker() || navBack('garage') },
  back: closeNamePicker,
};
