/** The screen under its overlays: the header, today's mission, how it is played, and the way to start it. */

import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { GOREV_SEVLER, msnSevAd, msnSevRenk } from '../../missions/chase/difficulty';
import { gorevSimdi } from '../../missions/daily/gates';
import { gorevCoin, gorevWrap } from '../../missions/daily/text';
import { GOREV } from '../../missions/state';
import { framedDisc, rule } from '../../shell/draw/panels';
import { asKisa, label, widthOf, write } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { menuButton } from '../../shell/widgets/buttons';
import { gorevGeo } from './layout';
import { adLine, gorevAciklama, gorevEylem, gorevSaat, gorevVeri, type Today } from './today';
import { GOREV_ICON, GOREV_PAL, GREY, gorevAyirici, gorevBetaRozet, gorevBtn, gorevPanelZemin } from './widgets';

/**
 * Paints the daily mission's screen from one Today record, which gorevAnaCiz fetches once per call
 * and hands to every part, so the parts cannot disagree within a frame. From top to bottom come
 * the header, the status panel, the how-to panel, and then either the difficulties or the single
 * main button. Nothing here handles taps: the screen module tests them against the same rectangles
 * of gorevGeo, so moving a button there moves both its picture and its tap area.
 */
const { vurgu, metin, yardim } = GOREV_PAL;

function paintTitle(r: Rect, withEmblem: boolean): void {
  const { ctx } = shell;
  const [text, middle] = [_L('GÜNLÜK GÖREV'), r.y + r.h / 2];
  const x = r.x + (withEmblem ? 40 : 0);
  const emblem = img(GOREV_ICON);
  // The width follows the picture's own proportions at a height of 30: one of 64 by 60 becomes 32
  // wide. Its natural size is known only once it has loaded, so the caller passes withEmblem from
  // imgOk.
  if (withEmblem) ctx.drawImage(emblem, r.x, middle - 15, (30 * emblem.naturalWidth) / emblem.naturalHeight, 30);
  ctx.shadowColor = vurgu;
  ctx.shadowBlur = 10;
  write(text, x, middle, boldFont(24), vurgu);
  // The glow is for the title alone; left on, it would spread to the badge and to later drawing.
  ctx.shadowBlur = 0;
  gorevBetaRozet(x + widthOf(text, boldFont(24)) + 12, middle - 8);
}

function drawHeader({ d }: Today): void {
  const { back, baslik, sayac } = gorevGeo();
  const withEmblem = imgOk(GOREV_ICON);
  menuButton(back, _L('← MENÜ'), GREY);
  // The key holds what changes the painted title: whether the emblem has loaded, and the text in
  // the current language. Anything new that paintTitle depends on belongs in it too.
  uiSpr('gorevTitle', baslik, `${withEmblem}|${_L('GÜNLÜK GÖREV')}`, () => paintTitle(baslik, withEmblem));
  const left = d ? gorevSaat(d.yenilenme - gorevSimdi()) : '—';
  write(_L('Yenilenme: ') + left, sayac.x + sayac.w, sayac.y + 36, boldFont(14), metin, 'right');
  write('00:00 (UTC+3)', sayac.x + sayac.w, sayac.y + 54, font(11), yardim, 'right');
}

function drawMission({ briefing, mod }: Today, { x, y, w }: Rect): void {
  write(`${_L('BUGÜN · ')}${briefing.icon} ${mod}`, x, y + 10, boldFont(16), yardim);
  write(_L(briefing.name), x, y + 44, boldFont(28), metin, 'left', w);
  if (briefing.aim) write(_L(briefing.aim), x, y + 78, font(18), metin);
  write(_L(briefing.car), x, y + 104, font(16), yardim);
}

function drawEntries({ d }: Today, { x, y, w, h }: Rect): void {
  const replays = d ? `${d.tekrar_kalan}` : '—';
  // The count is measured first and the caption gets the rest, but at least 40: with a room of 344
  // and a count 9 wide, the caption has 335.
  const caption = asKisa(_L('Tekrar ödüllü giriş: '), Math.max(40, w - widthOf(replays, font(16))), font(16));
  rule(x - 12, y + 4, x - 12, y + h - 4, hexA(GREY, 0.2));
  write(_L('GÜNLÜK GİRİŞ HAKKI'), x, y + 10, boldFont(16), yardim);
  // With no full entries left, or no status yet, the figure takes the muted colour.
  write(d ? `${d.hak_kalan}/${d.hak}` : '—', x, y + 44, boldFont(28), d?.hak_kalan ? metin : yardim);
  write(caption + replays, x, y + 78, font(16), metin);
  if (d?.reklam_on) write(adLine(d), x, y + 104, font(16), yardim, 'left', w);
}

/** The steps' texts share a size: two lines each at the larger ones, or else three at the smallest. */
function drawStepTexts(texts: readonly string[], places: readonly Rect[]): void {
  // Wrapping is repeated for each size tried, since the line breaks depend on it. Each text needs
  // a place at the same index.
  const linesAt = (size: number) => texts.map((text, i) => wrapText(text, places[i].w - 4, size));
  const size = [18, 16].find((tried) => linesAt(tried).every(({ length }) => length <= 2));
  // Rows must stay inside a step's height of 76: two lines sit at 42 and 64, three at 38, 54 and
  // 70. A fourth line is dropped below.
  const [top, step] = size ? [42, 22] : [38, 16];
  for (const [i, lines] of linesAt(size ?? 14).entries()) {
    const { x, y } = places[i];
    for (const [row, line] of lines.slice(0, 3).entries())
      write(line, x, y + top + row * step, font(size ?? 14), yardim);
  }
}

function drawHowTo({ briefing, mod }: Today): void {
  const { nasil, acBaslik: head, adim, not } = gorevGeo();
  gorevPanelZemin(nasil, 12);
  write(`${mod} · ${_L('NASIL OYNANIR')}`, head.x, head.y + head.h / 2, boldFont(16), vurgu, 'left', head.w);
  gorevAyirici(head.x, head.y + head.h + 6, head.w);
  // The layout has three places for steps, so a briefing with a fourth would find no rectangle
  // here.
  for (const [i, [title]] of briefing.steps.entries()) {
    const { x, y, w } = adim[i];
    framedDisc(x + 10, y + 12, 10, '', vurgu, 1.5);
    label(`${i + 1}`, x + 10, y + 12.5, boldFont(12), vurgu);
    write(_L(title), x + 30, y + 12, boldFont(20), metin, 'left', w - 30);
  }
  // The texts are translated before they are measured, because the size that fits depends on the
  // language shown.
  drawStepTexts(
    briefing.steps.map(([, text]) => _L(text)),
    adim,
  );
  gorevAyirici(not.x, not.y - 6, not.w);
  write(_L(briefing.carNote), not.x, not.y + not.h / 2, font(16), yardim, 'left', not.w);
}

function drawMainButton(today: Today): void {
  const { aciklama, tek } = gorevGeo();
  const middle = tek.y + tek.h / 2;
  const showsReward = today.kont && today.bu > 0;
  // The reward is written right-aligned just left of the button, in the description's own space,
  // so the text gives up 180 of its width when there is one.
  const lines = gorevWrap(gorevAciklama(today), aciklama.w - (showsReward ? 180 : 0), font(16)).slice(0, 2);
  // The lines are centred on the button's middle: a single one lies on it, two lie 10 above and 10
  // below.
  for (const [i, line] of lines.entries())
    write(line, aciklama.x, middle + 20 * i - 10 * (lines.length - 1), font(16), today.hata ? GOREV_PAL.hata : yardim);
  const { text, act } = gorevEylem(today);
  // The button looks enabled exactly when there is an action, and the tap runs that same action.
  gorevBtn(tek, text, vurgu, { aktif: act !== undefined, fs: 22, birincil: true });
  if (showsReward) write(gorevCoin(today.bu), tek.x - 18, middle, boldFont(26), GOREV_PAL.coin, 'right');
}

function gorevSevCiz({ sevTutar }: Today): void {
  const { sevBas, sevB } = gorevGeo();
  const [right, y] = [sevB[1].x + sevB[1].w, sevBas.y + 10];
  const aktif = !GOREV.bIstek;
  write(_L('ZORLUK SEÇ'), sevBas.x, y, boldFont(14), metin, 'left', 230);
  // The heading on the left may take 230 and this note gives up 240, which keeps a gap of 10
  // between them. At full width the note has 936 - 32 - 240 = 664.
  write(_L('Kolay ve Zor: günde ortak 3 hak'), right, y, font(12), yardim, 'right', right - sevBas.x - 240);
  // The rectangle goes by position in the list, but the reward by the level itself; the two need
  // not be equal. A level beyond the second would have no rectangle.
  for (const [i, level] of GOREV_SEVLER.entries()) {
    const r = sevB[i];
    const reward = sevTutar[level] ? gorevCoin(sevTutar[level]) : '—';
    gorevBtn(r, '', msnSevRenk(level), { aktif });
    label(msnSevAd(level), r.x + r.w / 2, r.y + 23, boldFont(22), aktif ? msnSevRenk(level) : yardim);
    label(reward, r.x + r.w / 2, r.y + 49, boldFont(18), aktif ? metin : yardim);
  }
}

export function gorevAnaCiz(): void {
  const { ctx } = shell;
  const { panel, kimlik, odul } = gorevGeo();
  const today = gorevVeri();
  drawHeader(today);
  // Until a status is there, the panels are dimmed. The alpha returns to 1 before the bottom row,
  // so that a button for trying again is drawn at full strength.
  ctx.globalAlpha = today.d ? 1 : 0.55;
  gorevPanelZemin(panel, 14);
  drawMission(today, kimlik);
  drawEntries(today, odul);
  drawHowTo(today);
  ctx.globalAlpha = 1;
  if (today.sev) gorevSevCiz(today);
  else drawMainButton(today);
}
