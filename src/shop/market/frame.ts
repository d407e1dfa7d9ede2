import { GEMS } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { meetDraw } from '../../carpark/backdrop';
import { lerpCol } from '../../core/color';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { NITRO_MAX } from '../../garage/allowances';
import { garage, NITROD } from '../../garage/state';
import { _L, _T } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { fading, framed, panel, slab } from '../../shell/draw/panels';
import { box, withStops } from '../../shell/draw/shapes';
import { widthOf, write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { go, navBack } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { shownPicture } from '../../shell/shownPicture';
import { type ScreenName, shell } from '../../shell/state';
import { cardSprites } from '../../shell/uiSprites';
import { backButton } from '../../shell/widgets/buttons';
import { setNeon } from '../../shell/widgets/neonButton';
import { justArrived } from '../arrival';
import { drawMoneyGem, moneyGemW } from '../gemsDrawing';
import { drawShopMessage } from '../ink';
import { MK } from '../state';

// What the market's three tabs share: header, tabs and panels.

/** The shop's tabs. */
export const MK_TABS: readonly (readonly [screen: ScreenName, label: string])[] = [
  ['gemshop', _T('💎 GEM')],
  ['skinshop', _T('🎨 KAPLAMALAR')],
  ['market', _T('🔵 NİTRO')],
];

const CARD_GAP = 12;

const GEOMETRY = R(() => {
  const L = Math.round(0.02 * shell.DW);
  const P = L + 384;
  return {
    /** The left margin; the right panel's left edge and width; the panels' top and height. */
    L,
    P,
    W: shell.DW - P - L,
    top: 116,
    h: 400,
    back: { x: L, y: 14, w: 120, h: 40 },
    tabs: MK_TABS.map((_, i) => ({ x: L + 144 + 234 * i, y: 64, w: 226, h: 40 })),
  };
});

/** The market's layout. */
export const mkGeo = (): typeof GEOMETRY => GEOMETRY;

/** A panel of the market. */
export const mkPanel = (r: Rect): void => panel(r, INK.grey, 12);

function leftShade(): CanvasGradient {
  return withStops(shell.ctx.createLinearGradient(0, 0, 520, 0), [
    [0, 'rgba(6,8,13,0.88)'],
    [1, 'rgba(6,8,13,0.15)'],
  ]);
}

function drawBalances(): void {
  const right = shell.DW - 16;
  const nitro = `🔵 ${NITROD.left} / ${NITRO_MAX}${_L(' nitro')}`;
  const w = Math.max(moneyGemW(), widthOf(nitro, boldFont(12))) + 22;
  slab(right + 11 - w, 8, w, 52, 10, 'rgba(9,13,21,0.85)');
  drawMoneyGem(right, 25);
  write(nitro, right, 47, boldFont(12), INK.blue, 'right');
}

const paintTab = (i: number): void => {
  const [screen, label] = MK_TABS[i];
  const current = screen === shell.SCREEN;
  setNeon(GEOMETRY.tabs[i], _L(label), current ? INK.gold : INK.blue, 14, { dim: !current });
};

function paintTitle(): void {
  const x = GEOMETRY.L + 144;
  const title = _L('🛒 MAĞAZA');
  write(title, x + 1, 35, boldFont(28), 'rgba(0,0,0,0.7)');
  write(title, x, 33, boldFont(28), INK.gold);
}

/** The header piece by piece, and first the shade that lies over the whole car park. */
export const PAINT_HEADER: readonly (() => void)[] = [
  () => box(gradG('market', leftShade), 0, 0, shell.DW, shell.DH),
  () => backButton(GEOMETRY.back, _L('← MENÜ')),
  paintTitle,
  drawBalances,
  ...MK_TABS.map((_, i) => () => paintTab(i)),
];
/** All that its look depends on. */
export const headerLook = (): string => [shell.SCREEN, garage.MONEY, GEMS.bal, NITROD.left].join('|');

/** The one panel of a tab, which reaches out beyond its cards. */
const TAB_PANEL = R((): Rect => {
  const { L, top, h } = GEOMETRY;
  return { x: L - CARD_GAP, y: top, w: shell.DW - 2 * (L - CARD_GAP), h };
});
export const paintTabPanel = (): void => mkPanel(TAB_PANEL);
export const drawTabBackdrop = (): void => meetDraw([TAB_PANEL]);

/** The places of such a tab's cards. */
export function cardRow(count: number, h: number): Rect[] {
  const { L } = GEOMETRY;
  const w = (shell.DW - 2 * L - CARD_GAP * (count - 1)) / count;
  const edge = (i: number): number => Math.round(L + i * (w + CARD_GAP));
  return Array.from({ length: count }, (_, i) => ({ x: edge(i), y: 214, w: edge(i + 1) - CARD_GAP - edge(i), h }));
}

/** A card; one that cannot be bought has no colour. */
export function drawTabCard(card: Rect, colour: string): void {
  const top = colour ? lerpCol('#151c28', colour, 0.13) : '#151c28';
  framed(card, 12, fading(card, top), colour || INK.faintLine, colour ? 1.6 : 1.2);
}

/** A tab's cards are painted once. What changes by the second, or beats, is drawn over them. */
export const copyTabCard = cardSprites(12, 4);

/** The picture of what a card sells. Null until it has come. */
export const tabPicture = (name: string) => shownPicture(name, 'lasting');

/** Draws it at most so large, and so far down the card's middle. */
export function drawTabPicture(picture: CanvasImageSource, card: Rect, most: number, down: number): void {
  const side = Math.min(0.56 * card.w, most);
  shell.ctx.drawImage(picture, card.x + (card.w - side) / 2, card.y + down - side / 2, side, side);
}

/** Such a tab's line of information, or else of error. */
export function drawTabMessage({ msg, err }: { msg: string; err: string }, errorColour: string): void {
  if (!msg && !err) return;
  drawShopMessage({ t: msg || err, ttl: 1, col: msg ? INK.teal : errorColour }, shell.DW / 2, shell.DH - 22, 12);
}

/** True when the tap was on a tab. Tabs switch in place, without a way back. */
export function marketTabsTap(g: Point): boolean {
  const screen = MK_TABS.find((_, i) => inRect(g, GEOMETRY.tabs[i]))?.[0];
  if (!screen) return false;
  if (screen === shell.SCREEN) return true;
  if (screen === 'market') MK.err = MK.msg = '';
  if (screen === 'gemshop') GEMS.err = '';
  go(screen);
  upgradeBlip();
  return true;
}

/** True when the tap is used up: by the header, or because the screen has only just appeared. */
export function headerTap(g: Point): boolean {
  if (justArrived() || marketTabsTap(g)) return true;
  if (!inRect(g, GEOMETRY.back)) return false;
  navBack();
  return true;
}
