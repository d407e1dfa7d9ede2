/** The controls and driving aids. */

import { SETV } from '../../account/settingsNote';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { titresDurum, titresSet, titresVar } from '../../audio/sfx/haptics';
import { TITRES } from '../../audio/sfx/state';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { onbStart } from '../../firstrun/tutorial/lesson';
import { i18n } from '../../i18n/state';
import { _L, _T } from '../../i18n/text';
import { ustaSetOff } from '../../mentor/memory';
import { MENTOR } from '../../mentor/state';
import { frenModSet } from '../../physics/controls/pedals';
import { hAssistSet, setShiftMode, swapVFUygula, swapVFYazi } from '../../physics/controls/settings';
import { fovSet } from '../../render/camera';
import { pedgAyarSet } from '../../render/controls/pedalGuide';
import { FOV } from '../../render/state';
import { PEDG, shell } from '../../shell/state';
import { setNeon } from '../../shell/widgets/neonButton';
import { paddleMode } from '../../vehicle/controlLayout';
import { vehicle } from '../../vehicle/state';
import { spdUnitSet } from './language';
import { controlRect, setViewRect } from './layout';
import { segmentAt, setField, setScrollBar, setSegment } from './widgets';

/**
 * Tops of rows are 72 apart and a control is 44 high, so 28 lie between one control and the next.
 */
const ROW = { top: 176, pitch: 72, h: 44 };
/**
 * By kind of control; undefined leaves the width of segments to controlRect.
 */
const CONTROL_WIDTH = { segments: undefined, toggle: 144, button: 176 };

/**
 * `kind` decides how drawControl paints a row and how operate handles a tap on it. State is read
 * through functions rather than stored, so a setting changed elsewhere shows correctly at the next
 * drawing.
 */
type Control =
  | { kind: 'segments'; labels(): string[]; chosen(): number; choose(index: number): void }
  /** Where the device lacks the thing, it stays off. */
  | { kind: 'toggle'; on(): boolean; set(on: boolean): void; available?(): boolean }
  | { kind: 'button'; text: string; press(): void };

/**
 * Rows are built once, when the module loads, so their fixed texts go through _L only at drawing.
 * A hint given as a function returns text that is already translated.
 */
type DriveRow = Control & { key: string; label: string; hint: string | (() => string) };

/**
 * Matched by position with the labels of the 'pedipu' row: index 2, 'sade', belongs to the third
 * label. Reordering one list means reordering the other.
 */
const GUIDE_MODES = ['', 'tam', 'sade', 'kapali'];

/** Two choices, of which the second means true. */
function pair(labels: () => string[], isSecond: () => boolean, set: (second: boolean) => void): Control {
  return { kind: 'segments', labels, chosen: () => Number(isSecond()), choose: (index) => set(index === 1) };
}

/**
 * Whether there is a motor at all is asked first, then whether the phone's own setting silences
 * it; only after both does the usual explanation fit.
 */
function vibrationHint(): string {
  if (!titresVar()) return _L('bu cihazda titreşim motoru yok');
  return titresDurum().s === 0 ? _L('telefonun titreşim ayarı kapalı') : _L('devir kesici, patinaj ve çarpmalarda');
}

const ROWS: readonly DriveRow[] = [
  {
    key: 'shift',
    label: _T('Vites kalıbı'),
    hint: _T('H-kalıbı: klasik topuz · Paddle: ▲▼ sıralı'),
    ...pair(
      () => [_L('H-KALIBI'), _L('PADDLE ▲▼')],
      () => vehicle.SHIFT_MODE === 'seq',
      (paddles) => {
        const mode = paddles ? 'seq' : 'h';
        // operate also calls choose for the half that is already chosen. This row drops such a
        // repeat, while the other pairs hand it on to their setters.
        if (mode !== vehicle.SHIFT_MODE) setShiftMode(mode);
      },
    ),
  },
  {
    key: 'swapvf',
    label: _T('Vites ve fren yeri'),
    hint: _T('ekranda hangisi solda dursun'),
    ...pair(
      () => [swapVFYazi(false), swapVFYazi(true)],
      () => vehicle.SWAP_VF,
      swapVFUygula,
    ),
  },
  {
    key: 'hassist',
    label: _T('Vites yardımı'),
    hint: _T('H kolu yuvaya kolay oturur'),
    kind: 'toggle',
    on: () => vehicle.H_ASSIST,
    set: hAssistSet,
  },
  {
    key: 'spdu',
    label: _T('Hız birimi'),
    hint: _T('gösterge, görevler ve araç değerleri'),
    ...pair(
      () => ['KMH', 'MPH'],
      () => i18n.SPD_MPH,
      spdUnitSet,
    ),
  },
  {
    key: 'usta',
    label: _T('Usta tavsiyeleri'),
    hint: _T('ısı teşhisi ve bölüm koçluğu balonları'),
    kind: 'toggle',
    on: () => !MENTOR.off,
    // The stored flag means "off", so it is turned round both here and in `on`.
    set: (on) => ustaSetOff(!on),
  },
  {
    key: 'fov',
    label: _T('Dinamik kamera'),
    hint: _T('kalkışta yakın, hızlandıkça geniş görüş'),
    kind: 'toggle',
    on: () => FOV.on,
    set: fovSet,
  },
  {
    key: 'howto',
    label: _T('Nasıl oynanır'),
    hint: _T('debriyaj, vites ve kalkış dersini yeniden oyna'),
    kind: 'button',
    text: _T('❓ ÖĞRETİCİ'),
    press: () => onbStart(true),
  },
  {
    key: 'frenmod',
    label: _T('Fren butonu'),
    hint: _T('Açık kalır: sürükleyerek ayarla · Basılı tut: bırakınca kapanır'),
    ...pair(
      () => [_L('AÇIK KALIR'), _L('BASILI TUT')],
      () => shell.FREN_MOD === 'tut',
      (held) => frenModSet(held ? 'tut' : 'acik'),
    ),
  },
  {
    key: 'pedipu',
    label: _T('Pedal ipuçları'),
    hint: _T('Kalkış uyarıları ve motor stop nedeni'),
    kind: 'segments',
    labels: () => [_L('OTO'), _L('AÇIK'), _L('SADE'), _L('KAPALI')],
    chosen: () => GUIDE_MODES.indexOf(PEDG.ayar),
    // Tapping the third segment passes 'sade' on, and `chosen` finds that value again at index 2.
    choose: (index) => pedgAyarSet(GUIDE_MODES[index]),
  },
  {
    key: 'titres',
    label: _T('Titreşim'),
    hint: vibrationHint,
    kind: 'toggle',
    on: () => TITRES.on,
    set: titresSet,
    available: titresVar,
  },
];
/**
 * The aid for the H lever has no use with paddles. Leaving its row out moves the later ones up a
 * place, so an index is only good for the list it was taken from.
 */
const PADDLE_ROWS = ROWS.filter(({ key }) => key !== 'hassist');

/** The rows of the settings' driving tab. */
export const setDriveRows = (): readonly DriveRow[] => (paddleMode() ? PADDLE_ROWS : ROWS);

/**
 * The lower edge of the last control before scrolling: ten rows give 176 + 72 × 9 + 44 = 868, and
 * the nine of paddle mode 796.
 */
const setDriveBottom = (): number => ROW.top + ROW.pitch * (setDriveRows().length - 1) + ROW.h;

/**
 * Used for drawing and tapping alike, so both follow the scroll. Row 3 at an offset of 50 stands
 * at 176 + 216 - 50 = 342. The index must be the row's place in setDriveRows().
 */
const rectOf = (row: DriveRow, index: number): Rect =>
  controlRect(ROW.top + ROW.pitch * index - SETV.scroll, ROW.h, CONTROL_WIDTH[row.kind]);

/** How far the settings scroll. */
export function setScrollMax(): number {
  // Only the driving tab scrolls. Ten rows end at 868, so a view that ends at 500 gives 868 + 12 -
  // 500 = 380, the 12 being air below the last row.
  const view = setViewRect();
  return SETV.tab === 'drive' ? Math.max(0, setDriveBottom() + 12 - (view.y + view.h)) : 0;
}

/**
 * A toggle that the device cannot serve says so and is drawn as off, without asking on(); one with
 * no `available` counts as present.
 */
function drawControl(control: Control, r: Rect, accent: string): void {
  if (control.kind === 'segments') setSegment(r, control.labels(), control.chosen(), accent);
  else if (control.kind === 'button') setNeon(r, _L(control.text), accent, 13);
  else if (control.available?.() === false) setNeon(r, _L('YOK'), accent, 14, { off: true });
  else setNeon(r, control.on() ? _L('AÇIK') : _L('KAPALI'), accent, 14, { off: !control.on() });
}

export function drawDriveTab(accent: string): void {
  const { ctx } = shell;
  const view = setViewRect();
  ctx.save();
  ctx.beginPath();
  ctx.rect(view.x, view.y, view.w, view.h);
  ctx.clip();
  for (const [index, row] of setDriveRows().entries()) {
    const r = rectOf(row, index);
    // Skips rows whose control is wholly outside the view; those that straddle an edge are drawn
    // and trimmed by the clip.
    if (r.y + r.h < view.y || r.y > view.y + view.h) continue;
    setField(r, _L(row.label), typeof row.hint === 'string' ? _L(row.hint) : row.hint());
    drawControl(row, r, accent);
  }
  ctx.restore();
  // Comes after restore, so that the clip of the rows does not cut the bar.
  setScrollBar(view, SETV.scroll, setScrollMax(), accent);
}

/**
 * The counterpart of drawControl: a button runs its action, segments need the point to tell which
 * was meant, and a toggle is set to the opposite of its present state unless the device lacks the
 * thing.
 */
function operate(control: Control, r: Rect, g: Point): void {
  if (control.kind === 'button') control.press();
  else if (control.kind === 'segments') {
    const count = control.labels().length;
    // A pair has no gap: it is split at its middle.
    const index = count === 2 ? Number(g.x >= r.x + r.w / 2) : segmentAt(g, r, count);
    // A negative index means that no segment was hit, and then the setting stays as it is. A pair
    // cannot give one: with r.x = 400 and r.w = 200, x = 499 chooses the first and x = 500 the
    // second.
    if (index >= 0) control.choose(index);
  } else if (control.available?.() !== false) control.set(!control.on());
}

export function driveTabTap(g: Point): void {
  // Controls scrolled out of the view keep their rectangles above or below it; without this test a
  // tap there would operate a row that cannot be seen.
  if (!inRect(g, setViewRect())) return;
  const rows = setDriveRows();
  // Only the control itself reacts, not its label. The list is fetched once, so the index found
  // and the row operated come from the same set of rows.
  const index = rows.findIndex((row, i) => inRect(g, rectOf(row, i)));
  if (index < 0) return;
  upgradeBlip();
  operate(rows[index], rectOf(rows[index], index), g);
}
