/** A message to the makers; from a locked account, an appeal. */

import { askServer, hasAccount } from '../account/server';
import { settingsNote } from '../account/settingsNote';
import { upgradeBlip } from '../audio/sfx/chimes';
import { wallNow } from '../core/clock';
import { textOf } from '../core/json';
import { apkSurum } from '../host/appBuild';
import { deviceProbe } from '../host/bridges';
import { _L } from '../i18n/text';
import { feedbackAsk } from '../online/hooks';
import { KILIT } from '../online/state';
import { GAME_VC } from '../rules/build';
import type { FeedbackBody } from '../rules/wire/reports';
import { askText } from '../shell/widgets/textEntry';
import { FB } from './state';

/**
 * `least` is counted in characters after trimming, in `takeText`; `most` is handed to the text
 * entry.
 */
const LENGTH = { least: 3, most: 400 };
const APART_MS = 60_000;

const tell = (text: string): void => settingsNote(text, 4);

async function send(txt: string): Promise<void> {
  // Set before the first wait, so that `feedbackAsk` ignores further requests until the server has
  // answered.
  FB.busy = true;
  tell(_L('Gönderiliyor…'));
  const message: FeedbackBody = { txt, vc: GAME_VC, apk: apkSurum() ?? undefined, model: textOf(deviceProbe().model) };
  const { status, body } = await askServer('/feedback', { json: { ...message, itiraz: KILIT.on ? 1 : undefined } });
  FB.busy = false;
  if (body?.ok) {
    // Only a delivered message starts the pause of a minute. After a failure the player may try
    // again at once.
    FB.son = wallNow();
    tell(KILIT.on ? _L('İtirazın bize ulaştı, ekibimiz inceleyecek.') : _L('Mesajın bize ulaştı — teşekkürler! 💌'));
    upgradeBlip();
  } else if (body?.error === 'rate') tell(_L('Bugünlük yeterli mesaj gönderdin, yarın devam edebilirsin.'));
  else tell(status ? _L('Gönderilemedi — biraz sonra tekrar dene.') : _L('Gönderilemedi — internetini kontrol et.'));
}

function takeText(text: string | null): void {
  if (text === null) return;
  // Spreading counts code points, not UTF-16 units: two thumbs-up emoji have a `length` of 4 but
  // count as 2, which is too short.
  if ([...text.trim()].length < LENGTH.least) settingsNote(_L('Mesaj çok kısa.'));
  else void send(text.trim());
}

const question = (): string =>
  KILIT.on
    ? _L('İtirazını yaz: neden hata olduğunu düşünüyorsun? (en çok 400 karakter)')
    : _L('Bize yaz: öneri, hata, istek… (en çok 400 karakter)');

feedbackAsk.define(() => {
  // A message under way ends this silently. Then come the account and the pause: with the last
  // message 30 seconds old, 30,000 is below `APART_MS` and the player is told to wait.
  if (FB.busy) return;
  if (!hasAccount()) settingsNote(_L('Mesaj göndermek için internet gerekiyor.'));
  else if (wallNow() - FB.son < APART_MS) settingsNote(_L('Az önce gönderdin — biraz sonra tekrar yazabilirsin.'));
  else askText(question(), LENGTH.most, takeText, { multi: true });
});
