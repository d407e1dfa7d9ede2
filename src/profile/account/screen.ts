/** The account screen: moving the account to another device, deleting it, and the pages about the player's data. */

import { nickGos } from '../../account/name';
import { gpgReady } from '../../account/signin';
import { account, CLOUD, GPG } from '../../account/state';
import { wallNow } from '../../core/clock';
import { hexA } from '../../core/color';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { attempt } from '../../core/guard';
import { bridges } from '../../host/bridges';
import { _L } from '../../i18n/text';
import { MPB_BACK } from '../../multiplayer/state';
import { PRIVACY_LINK, TERMS_LINK, WEB_PAGES } from '../../shell/build';
import { framed, panel } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { backButton, menuButton, screenBg } from '../../shell/widgets/buttons';
import { PROFILE_PALE } from '../colours';
import { ACC } from '../state';
import { openWebPage, withoutScheme } from '../webPages';
import { accSilAc } from './deletion';
import { drawHandover } from './handover';
import { abandonTransfer, askCode, fetchCode } from './transfer';

/**
 * Lays out the account screen and sends its taps to the actions for transfer, deletion, privacy
 * and terms. One table of buttons serves both drawing and tapping through shownButtons, so a
 * hidden button cannot be pressed. Rectangles are kept unshifted and go through accYerlesim
 * whenever they are drawn or hit. The actions leave their outcome in ACC, as a message, an error
 * or a code, and the next drawAccount shows it.
 */
interface Button {
  /** Before the shift that centres the body. */
  at: Rect;
  label(): string;
  colour: string;
  size: number;
  press(): void;
  shown?(): boolean;
}

/**
 * The two columns of buttons span exactly this, from 60 to 752. With a screen 1000 wide the shift
 * is 154 - 60 = 94; at 812 or less it is 0.
 */
const BODY = { left: 60, w: 692 };

const place = (x: number, y: number, h: number): Rect => ({ x, y, w: 340, h });
const ACC_GET = place(60, 150, 50);
const ACC_PUT = place(60, 212, 50);
const ACC_SILAC = place(60, 296, 44);
const ACC_AD_PRIV = place(412, 296, 44);
const ACC_PRIV = place(60, 350, 38);
const ACC_TERMS = place(412, 350, 38);

/** What is about moving the account, and what is about its data. */
const MOVING: Rect = { x: 40, y: 58, w: 732, h: 218 };
const DATA: Rect = { x: 40, y: 284, w: 732, h: 156 };
/** Beside the buttons of the codes: the code itself, or a picture until there is one. */
const CODE = place(412, 150, 56);
/**
 * It shares its corner with the code's box but is twice as high, so only one of the two may be
 * drawn at a time.
 */
const PICTURE = place(412, 150, 112);

/** The shift that centres the body on a wide screen. */
const accOX = (): number => Math.max(0, Math.round((shell.DW - BODY.w) / 2) - BODY.left);
/** A rectangle in its place ("yerleşim"). */
const accYerlesim = (r: Rect): Rect => ({ ...r, x: r.x + accOX() });

function showAdPrivacy(): void {
  try {
    // Where the host lacks this call, the press does nothing; only a call that throws leads to the
    // error.
    bridges.ZQADS?.showPrivacyOptions?.();
  } catch {
    ACC.err = _L('Reklam gösterilemedi — tekrar dene.');
  }
}

const BUTTONS: readonly Button[] = [
  {
    at: ACC_GET,
    // Labels are functions so that the language and the busy state are read at each draw. The
    // button stays pressable while busy, and fetchCode itself turns the second press away.
    label: () => (ACC.busy ? '⏳ …' : _L('📤 KAYIT KODU AL')),
    colour: INK.teal,
    size: 14,
    press: fetchCode,
  },
  { at: ACC_PUT, label: () => _L('📥 KODU GİR (hesabı buraya getir)'), colour: INK.gold, size: 14, press: askCode },
  { at: ACC_SILAC, label: () => _L('🗑 HESABIMI VE VERİLERİMİ SİL'), colour: INK.red, size: 13, press: accSilAc },
  {
    at: ACC_AD_PRIV,
    label: () => _L('Reklam gizlilik seçenekleri'),
    colour: INK.purple,
    size: 13,
    press: showAdPrivacy,
    // A host without the question gives undefined, which counts as no, and the button is left out.
    shown: () => attempt(() => Boolean(bridges.ZQADS?.privacyRequired?.()), false),
  },
  {
    at: ACC_PRIV,
    label: () => _L('🔒 GİZLİLİK POLİTİKASI'),
    colour: INK.blue,
    size: 13,
    // The press stores its message as well as opening the page, so what openWebPage returns
    // appears at the foot of the screen.
    press: () => (ACC.msg = _L('Politika: ') + openWebPage(PRIVACY_LINK)),
  },
  {
    at: ACC_TERMS,
    label: () => _L('📜 KULLANIM KOŞULLARI'),
    colour: INK.blue,
    size: 13,
    press: () => (ACC.msg = _L('Koşullar: ') + openWebPage(TERMS_LINK)),
  },
];

/**
 * A button without a test of its own is shown. The ?? replaces only a missing answer, so a plain
 * false still hides one.
 */
const shownButtons = (): Button[] => BUTTONS.filter(({ shown }) => shown?.() ?? true);

function writeLine(text: string, y: number, colour: string, size = 12): void {
  const x = BODY.left + accOX();
  writeFitted(text, x, y, size, colour, 'left', BODY.w, font);
}

function drawInformation(): void {
  // Only the first six characters of the player's number are shown; until there is one, the line
  // says that the game is connecting.
  const id = CLOUD.uid ? `${CLOUD.uid.slice(0, 6)}…` : _L('bağlanıyor…');
  const identity = _L('E-posta veya şifre gerekmez. Oyuncu numaran: ') + id + _L('  ·  İsim: ') + nickGos();
  writeLine(identity, 76, INK.white, 13);
  writeLine(
    _L('Cihaz değiştirirken KAYIT KODU al, yeni cihazda KODU GİR — garaj ve para taşınır.'),
    96,
    PROFILE_PALE,
    13,
  );
  if (account.ANCHOR) {
    writeLine(
      _L('📱 Hesabın bu cihaza bağlı. Oyunu yeniden kurunca profilin kendiliğinden geri gelir.'),
      118,
      INK.green,
    );
  } else
    writeLine(_L('📱 Tarayıcıda oynuyorsun. Hesabını başka cihaza taşımak için KAYIT KODU kullan.'), 118, INK.grey);
  if (!gpgReady()) return;
  if (GPG.linked) writeLine(_L('🎮 Google Play Games: BAĞLI — kod olmadan da hesabın geri gelir.'), 136, INK.green);
  else writeLine(_L("🎮 Google Play Games: bağlı değil — ana menüdeki GOOGLE'A BAĞLA yeter."), 136, INK.gold);
}

function drawCode(): void {
  // The expiry is checked at each draw, so the picture comes back by itself when the ten minutes
  // set by fetchCode are over.
  if (!ACC.code || wallNow() >= ACC.exp) {
    drawHandover(accYerlesim(PICTURE));
    return;
  }
  const x = 440 + accOX();
  const { ctx } = shell;
  ctx.setLineDash([8, 6]);
  framed(accYerlesim(CODE), 12, hexA(INK.gold, 0.05), INK.gold, 1.5);
  // The dashes belong to the context and would carry over to later outlines if they were not taken
  // off again.
  ctx.setLineDash([]);
  // A code ab12cd34 is written as A B 1 2 C D 3 4. Capitals are only for show: takeCode lowers
  // whatever is typed before it checks it.
  write([...ACC.code.toUpperCase()].join(' '), x, 170, boldFont(26), INK.gold);
  const note = _L('10 dk geçerli — diğer cihazda KODU GİR ile kullan');
  writeFitted(note, x, 192, 11, INK.grey, 'left', CODE.w - 40, font);
}

function drawError(): void {
  const { x, y } = accYerlesim(ACC_SILAC);
  const w = Math.min(widthOf(ACC.err, boldFont(12)) + 24, BODY.w);
  framed({ x, y: y - 29, w, h: 24 }, 7, 'rgba(74,20,24,0.95)', INK.red);
  // The text gets one unit more than its measured width, so a message that fits keeps its size;
  // one wider than the body is fitted into the capped box.
  writeFitted(ACC.err, x + 12, y - 17, 12, INK.white, 'left', w - 23);
}

function drawAccount(): void {
  screenBg();
  backButton(MPB_BACK, _L('← MENÜ'));
  write(_L('🔑 HESAP'), 160, 34, boldFont(22), INK.gold);
  panel(accYerlesim(MOVING), INK.teal);
  panel(accYerlesim(DATA));
  drawInformation();
  for (const { at, label, colour, size } of shownButtons()) menuButton(accYerlesim(at), label(), colour, size);
  drawCode();
  writeLine(_L('Gizlilik, koşullar ve veri silme: ') + withoutScheme(WEB_PAGES), 424, INK.grey, 11);
  // The deletion window writes the same message and error in its own foot, so they are not drawn
  // behind it too.
  if (ACC.silAcik) return;
  writeLine(ACC.msg, shell.DH - 40, INK.teal, 13);
  if (ACC.err) drawError();
}

function accountTap(at: Point): void {
  const pressed = shownButtons().find((button) => inRect(at, accYerlesim(button.at)));
  // The back button is tested at its unshifted place, where it is also drawn, and wins over any
  // button found beneath the tap.
  if (inRect(at, MPB_BACK)) navBack();
  else pressed?.press();
}

/**
 * Leaving drops a code that awaits confirmation and makes redeem ignore an answer still on its
 * way.
 */
export const accountScreen: Screen = { draw: drawAccount, tap: accountTap, leave: abandonTransfer };
