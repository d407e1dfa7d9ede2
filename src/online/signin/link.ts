/** Linking: the native shell signs in and hands over a one-time code, which the server exchanges. */

import { cloudRegister, presencePing } from '../../account/hooks';
import { proposeNick } from '../../account/name';
import { askServer, hasAccount } from '../../account/server';
import { glGateOn, gpgReady, gpgSetLinked } from '../../account/signin';
import { account, GL, GPG, NICK } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { own, textOf, type Unchecked, wholeFrom } from '../../core/json';
import { bridges } from '../../host/bridges';
import { _L, _T } from '../../i18n/text';
import { NICK_RE, nickClean, pilotNick } from '../../rules/names';
import { nickKufur } from '../../rules/profanity';
import type { SignedIn, SignInBody } from '../../rules/wire/accounts';
import { INK } from '../../shell/palette';
import { showToast, TOAST } from '../../shell/toast';
import { recBekliyor } from '../cloud/register';
import { applyLinkedSave } from '../cloud/restore';

/**
 * Held as source text. Whoever shows it passes it through _L at that moment, here and in the
 * sign-in gate.
 */
export const RECOVERY_WAITS = _T('Hesabın aranıyor — sunucu yoğun, birazdan otomatik tekrar denenecek.');

const SHELL_ERRORS = {
  signin: _T('Google girişi tamamlanmadı — tekrar dene.'),
  access: _T('Google izni alınamadı — tekrar dene.'),
};
const REFUSALS = {
  disabled: _T('Google bağlama henüz açık değil.'),
  verify: _T('Google doğrulaması başarısız — tekrar dene.'),
};

/**
 * Clearing busy is what lets the player try again, since gpgLink ignores presses while it is set.
 * Callers pass source text, which is translated here.
 */
function fail(source: string): void {
  GPG.busy = false;
  showToast(_L(source), INK.red);
}

/** A nickname from the name of a profile; a made-up one where that will not do. */
export function glNickFrom(name: string): string {
  const cleaned = nickClean(name);
  return NICK_RE.test(cleaned) && !nickKufur(cleaned) ? cleaned : pilotNick();
}

/**
 * The name from the profile is used only where the player has none yet, so linking never
 * overwrites a chosen nickname.
 */
function linked({ already, name }: Unchecked<SignedIn>): void {
  gpgSetLinked(true);
  GPG.conf = null;
  if (!NICK.n) {
    proposeNick(glNickFrom(textOf(name)));
    presencePing();
  }
  showToast(
    already ? _L("✓ Bu hesap zaten Google'a bağlı.") : _L('✓ Bağlandı — cihaz değiştirsen bile hesabın geri gelir.'),
  );
  upgradeBlip();
}

/** Shows the server a code; with `take`, the player switches to the account that it belongs to. */
export async function gpgSend(code: string, take: boolean): Promise<void> {
  // Set before the request leaves, so that neither gpgLink nor the question's YES button can send
  // a second one meanwhile.
  GPG.busy = true;
  showToast(take ? _L('Hesap getiriliyor…') : _L('Bağlanıyor…'), INK.gold);
  const json: SignInBody = take ? { code, take: 1 } : { code };
  const { body } = await askServer('/gpg', { json });
  GPG.busy = false;
  // The order decides: no body means no usable answer; uid with token is an account to switch to;
  // linked means that the code belongs to another account, so the player is asked first; a plain
  // ok means that this account is now linked.
  if (!body) fail(_T('Bağlanamadı — internet?'));
  else if (body.uid && body.token) {
    account.RST_SEBEP = 'gpg';
    applyLinkedSave(body, true);
  } else if (body.linked) {
    // The code is kept because gpgConfirmTap sends the same one again, then with take. A missing
    // nick falls back to a general word.
    GPG.conf = { code, nick: textOf(body.nick) || _L('OYUNCU'), money: wholeFrom(body.money) };
    TOAST.ttl = 0;
  } else if (body.ok) linked(body);
  else fail(own(REFUSALS, body.error) ?? _T('Bağlanamadı — tekrar dene.'));
}

/**
 * The shell's answer to askShell. An error outweighs a code, and an error without its own text, or
 * a code that is no filled string, gets the general message.
 */
function signedIn(code: unknown, error?: unknown): void {
  if (!error && code && typeof code === 'string') void gpgSend(code, false);
  else fail(own(SHELL_ERRORS, error) ?? _T('Google girişi bu cihazda kullanılamıyor.'));
}

/**
 * Only starts the sign-in: busy stays set after the return, until signedIn receives the outcome.
 */
function askShell(): void {
  GPG.busy = true;
  GPG.conf = null;
  showToast(_L('Google hesabı isteniyor…'), INK.gold);
  try {
    bridges.ZQPGS?.signIn?.();
  } catch {
    fail(_T('Google girişi başlatılamadı.'));
  }
}

/** Starts linking. */
export function gpgLink(): void {
  if (GPG.busy) return;
  if (hasAccount()) {
    if (gpgReady()) askShell();
    else fail(_T('Google Play Games bu sürümde kullanılamıyor.'));
  } else if (recBekliyor()) showToast(_L(RECOVERY_WAITS), INK.gold);
  else {
    fail(_T('Sunucuya bağlanılamadı — interneti kontrol et.'));
    // Tries to get the missing account, so that a later press can reach the shell.
    cloudRegister();
  }
}

export function startSignIn(): void {
  // Must be in place before the shell is first asked, as its outcome arrives through this
  // callback.
  bridges.__zqpgs = signedIn;
  // For developers, who can see the gate without the bridge.
  Reflect.set(globalThis, '__zqgl', {
    test: (on: unknown) => (GL.test = Boolean(on)),
    state: () => ({ on: glGateOn(), linked: GPG.linked, guest: GL.guest, nick: NICK.n }),
  });
}
