/** What is new: by itself after an update, and as the whole changelog from the settings. */

import { adPrivacyRequired } from '../../ads/bridge';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, middleOf, type Point, type Rect } from '../../core/geometry';
import { attempt } from '../../core/guard';
import { onbLegacy } from '../../firstrun/flags';
import { crewSpDone } from '../../firstrun/paddleTip';
import { _L } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import { GAME_VER } from '../../shell/build';
import { framed, slab, veil } from '../../shell/draw/panels';
import { label, linesAsSet } from '../../shell/draw/text';
import { boldFont, font, setFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { always, type Window } from '../../shell/screen';
import { ACILIS_YUK, shell } from '../../shell/state';
import { lsSet } from '../../shell/storage';
import { setNeon } from '../../shell/widgets/neonButton';
import { grabList, offsetIn, type ScrolledList } from '../../shell/widgets/scrolling';
import { clippedTo, glowing, measured, thumbOf } from '../layout';
import { WNEW } from '../state';
import { AD_PRIVACY_ITEM, CHANGELOG, type Release } from './changelog.data';
import { menuIsBusy, somebodySpeaks } from './turns';

/** Seconds for which it cannot be closed when it has opened by itself. */
const WNEW_LOCK = 2;
const FADE_SECONDS = 0.3;
const LINE_HEIGHT = 18;

/**
 * `indent` is added to the body's left edge when a line is drawn. The margins that linesOf takes
 * off before wrapping titles, items and notes (8 and 16) are larger, which leaves some room at the
 * right as well.
 */
const LOOKS = {
  ver: { face: boldFont(13), colour: INK.teal, indent: 4 },
  title: { face: boldFont(13), colour: INK.gold, indent: 4 },
  item: { face: font(13), colour: INK.white, indent: 10 },
  note: { face: `italic ${font(12)}`, colour: '#aab6c8', indent: 10 },
};

/** Null is a gap. */
type Line = { kind: keyof typeof LOOKS; text: string } | null;

/**
 * Empty until `open` puts the wrapped lines here, so the scroll limit can be asked for before the
 * first opening and is 0.
 */
let wnewLines: () => Line[] = () => [];

/** The last build that the player has seen the news of. Without a storage they would come at every launch. */
function wnewLastVc(): number | null {
  // A missing key parses to NaN and becomes null, which means no record. A storage that throws
  // gives GAME_VC instead, and no release is newer than that.
  const build = attempt(() => Number.parseInt(localStorage.getItem('zq_lastvc') ?? '', 10), GAME_VC);
  return Number.isNaN(build) ? null : build;
}

/**
 * Overwrites the key by which startSwapNotice tells an old player. That judgement has to be made
 * before the first mark of a launch, or it would see the running build in place of the earlier
 * one.
 */
const wnewMark = () => lsSet('zq_lastvc', String(GAME_VC));

/** The releases to tell of. To a new player nothing is new. */
export function wnewPending(): Release[] {
  const last = wnewLastVc();
  const isNewPlayer = last === null && !onbLegacy() && crewSpDone() === 0;
  // With GAME_VC at 320 and 316 as the last build seen, releases 317 to 320 are told. Without a
  // record, a player who is not new gets those of 320 alone, since the bound becomes 319.
  const pending = isNewPlayer ? [] : CHANGELOG.filter(({ vc }) => vc > (last ?? GAME_VC - 1) && vc <= GAME_VC);
  // Marks the build here when there is nothing to show. If there is news, the mark waits for
  // wnewTap, so a player who quits before closing the window gets it again.
  if (isNewPlayer || (!pending.length && last !== null && last < GAME_VC)) wnewMark();
  return pending;
}

export function wnewRects(): { box: Rect; ok: Rect; body: Rect } {
  // On a screen 480 high the box is 420 and the body 286: it starts 64 below the top and ends 70
  // above the bottom, 12 clear of the button.
  const [w, h] = [Math.min(680, shell.DW - 80), Math.min(shell.DH - 60, 440)];
  const [x, y] = [(shell.DW - w) / 2, (shell.DH - h) / 2];
  return {
    box: { x, y, w, h },
    ok: { x: x + w / 2 - 110, y: y + h - 58, w: 220, h: 44 },
    body: { x: x + 20, y: y + 64, w: w - 40, h: h - 134 },
  };
}

function linesOf({ ver, d, title, items, outro }: Release, width: number): Line[] {
  // Lines after the first get `hanging` in front, so the continuation of an item stands under its
  // text and not under the bullet.
  const wrapped = (kind: keyof typeof LOOKS, text: string, margin: number, hanging = ''): Line[] =>
    linesAsSet(text, width - margin).map((line, i) => ({ kind, text: i ? hanging + line : line }));
  return [
    { kind: 'ver', text: `v${ver}  ·  ${d}` },
    ...(title ? wrapped('title', _L(title), 8) : []),
    ...items
      .filter((item) => item !== AD_PRIVACY_ITEM || adPrivacyRequired())
      .flatMap((item) => wrapped('item', `• ${_L(item)}`, 16, '  ')),
    ...(outro ? [null, ...wrapped('note', _L(outro), 16)] : []),
    null,
  ];
}

function open(list: readonly Release[], full: boolean): void {
  Object.assign(WNEW, { on: true, scroll: 0, t: 0, full });
  wnewLines = measured(() => {
    // linesAsSet is given no font, so the one to measure with must be set first. All kinds are
    // wrapped in bold 13, whatever face they are drawn in.
    setFont(shell.ctx, boldFont(13));
    return list.flatMap((release) => linesOf(release, wnewRects().body.w));
  });
}

/**
 * Leaves WNEW.done alone, and closing the full list does not mark the build as seen, so news still
 * due can open by itself later.
 */
export const wnewOpenAll = (): void => open(CHANGELOG, true);

/** Opens it, at most once a launch, as soon as the menu is free. */
export function wnewCheck(): void {
  if (WNEW.done || menuIsBusy() || somebodySpeaks()) return;
  // Set before the releases are looked up, so a launch with nothing to tell does not search the
  // changelog again at the next check.
  WNEW.done = true;
  const pending = wnewPending();
  if (pending.length) open(pending, false);
}

/**
 * Forty lines take 720 units; in a body 306 high the text can be scrolled by 414. A text that fits
 * gives 0.
 */
const wnewMaxScroll = (): number => Math.max(0, wnewLines().length * LINE_HEIGHT - wnewRects().body.h);
const wnewLocked = (): boolean => !WNEW.full && WNEW.t < WNEW_LOCK;

function drawHeader({ x, y, w }: Rect): void {
  const title = WNEW.full ? _L('📋 SÜRÜM NOTLARI') : _L('🆕 YENİLİKLER');
  const version = WNEW.full ? _L('güncel sürüm v') + GAME_VER : `v${GAME_VER}${_L(' yüklendi — neler değişti?')}`;
  glowing(INK.gold, 10, () => label(title, x + 22, y + 30, boldFont(22), INK.gold, 'left'));
  label(version, x + w - 22, y + 30, boldFont(11), INK.grey, 'right');
}

function drawLines(body: Rect): void {
  for (const [i, line] of wnewLines().entries()) {
    const down = 9 + i * LINE_HEIGHT - WNEW.scroll;
    // Skips gaps and lines well outside the body. Scrolled by 180, the first line lies at -171 and
    // is left out, while the tenth at -9 is drawn and cut by the caller's clip.
    if (!line || down <= -20 || down >= body.h + 20) continue;
    const { face, colour, indent } = LOOKS[line.kind];
    label(line.text, body.x + indent, body.y + down, face, colour, 'left');
  }
}

function drawLockedButton(r: Rect): void {
  const middle = middleOf(r);
  framed(r, 12, INK.plate);
  // The lit part grows with the time waited: after 1 of the 2 seconds it covers 110 of the
  // button's 220 units.
  clippedTo({ ...r, w: (r.w * WNEW.t) / WNEW_LOCK }, () => framed(r, 12, 'rgba(255,209,102,0.22)'));
  framed(r, 12, '', '#4a5468', 2);
  label(_L('TAMAM'), middle.x, middle.y + 1, boldFont(15), '#6f7a8c');
}

function drawWhatsNew(): void {
  const { ctx } = shell;
  const { box, ok, body } = wnewRects();
  ctx.save();
  ctx.globalAlpha = Math.min(1, WNEW.t / FADE_SECONDS);
  veil('rgba(0,0,0,0.62)');
  framed(box, 14, 'rgba(11,15,22,0.97)', INK.gold, 2);
  drawHeader(box);
  clippedTo(body, () => drawLines(body));
  const thumb = thumbOf(body, WNEW.scroll, wnewMaxScroll(), 24);
  if (thumb) slab(box.x + box.w - 12, thumb.y, 4, thumb.h, 2, 'rgba(133,147,168,0.35)');
  if (wnewLocked()) drawLockedButton(ok);
  else setNeon(ok, WNEW.full ? _L('← KAPAT') : _L('TAMAM'), INK.gold, 15);
  ctx.restore();
}

function wnewTap(g: Point): boolean {
  const { box, ok } = wnewRects();
  // A tap while it is locked, or inside the box but off the button, is taken without effect, so it
  // does not reach what lies below. Past this line the tap hit the button or fell outside the box,
  // and both close it.
  if (!WNEW.on || wnewLocked() || (inRect(g, box) && !inRect(g, ok))) return WNEW.on;
  if (!WNEW.full) wnewMark();
  WNEW.on = false;
  upgradeBlip();
  return true;
}

const TEXT: ScrolledList = {
  type: 'wnewscroll',
  ...offsetIn(WNEW, 'scroll', wnewMaxScroll),
  tap: wnewTap,
  tapsOnCancel: true,
};

export const whatsNewWindow: Window = {
  over: ['menu', 'settings'],
  open: () => WNEW.on,
  step(dt) {
    // Behind the launch's loading screen nobody is looking.
    if (!WNEW.on || ACILIS_YUK.on) return;
    // The fade and the lock both run on this time, so they start when the player can first see the
    // window.
    WNEW.t += dt;
    TEXT.scrollTo(WNEW.scroll);
  },
  draw: drawWhatsNew,
  grab: (at, finger) => grabList(TEXT, at, finger),
  tap: wnewTap,
  scroll: always,
};
