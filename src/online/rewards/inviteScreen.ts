/** The screen on which friends are invited: three steps at the left; the code, counters and boxes in a panel. */

import { inRect, middleOf, type Point, type Rect } from '../../core/geometry';
import { own } from '../../core/json';
import { afterCount, fmtMoney, percentText } from '../../i18n/figures';
import { _L, _T, upperCase } from '../../i18n/text';
import { framed, panel as ground, rule } from '../../shell/draw/panels';
import { caption, label, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { pointerMap, shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { menuCard } from '../../shell/widgets/menuCard';
import { setNeon } from '../../shell/widgets/neonButton';
import { glowing } from '../layout';
import { drawRewardPage, ERROR_INK, PALE } from './page';
import { REF_TIER_UI, REFI, refEnterAsk, refShare } from './referral';

const STEPS = [
  { title: _T('KODUNU PAYLAŞ'), colour: INK.teal },
  { title: _T('ARKADAŞIN KATILSIN'), colour: INK.blue },
  { title: _T('SÜRPRİZ KUTU AÇ'), colour: INK.gold },
];
const TIER_COLUMNS = 4;
/**
 * Canvas adds letter spacing after the last letter too, so a centred code would sit half a space
 * too far left. drawCode therefore shifts it right by half of this, 4 px.
 */
const LETTER_SPACING = 8;

/**
 * Drawing and tapping both compute these rectangles anew from the present width, so what is seen
 * and what is hit agree after a resize. With DW = 1000 the panel starts at 260, its content at 284
 * and is 672 wide. Share then ends at 681.2 and enter starts at 693.2, a gap of 12.
 */
export function invRects() {
  const { DW } = shell;
  const [L, P, W] = [0.02 * DW, 0.26 * DW, 0.72 * DW];
  const [A, inner] = [P + 24, W - 48];
  // The 30 is three gaps of 10 between four cards: (672 - 30) / 4 = 160.5, and the last card ends
  // at 956, flush with the code box. Fewer tiers leave room at the right; those beyond the fourth
  // get no rectangle and are not drawn.
  const tierWidth = (inner - 30) / TIER_COLUMNS;
  return {
    back: { x: L, y: 14, w: 120, h: 40 },
    /** The first step's card, which on a narrow screen keeps clear of the panel. */
    step: { x: L, y: 100, w: Math.min(264, P - L - 10), h: 56 },
    panel: { x: P, y: 100, w: W, h: 400 },
    code: { x: A, y: 168, w: inner, h: 76 },
    share: { x: A, y: 262, w: 0.6 * inner - 6, h: 48 },
    enter: { x: A + 0.6 * inner + 6, y: 262, w: 0.4 * inner - 6, h: 48 },
    tiers: REFI.tiers
      .slice(0, TIER_COLUMNS)
      .map((_, i) => ({ x: A + i * (tierWidth + 10), y: 392, w: tierWidth, h: 88 })),
  };
}

/**
 * The cards stand at y, y + 76 and y + 152. From y = 100 the last one ends at 308, just above the
 * box of terms, whose place is fixed at 330.
 */
function drawSteps(first: Rect): void {
  const { x, y, w } = first;
  for (const [i, { title, colour }] of STEPS.entries()) {
    menuCard({ ...first, y: y + 76 * i }, String(i + 1), _L(title), colour);
  }
  const lines = [
    _L('Arkadaşın kodunla katılıp'),
    `🪙${fmtMoney(REFI.milestone)}${_L(' bakiyeye ulaşınca sana')}`,
    _L('SÜRPRİZ KUTU açılır; ona da'),
    `+🪙${fmtMoney(REFI.welcome)}${_L(' hoş geldin.')}`,
  ];
  framed({ x, y: 330, w, h: 84 }, 10, 'rgba(9,12,22,0.88)');
  for (const [i, text] of lines.entries()) label(text, x + 12, 348 + 16 * i, font(11), PALE, 'left', w - 24);
}

function drawCode(r: Rect): void {
  const { ctx } = shell;
  const { x, y } = middleOf(r);
  const code = REFI.code || '------';
  ctx.setLineDash([8, 6]);
  framed(r, 12, 'rgba(255,209,102,0.05)', INK.gold, 1.5);
  // The dash pattern belongs to the context, so without this reset later frames and rules would be
  // dashed as well.
  ctx.setLineDash([]);
  // REFI.busy is also set while another player's code is being sent, so the waiting text shows
  // only if there is no own code yet.
  if (REFI.busy && !REFI.code) label(_L('kodun hazırlanıyor…'), x, y, font(15), INK.grey);
  else {
    uiSpr('inviteCode', r, code, () =>
      glowing(INK.gold, 10, () => {
        shell.ctx.letterSpacing = `${LETTER_SPACING}px`;
        label(code, x + LETTER_SPACING / 2, y + 2, boldFont(40), INK.gold);
      }),
    );
  }
}

/**
 * Three states: a code may be entered, one has been accepted, or entering is not open, which also
 * holds until the server has answered. The grey button needs no guard here, since inviteTap checks
 * canEnter itself.
 */
function drawEnterButton(r: Rect): void {
  if (REFI.canEnter) setNeon(r, _L('🔑 KOD GİR'), INK.blue, 14);
  else setNeon(r, REFI.referred ? _L('DAVETLE GELDİN ✓') : _L('KOD GİR'), INK.grey, 14, { off: true });
}

/**
 * Takes only the left edge and width from the code box; the heights are fixed between the buttons,
 * which end at 310, and the tier cards, which start at 392. REFI.done is shown twice because a
 * friend at the goal stands for one opened box.
 */
function drawCounters({ x, w }: Rect): void {
  const counted = (count: number, words: string) => count + afterCount(count, words);
  const { invited, done, cap } = REFI;
  const joined = counted(invited, _L(' arkadaş katıldı   ·   🏁 '));
  const counts = `👥 ${joined}${done}${_L(' hedefe ulaştı   ·   🎁 ')}${done}${_L(' kutu açıldı')}`;
  const terms = _L('Kutu içeriğini sunucu çeker; her arkadaş için bir kutu, en fazla ') + cap + _L(' kutu.');
  caption(counts, x, 336, boldFont(13), INK.white, 'left', w);
  caption(terms, x, 356, font(11), INK.grey, 'left', w);
  caption(_L('SÜRPRİZ KUTU KADEMELERİ'), x, 384, boldFont(11), PALE, 'left', w);
}

/**
 * Keys and odds may come from the server. A key without an entry in REF_TIER_UI still gets a card,
 * in grey and under its own upper-cased key. Rounding turns 0.55 * 100, which is slightly over 55
 * in floating point, into 55.
 */
function drawTier({ k, amt, p }: (typeof REFI.tiers)[number], r: Rect): void {
  const look = own(REF_TIER_UI, k);
  const colour = look?.c ?? INK.grey;
  const line = (text: string, down: number, face: string, ink: string) =>
    label(text, r.x + r.w / 2, r.y + down, face, ink, 'center', r.w - 12);
  uiSpr('inviteTier', r, colour, () => glowing(colour, 6, () => framed(r, 10, '', colour, 1.5)));
  framed(r, 10, '#1c1710', colour, 1.5);
  line(look ? _L(look.n) : upperCase(k), 18, boldFont(12), colour);
  line(`+🪙${fmtMoney(amt)}`, 44, boldFont(16), INK.white);
  line(percentText(Math.round(p * 100)) + _L(' şans'), 68, font(11), PALE);
}

/**
 * An error hides a running message and stays until refOpen, refEnter or a new message clears it.
 */
function drawBottomLine(): void {
  const { DW, DH } = shell;
  if (REFI.err) writeFitted(REFI.err, DW / 2, DH - 22, 13, ERROR_INK, 'center', DW - 40);
  else if (REFI.msgT > 0) writeFitted(REFI.msg, DW / 2, DH - 22, 13, INK.green, 'center', DW - 40);
}

function drawInvite(): void {
  const { back, step, panel, code, share, enter, tiers } = invRects();
  drawRewardPage(back, back.x + 144, _L('🎁 DAVET ET & KAZAN'), _L('ARKADAŞINI ÇAĞIR, SÜRPRİZ KUTUYU AÇ'));
  drawSteps(step);
  ground(panel);
  caption(_L('🎁  DAVET KODUN'), code.x, 136, boldFont(20), INK.gold, 'left');
  rule(code.x, 151, code.x + code.w, 151, 'rgba(255,209,102,0.35)');
  drawCode(code);
  setNeon(share, _L('📤 PAYLAŞ · DAVET ET'), INK.teal, 14);
  drawEnterButton(enter);
  drawCounters(code);
  // The rectangles were made from REFI.tiers within this same call, so index i has its tier even
  // if the server has sent another number of them.
  for (const [i, r] of tiers.entries()) drawTier(REFI.tiers[i], r);
  drawBottomLine();
}

/**
 * Back and enter act on touch. Share only registers a release handler for this finger, and it does
 * nothing if `up` is false.
 */
function inviteTap(g: Point, finger: number): void {
  const { back, share, enter } = invRects();
  if (inRect(g, back)) navBack();
  // Browsers open their share sheet only once the finger has lifted.
  else if (inRect(g, share)) pointerMap.set(finger, { type: 'share', release: (up) => up && refShare() });
  else if (REFI.canEnter && inRect(g, enter)) refEnterAsk();
}

export const inviteScreen: Screen = {
  step(dt) {
    // The message's time stands still while an error covers it, so it does not run out unseen.
    if (!REFI.err) REFI.msgT = Math.max(0, REFI.msgT - dt);
  },
  draw: drawInvite,
  tap: inviteTap,
};
