/** The settings: the frame and the tabs. */

import { KAYIT_BEKLE } from '../../account/saveWait';
import { SETV } from '../../account/settingsNote';
import { GPG } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { meetDraw } from '../../carpark/backdrop';
import { hexA } from '../../core/color';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { i18nReady } from '../../i18n/language';
import { _L, _T } from '../../i18n/text';
import { gpgConfirmTap } from '../../online/signin/windows';
import { MAKER_NAME } from '../../shell/build';
import { framed, panel, rule } from '../../shell/draw/panels';
import { box } from '../../shell/draw/shapes';
import { write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { stillLayer } from '../../shell/keptPicture';
import { navBack } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { backButton } from '../../shell/widgets/buttons';
import { menuCard } from '../../shell/widgets/menuCard';
import { grabList, offsetIn, type ScrolledList, wheelList } from '../../shell/widgets/scrolling';
import { accountTabTap, drawAccountTab } from './accountTab';
import { drawDriveTab, driveTabTap, setScrollMax } from './driveTab';
import { drawGraphicsTab, graphicsTabTap } from './graphicsTab';
import { drawLanguageTab, languageTabTap } from './languageTab';
import { setGeo, setRects, setTabRect, setViewRect } from './layout';
import { drawSoundTab, soundTabTap } from './soundTab';
import { drawWheelIcon } from './widgets';

/**
 * Puts the settings screen together: a heading, a column of tab cards and a panel whose content
 * the open tab draws. `SETV.tab` holds the open tab's key, and both drawing and tapping look it up
 * through `openTab`, so they agree on which tab is in charge. The frame goes through a still
 * layer, while the tab's own content is drawn afresh over it. Taps pass the save lock, the
 * confirmation window, the back button and the cards before they reach the tab.
 */
interface SettingsTab {
  key: string;
  label: string;
  /** An emoji; empty for the drawn steering wheel. */
  icon: string;
  colour: string;
  draw(accent: string): void;
  tap(g: Point, pointerId?: number): void;
}

/**
 * A constant of its own because `openTab` falls back to it and `step` compares against it by
 * identity.
 */
const ACCOUNT_TAB: SettingsTab = {
  key: 'acc',
  label: _T('HESAP'),
  icon: '👤',
  colour: INK.gold,
  draw: drawAccountTab,
  tap: accountTabTap,
};

const SET_TABS: readonly SettingsTab[] = [
  { key: 'drive', label: _T('SÜRÜŞ'), icon: '', colour: INK.teal, draw: drawDriveTab, tap: driveTabTap },
  { key: 'snd', label: _T('SES'), icon: '🔊', colour: INK.blue, draw: drawSoundTab, tap: soundTabTap },
  { key: 'gfx', label: _T('GÖRÜNTÜ'), icon: '🖥', colour: INK.purple, draw: drawGraphicsTab, tap: graphicsTabTap },
  ACCOUNT_TAB,
  { key: 'lang', label: _T('DİL'), icon: '🌐', colour: INK.green, draw: drawLanguageTab, tap: languageTabTap },
];
/**
 * Made once, so that `tabs` hands out one of two lasting arrays and not a new one at each call.
 */
const TABS_WITHOUT_LANGUAGE = SET_TABS.filter(({ key }) => key !== 'lang');

const tabs = (): readonly SettingsTab[] => (i18nReady() ? SET_TABS : TABS_WITHOUT_LANGUAGE);
/**
 * An unknown key, or "lang" before the tables are ready, opens the account tab without changing
 * `SETV.tab`.
 */
const openTab = (): SettingsTab => tabs().find(({ key }) => key === SETV.tab) ?? ACCOUNT_TAB;

function makeVeil(): CanvasGradient {
  // The gradient ends at x 520; to the right of it the last, nearly clear colour carries on.
  const gradient = shell.ctx.createLinearGradient(0, 0, 520, 0);
  gradient.addColorStop(0, 'rgba(6,9,14,0.92)');
  gradient.addColorStop(1, 'rgba(6,9,14,0.1)');
  return gradient;
}

function paintHeading(): void {
  const { DW, DH } = shell;
  const { L } = setGeo();
  box(gradG('settingsVeil', makeVeil), 0, 0, DW, DH);
  backButton(setRects().back, _L('← MENÜ'));
  write(_L('⚙ AYARLAR'), L + 146, 37, boldFont(28), 'rgba(0,0,0,0.7)');
  write(_L('⚙ AYARLAR'), L + 144, 35, boldFont(28), INK.gold);
  write(_L('SÜRÜŞÜNÜ KENDİNE GÖRE AYARLA'), L, 76, boldFont(11), INK.grey);
  write(`${MAKER_NAME} · 2026`, DW - 12, DH - 12, font(10), INK.grey, 'right');
}

function paintTabCard(index: number): void {
  const { ctx } = shell;
  // There is a painter for each entry of `SET_TABS`, but the list is one shorter while the
  // language tab is held back, so the last painter then has nothing to draw.
  if (index >= tabs().length) return;
  const tab = tabs()[index];
  const r = setTabRect(index);
  // The scene must not show through a dimmed card.
  framed(r, 16, 'rgba(10,14,22,0.93)');
  ctx.globalAlpha = tab === openTab() ? 1 : 0.66;
  menuCard(r, tab.icon, _L(tab.label), tab.colour);
  if (!tab.icon) drawWheelIcon(r.x + 29, r.y + r.h / 2, tab.colour);
  // Back to full strength, or whatever is painted next would be dimmed too.
  ctx.globalAlpha = 1;
}

function paintPanel(): void {
  const { icon, label, colour } = openTab();
  const { A, W } = setGeo();
  panel(setRects().panel, colour);
  if (icon) write(icon, A + 14, 129, font(20), colour, 'center');
  else drawWheelIcon(A + 14, 128, colour);
  write(_L(label), A + 38, 129, boldFont(18), colour);
  rule(A, 151, A + W - 48, 151, hexA(colour, 0.35));
}

/**
 * The heading comes first because its veil covers the whole screen and would darken cards and
 * panel painted before it.
 */
const drawStill = stillLayer(paintHeading, ...SET_TABS.map((_, index) => () => paintTabCard(index)), paintPanel);

/** The settings. */
export function drawSettings(): void {
  const tab = openTab();
  meetDraw([setRects().panel]);
  // The open tab and the list of tabs go along because both change what the frame shows: which
  // card is bright, the panel's title and colour, and whether the language card is there.
  drawStill(tab.key, tabs());
  tab.draw(tab.colour);
}

function switchTo({ key }: SettingsTab): void {
  // A tap on the open tab's card must not throw its scroll position back to the top.
  if (key === SETV.tab) return;
  SETV.tab = key;
  SETV.scroll = 0;
  upgradeBlip();
}

/** A tap on the settings; a slider puts its drag into `pointerMap`. */
export function settingsTap(g: Point, pointerId?: number): void {
  // Neither the back button nor the tabs answer while a save is waited for or the lock is set.
  if (KAYIT_BEKLE.on || KAYIT_BEKLE.kilit) return;
  const card = tabs().find((_, index) => inRect(g, setTabRect(index)));
  // While a confirmation is open it takes the tap wherever it lands, even over a card or the back
  // button.
  if (GPG.conf) gpgConfirmTap(g);
  else if (inRect(g, setRects().back)) navBack();
  else if (card) switchTo(card);
  else openTab().tap(g, pointerId);
}

const VIEW: ScrolledList = {
  type: 'setscroll',
  ...offsetIn(SETV, 'scroll', setScrollMax),
  tap: settingsTap,
  waitsForTravel: true,
};

export const settingsScreen: Screen = {
  step(dt) {
    // The limit can shrink between frames, so the position is brought back into range at each
    // step.
    SETV.scroll = clamp(SETV.scroll, 0, setScrollMax());
    // The note's time runs only while the account tab is open, and stops at 0.
    if (openTab() === ACCOUNT_TAB) SETV.noteT = Math.max(0, SETV.noteT - dt);
  },
  draw: drawSettings,
  // No drag starts under an open confirmation, with nothing to scroll, or outside the scrolling
  // view.
  grab: (at, finger) => !GPG.conf && setScrollMax() > 0 && inRect(at, setViewRect()) && grabList(VIEW, at, finger),
  tap: settingsTap,
  scroll: (turn) => setScrollMax() > 0 && wheelList(VIEW, turn, setViewRect().h),
};
