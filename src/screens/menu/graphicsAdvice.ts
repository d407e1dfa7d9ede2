/** The menu's two windows about a slow game. Each shows once on a device. */

import { ev } from '../../account/events';
import { SETV } from '../../account/settingsNote';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { modeHas } from '../../drive/mode';
import { choosePreset } from '../../graphics/settings';
import { ZYO } from '../../graphics/slowness';
import { _L, _T } from '../../i18n/text';
import { roundRect } from '../../shell/canvas';
import { veil } from '../../shell/draw/panels';
import { boldFont, font, setFont } from '../../shell/fonts';
import { navPush } from '../../shell/navigation';
import { GFXW, shell } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import { ygLikeBtn } from '../../shell/widgets/buttons';

/**
 * The texts and colours of one window; both windows share the layout, the drawing and the tap
 * areas. The texts are marked with _T when the module loads and go through _L when drawn.
 */
interface Advice {
  accent: string;
  buttonFill: string;
  title: string;
  lines: [string, string];
  footnote: string;
  accept: string;
  decline: string;
}

/**
 * Its accept button opens the graphics tab of the settings and changes no setting by itself.
 */
const SUGGESTION: Advice = {
  accent: '#e0a34e',
  buttonFill: '#2a2013',
  title: _T('🎛 GÖRÜNTÜ AYARI ÖNERİSİ'),
  lines: [
    _T('Cihazın bu ayarlarda zorlanıyor gibi görünüyor.'),
    _T("Ayarlar › GÖRÜNTÜ'den kademeyi düşürürsen oyun daha akıcı olur."),
  ],
  footnote: _T('Oyun ayarlarına kendiliğinden dokunmaz — karar senin. Bu pencere bir daha çıkmaz.'),
  accept: _T('⚙ AYARLARA GİT'),
  decline: _T('TAMAM'),
};

/**
 * Shown while ZYO.on is set. Unlike the other window, its accept button switches to the low preset
 * directly.
 */
const LOW_TIER_OFFER: Advice = {
  accent: '#5fa8d3',
  buttonFill: '#13212a',
  title: _T('🎛 DÜŞÜK GRAFİK ÖNERİSİ'),
  lines: [_T('Son yarışta oyun cihazında epey yavaş aktı.'), _T('Düşük grafiğe geçersen sürüş daha akıcı olur.')],
  footnote: _T("Ayarlar › GÖRÜNTÜ'den istediğin zaman geri alabilirsin. Bu pencere bir daha çıkmaz."),
  accept: _T('DÜŞÜK GRAFİĞE GEÇ'),
  decline: _T('✕ KAPAT'),
};

/** The box, its left button ("setting") and its right one ("OK"). */
export function gfxwRects(): { box: Rect; ayar: Rect; tamam: Rect } {
  const w = Math.min(560, shell.DW - 60);
  const box = { x: (shell.DW - w) / 2, y: shell.DH / 2 - 114, w, h: 216 };
  // Two equal buttons with margins of 20 and a gap of 16 between them: in a box 560 wide each gets
  // 252, the left from 20 to 272 and the right from 288 to 540.
  const button = { y: box.y + box.h - 62, w: (w - 56) / 2, h: 46 };
  return { box, ayar: { ...button, x: box.x + 20 }, tamam: { ...button, x: box.x + w - 20 - button.w } };
}

/**
 * Closes the window for this session through the flags and for later ones through storage, under
 * the key that loadAdvice reads back.
 */
function gfxwMark(): void {
  Object.assign(GFXW, { on: false, pending: false, done: true });
  lsSet('zq_gfxsug', '1');
}

/**
 * Also releases GFXW.on, which the offer had borrowed as its lock. GFXW's own pending and done
 * stay as they are, so the other window can still have its turn.
 */
function zyoMark(): void {
  GFXW.on = false;
  Object.assign(ZYO, { on: false, pend: false, done: true });
  lsSet('zq_zyo', '1');
}

/**
 * Brings back what the two mark functions stored. gfxwCheck goes by the pending flags and does not
 * look at done, so showing once relies on done where those flags are raised.
 */
export function loadAdvice(): void {
  GFXW.done = lsGet('zq_gfxsug') === '1';
  ZYO.done = lsGet('zq_zyo') === '1';
}

/** On every frame of the menu: opens a window that waits, when nothing else is open. */
export function gfxwCheck(): void {
  const due = GFXW.pending || ZYO.pend;
  // Without the test of GFXW.on, a window that is already open would be opened again on each
  // frame, and its event sent each time.
  if (!due || GFXW.on || shell.SCREEN !== 'menu' || modeHas('lesson')) return;
  // The offer holds the same lock, so that other windows wait for it too.
  GFXW.on = true;
  // When both wait, the settings suggestion goes first, and the offer stays pending until that one
  // is closed.
  ZYO.on = !GFXW.pending;
  if (ZYO.on) ev('zyo_oneri');
}

/** True when a window was open: it takes every tap, and never comes again. */
export function gfxwTap(g: Point): boolean {
  if (!GFXW.on) return false;
  // Only the left button accepts. Any other tap, even outside the box, counts as declining.
  const accepted = inRect(g, gfxwRects().ayar);
  // ZYO.on must be read before the window is marked, since zyoMark clears it.
  if (ZYO.on) {
    zyoMark();
    if (accepted) {
      choosePreset('lo');
      ev('zyo_gec');
    }
    return true;
  }
  gfxwMark();
  // The tab is chosen after the push, so a value set during the push would not replace it.
  if (accepted) {
    navPush('settings');
    SETV.tab = 'gfx';
  }
  return true;
}

export function drawGfxWarn(): void {
  if (!GFXW.on) return;
  const { ctx, DW } = shell;
  const advice = ZYO.on ? LOW_TIER_OFFER : SUGGESTION;
  const { box, ayar, tamam } = gfxwRects();
  // The last argument makes the canvas squeeze a line that is too long, so a long translation
  // stays inside the box with 14 free on each side. The centring relies on the textAlign set
  // further down, before the first call.
  const write = (text: string, y: number, face: string, color: string) => {
    setFont(ctx, face);
    ctx.fillStyle = color;
    ctx.fillText(_L(text), DW / 2, box.y + y, box.w - 28);
  };
  ctx.save();
  veil('rgba(4,6,10,0.72)');
  roundRect(box.x, box.y, box.w, box.h, 16);
  ctx.fillStyle = '#141b27';
  ctx.fill();
  ctx.strokeStyle = advice.accent;
  ctx.lineWidth = 2;
  ctx.stroke();
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  write(advice.title, 32, boldFont(16), advice.accent);
  write(advice.lines[0], 72, font(12.5), '#e8eef7');
  write(advice.lines[1], 94, font(12.5), '#e8eef7');
  write(advice.footnote, 122, font(10.5), '#8593a8');
  ygLikeBtn(tamam, _L(advice.decline), '#8593a8', '#20262f');
  // Both buttons stand on the rectangles from gfxwRects, which gfxwTap uses too, so a change of
  // layout there moves the picture and the tap area together.
  ygLikeBtn(ayar, _L(advice.accept), advice.accent, advice.buttonFill);
  ctx.restore();
}
