/** The window that tells what deleting the account means, and asks twice. */

import { inRect, type Point, type Rect } from '../../core/geometry';
import { i18n } from '../../i18n/state';
import { _L, _T } from '../../i18n/text';
import { CONTACT_MAIL } from '../../shell/build';
import { dialogBox, framed, rule, veil } from '../../shell/draw/panels';
import { linesAsSet, write, writeCentred, writeFitted } from '../../shell/draw/text';
import { boldFont, font, setFont } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { always, taking, type Window } from '../../shell/screen';
import { pointerMap, shell } from '../../shell/state';
import { actionPlate, menuButton } from '../../shell/widgets/buttons';
import { grabList, offsetIn, type ScrolledList } from '../../shell/widgets/scrolling';
import { BAR_TRACK, PROFILE_PALE } from '../colours';
import { ACC } from '../state';
import {
  ACC_HOLD_MS,
  accSilBirak,
  accSilDestekMi,
  accSilKapat,
  accSilOk,
  askWord,
  beginHold,
  isHolding,
  stepHold,
} from './deletion';

/**
 * Draws the window that deletes the account and routes its taps, while the deletion itself runs in
 * the functions it imports. Drawing and tapping both call accSilYerlesim, so what is seen and what
 * is pressed share one layout. drawBody works out how far the text can scroll and leaves it in
 * ACC.silMax, which the next tap and the scrolled list read. A press on the red button is
 * registered in pointerMap, and stepHold, run as the window's step, watches that entry and starts
 * the deletion once the hold is long enough.
 */
interface Passage {
  text: string;
  colour?: string;
  bold?: true;
  /** What follows the translated text. */
  tail?: string;
}

// biome-ignore format: a table
const BODY_TEXT: readonly Passage[] = [
  { text: _T('Bu işlem geri alınamaz. Hesabını silince şunlar tüm sunucularımızdan kalıcı olarak silinir:'), colour: INK.rose, bold: true },
  { text: _T('• Oyuncu kimliğin, takma adın ve profilin (profil resmi, kupalar)') },
  { text: _T('• Bulut oyun kaydın: garajın, araçların, kaplamaların, ilerlemen ve bölümlerin') },
  { text: _T('• 🪙 ve 💎 bakiyen ile satın aldığın sanal içerikler; bunlar geri getirilemez') },
  { text: _T('• Lig puanların, çok oyunculu sonuçların ve hayalet sürüş kayıtların') },
  { text: _T('• Arkadaş listen, oda davetlerin, ödül tahsil ve günlük görev kayıtların') },
  { text: _T('• Geri bildirimlerin, oturum kayıtların ve bu cihazdaki oyun kaydın') },
  { text: '' },
  { text: _T('Google hesabın silinmez. Satın alma kayıtları gibi yasal olarak saklamamız gereken bilgiler, hesabınla bağı koparılarak yasal süre boyunca tutulur. Ayrıntılar ve diğer talepler için: Veri Silme sayfası / '), tail: CONTACT_MAIL, colour: INK.grey },
  { text: '' },
  { text: _T('Onaylamak için kutuya büyük harflerle DELETE yaz, ardından kırmızı düğmeyi 5 saniye basılı tut.'), colour: INK.white, bold: true },
];
/** Lines close up by a unit if all of the text then fits. */
const LINE_HEIGHT = { usual: 18, least: 17 };
/**
 * The limit is given as a function because drawBody sets silMax anew with each draw.
 */
const BODY_LIST: ScrolledList = { type: 'accscroll', ...offsetIn(ACC, 'silScroll', () => ACC.silMax) };

/** The layout ("yerleşim"): the window, its body ("gövde"), the text box, the red button, and cancel ("vazgeç"). */
export function accSilYerlesim() {
  const w = Math.min(640, shell.DW - 32);
  // At the full height of 500 the body gets 264 and ends at 316, 8 above the text box; the button
  // ends at 424 and cancel at 472, which leaves 28 for the foot. Below a height of 296 the body
  // stops shrinking at 60.
  const h = Math.min(500, shell.DH - 24);
  const x = Math.round((shell.DW - w) / 2);
  const y = Math.round((shell.DH - h) / 2);
  const row = (top: number, height: number) => ({ x: x + 20, y: y + top, w: w - 40, h: height });
  return {
    ACC_SIL_P: { x, y, w, h },
    ACC_SIL_GOV: row(52, Math.max(60, h - 236)),
    ACC_SIL_KUTU: row(h - 176, 40),
    ACC_DEL: row(h - 126, 50),
    ACC_SIL_VAZ: { x: x + (w - 220) / 2, y: y + h - 68, w: 220, h: 40 },
  };
}

/** The body's lines ("satır"), and the language and width that they were broken for. */
const wrapped = { silSatK: '', silSat: [] as { text: string; face: string; colour: string }[] };

function bodyLines(width: number): typeof wrapped.silSat {
  // Whatever changes the line breaks must be part of this key, or the old lines stay on show.
  const key = `${i18n.LANG}|${width}|${shell.FONT_K}`;
  if (wrapped.silSatK === key) return wrapped.silSat;
  wrapped.silSatK = key;
  wrapped.silSat = BODY_TEXT.flatMap(({ text, tail = '', colour = PROFILE_PALE, bold }) => {
    const face = bold ? boldFont(12) : font(12);
    // The font must be set before the text is broken, since linesAsSet is told only the width.
    setFont(shell.ctx, face);
    // The 10 units kept free hold the text off the scroll bar, which is 4 wide. An empty passage
    // becomes one empty line, which makes the gap between paragraphs.
    return (text ? linesAsSet(_L(text) + tail, width - 10) : ['']).map((line) => ({ text: line, face, colour }));
  });
  return wrapped.silSat;
}

function drawBody({ x, y, w, h }: Rect): void {
  const { ctx } = shell;
  const lines = bodyLines(w);
  const fits = lines.length * LINE_HEIGHT.least <= h;
  // In a height of 264, 15 lines need at least 255 and so fit, at 17.6 each. 16 lines would need
  // 272, so they keep the usual 18, take up 288 and can scroll by 24.
  const lineHeight = fits ? Math.min(LINE_HEIGHT.usual, h / lines.length) : LINE_HEIGHT.usual;
  ACC.silMax = fits ? 0 : lines.length * lineHeight - h;
  // A resize or another language can shorten the text while it is scrolled, so the offset is
  // brought back within the new limit.
  ACC.silScroll = Math.min(ACC.silScroll, ACC.silMax);
  ctx.save();
  ctx.beginPath();
  ctx.rect(x, y, w, h);
  ctx.clip();
  for (const [row, { text, face, colour }] of lines.entries()) {
    const middle = (row + 0.5) * lineHeight - ACC.silScroll;
    // Rows partly in view are still written and the clip cuts them; those wholly outside are
    // skipped.
    if (middle > -lineHeight && middle < h + lineHeight) write(text, x, y + middle, face, colour);
  }
  ctx.restore();
  // Besides sparing a useless bar, this keeps the division by silMax below from being one by zero.
  if (ACC.silMax === 0) return;
  // The thumb takes the share of the track that the visible text has of the whole: 264 of 288
  // gives 242. It never gets shorter than 24.
  const thumb = Math.max(24, (h * h) / (h + ACC.silMax));
  framed({ x: x + w - 4, y, w: 4, h }, 2, BAR_TRACK);
  framed({ x: x + w - 4, y: y + ((h - thumb) * ACC.silScroll) / ACC.silMax, w: 4, h: thumb }, 2, INK.grey);
}

function drawTextBox(r: Rect): void {
  const right = accSilOk();
  framed(r, 10, INK.well, right ? INK.green : INK.teal, 1.5);
  if (right) writeCentred(`✓ ${ACC.silTxt}`, r, 16, INK.green);
  else if (ACC.silTxt) writeCentred(ACC.silTxt, r, 16, INK.white);
  else writeCentred(_L('Buraya DELETE yaz'), r, 14, INK.grey);
}

function holdLabel(held: number): string {
  if (ACC.delBusy) return _L('Siliniyor…');
  if (!isHolding()) return _L('🗑 SİLMEK İÇİN 5 SN BASILI TUT');
  // Rounded up, so 1200 ms into the hold it reads 4, and it does not fall below 1.
  return _L('Basılı tut… {n} sn').replace('{n}', String(Math.max(1, Math.ceil((ACC_HOLD_MS - held) / 1000))));
}

function drawHoldButton(r: Rect): void {
  const armed = accSilOk() || ACC.delBusy;
  // This has a meaning only during a hold, as endHold puts ACC.hold back to 0; both uses check
  // isHolding first.
  const held = ACC.holdSeen - ACC.hold;
  actionPlate(r, armed ? INK.red : INK.line, armed ? '#4a1418' : UI.disFill, armed);
  if (isHolding()) framed({ ...r, w: Math.max(8, (r.w * held) / ACC_HOLD_MS) }, 12, 'rgba(255,80,80,0.45)');
  writeCentred(holdLabel(held), r, 15, armed ? INK.white : UI.disText);
}

function drawFoot({ x, y, w, h }: Rect): void {
  const line = (text: string, above: number, size: number, colour: string) =>
    writeFitted(text, x + w / 2, y + h - above, size, colour, 'center', w - 40);
  // A failed deletion takes two lines, the error and the address for help. Otherwise there is one
  // line, where an error goes before a message.
  if (accSilDestekMi()) {
    line(ACC.err, 20, 11, INK.red);
    line(_L('Sorun sürerse: ') + CONTACT_MAIL, 8, 10, INK.grey);
  } else line(ACC.err || ACC.msg, 14, 12, ACC.err ? INK.red : INK.teal);
}

function accSilCiz(): void {
  const { ACC_SIL_P: panel, ACC_SIL_GOV, ACC_SIL_KUTU, ACC_DEL, ACC_SIL_VAZ } = accSilYerlesim();
  veil('rgba(3,5,9,0.82)');
  dialogBox(panel, INK.red);
  write(_L('🗑 HESABIMI SİL'), panel.x + 20, panel.y + 28, boldFont(18), INK.red);
  rule(panel.x + 20, panel.y + 46, panel.x + panel.w - 20, panel.y + 46, 'rgba(255,107,107,0.25)');
  drawBody(ACC_SIL_GOV);
  drawTextBox(ACC_SIL_KUTU);
  drawHoldButton(ACC_DEL);
  // While the request is out, accSilTap ignores taps and accSilKapat refuses to close, so no
  // cancel button is offered.
  if (!ACC.delBusy) menuButton(ACC_SIL_VAZ, _L('✕ VAZGEÇ'), INK.teal, 14);
  drawFoot(panel);
}

function grabButton(button: Rect, finger: number): void {
  // A refused hold must not reach pointerMap. An accepted one must be there before the next
  // stepHold, which treats a finger missing from the map as a broken hold.
  if (!beginHold(finger)) return;
  const letGo = () => accSilBirak(finger);
  // Sliding off the button ends the hold just as lifting the finger does. Later calls for the same
  // finger do no harm, because accSilBirak ignores a finger that is not holding.
  pointerMap.set(finger, { type: 'acchold', move: (at) => inRect(at, button) || letGo(), release: letGo });
}

function accSilTap(at: Point, finger: number): void {
  if (ACC.delBusy) return;
  const { ACC_SIL_P, ACC_SIL_GOV, ACC_SIL_KUTU, ACC_DEL, ACC_SIL_VAZ } = accSilYerlesim();
  // A tap beside the panel counts as cancel, so this test comes before those for the parts inside.
  if (!inRect(at, ACC_SIL_P) || inRect(at, ACC_SIL_VAZ)) accSilKapat();
  else if (inRect(at, ACC_SIL_KUTU)) askWord();
  else if (inRect(at, ACC_DEL)) grabButton(ACC_DEL, finger);
  else if (inRect(at, ACC_SIL_GOV) && ACC.silMax > 0) grabList(BODY_LIST, at, finger);
}

export const deletionWindow: Window = {
  over: ['account'],
  open: () => ACC.silAcik,
  step: stepHold,
  draw: accSilCiz,
  grab: taking(accSilTap),
  back: taking(accSilKapat),
  covers: always,
};
