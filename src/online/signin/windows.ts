/** The menu's sign-in gate, and the question whether to switch to the account that a sign-in belongs to. */

import { NOTE } from '../../account/inbox';
import { proposeNick } from '../../account/name';
import { glGateOn, setGuest } from '../../account/signin';
import { CLOUD, GPG, NICK } from '../../account/state';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { framed, veil } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { showToast, TOAST } from '../../shell/toast';
import { menuButton } from '../../shell/widgets/buttons';
import { recBekliyor, recKilit } from '../cloud/register';
import { glNickFrom, gpgLink, gpgSend, RECOVERY_WAITS } from './link';

export const across = (left: number, y: number, w: number, h: number): Rect =>
  R(() => ({ x: shell.DW / 2 + left, y, w, h }));

const GATE_BOX = across(-300, 96, 600, 356);
export const GL_BTN = across(-190, 262, 380, 54);
export const GL_GUEST = across(-150, 326, 300, 42);
const QUESTION_BOX = across(-280, 150, 560, 262);
export const GPG_YES = across(-170, 330, 165, 44);
export const GPG_NO = across(5, 330, 165, 44);

const PALE = '#aab6c8';

/** Draws a dialog's box, and gives the way to write a line in it. */
function dialog(r: Rect, darkness: number, outline: string) {
  veil(`rgba(6,8,12,${darkness})`);
  framed(r, 14, INK.plate, outline, 2);
  return (text: string, y: number, face: string, colour: string) =>
    label(text, shell.DW / 2, y, face, colour, 'center', r.w - 24);
}

function glDrawGate(): void {
  const line = dialog(GATE_BOX, 0.86, INK.blue);
  const { y, h } = GATE_BOX;
  const promises = [
    _L('Torvessa hesabın Google Play Games hesabına bağlanır.'),
    _L('Cihaz değiştirsen, oyunu silip kursan bile garaj, para ve ilerlemen geri gelir.'),
    _L("Oyun içi adın Google profilinden alınır — sonra ⚙ AYARLAR › HESAP'tan değiştirebilirsin."),
  ];
  line(_L('GOOGLE İLE GİRİŞ'), y + 36, boldFont(20), INK.white);
  for (const [i, text] of promises.entries()) line(text, y + 74 + 20 * i, font(12), PALE);
  const privacy = _L('Google adın, e-postan, fotoğrafın saklanmaz. Google hesabın oyun hesabına bağlanır.');
  line(privacy, y + 140, font(10), INK.grey);
  menuButton(GL_BTN, GPG.busy ? _L('⏳ Google hesabı isteniyor…') : _L('▶  GOOGLE İLE GİRİŞ'), INK.green, 14);
  if (!recKilit()) {
    menuButton(GL_GUEST, _L('👤 MİSAFİR OLARAK DEVAM'), INK.grey, 13);
    const hint = _L(
      "Misafir ilerlemesi bu cihazda kalır; istediğin zaman Ayarlar › HESAP'tan Google ile bağlayabilirsin.",
    );
    line(hint, GL_GUEST.y + GL_GUEST.h + 12, font(10), INK.grey);
  }
  if (CLOUD.uid) return;
  if (recBekliyor()) line(_L(RECOVERY_WAITS), y + h - 16, font(10), INK.gold);
  else line(_L('sunucuya bağlanıyor…'), y + h - 16, font(10), INK.grey);
}

function continueAsGuest(): void {
  setGuest(true);
  if (!NICK.n) proposeNick(glNickFrom(''));
  showToast(_L("Misafir olarak devam — adını ve Google bağlantısını Ayarlar › HESAP'tan yapabilirsin."), INK.gold);
}

/** While the account is being recovered there is no going on as a guest, who would get one of his own. */
export function glGateTap(g: Point): void {
  if (inRect(g, GL_BTN)) gpgLink();
  else if (!recKilit() && inRect(g, GL_GUEST)) continueAsGuest();
}

/** The question whether another account shall replace this device's, in a box that leaves room for more lines. */
export function drawSwitch(box: Rect) {
  const line = dialog(box, 0.82, INK.gold);
  line(_L('O HESABA GEÇ: eski garaj ve paran geri gelir,'), 246, font(11), PALE);
  line(_L('bu cihazdaki mevcut ilerleme YERİNE geçer.'), 264, font(11), PALE);
  line(_L('VAZGEÇ: hiçbir şey değişmez, bu cihazdaki hesapla devam edersin.'), 294, font(10), INK.grey);
  menuButton(GPG_YES, GPG.busy ? '⏳ …' : _L('✓ O HESABA GEÇ'), INK.green, 13);
  menuButton(GPG_NO, _L('✕ VAZGEÇ'), INK.grey, 13);
  return line;
}

function gpgDrawConfirm(): void {
  if (!GPG.conf) return;
  const line = drawSwitch(QUESTION_BOX);
  line(_L('BU GOOGLE HESABI ZATEN KAYITLI'), 182, boldFont(17), INK.gold);
  line(`${_L('Kayıtlı hesap:')}  ${GPG.conf.nick}  ·  🪙${fmtMoney(GPG.conf.money)}`, 214, font(12), INK.white);
  line(_L('Sıfırdan başlamak istiyorsan: VAZGEÇ → MİSAFİR OLARAK DEVAM.'), 394, font(10), INK.gold);
}

/** Once the switch is asked for it cannot be called back: the question stays until the server has answered. */
function keepThisAccount(): void {
  if (!GPG.busy) GPG.conf = null;
}

export function gpgConfirmTap(g: Point): void {
  if (inRect(g, GPG_NO)) keepThisAccount();
  else if (inRect(g, GPG_YES) && GPG.conf && !GPG.busy) void gpgSend(GPG.conf.code, true);
}

/** Its screens hand it their taps, but for a few buttons. */
export const takeOverWindow: Window = {
  over: ['menu', 'settings'],
  open: () => GPG.conf !== null,
  draw: gpgDrawConfirm,
  back: taking(keepThisAccount),
};

/** The menu hands it its taps, but for the update banner's. */
export const signInWindow: Window = {
  over: ['menu'],
  open: glGateOn,
  step: () => (TOAST.atTop = glGateOn() || NOTE.on),
  draw: glDrawGate,
};
