/** The question for the player's name at the first launch. */

import { commitNick, NICK_MSG, nickRefusal } from '../account/name';
import { hasAccount } from '../account/server';
import { glGateWouldShow } from '../account/signin';
import { account, CLOUD, NICK, REC } from '../account/state';
import { wallNow } from '../core/clock';
import { i18n } from '../i18n/state';
import { _L } from '../i18n/text';
import { askNameAgain } from '../online/hooks';
import { LONGEST_NAME, nickClean, nickTamamla, pilotNick } from '../rules/names';
import { PRIVACY_LINK } from '../shell/build';
import { always, taking, type Window } from '../shell/screen';
import { addElement, addModalLayer } from '../shell/widgets/elements';

/** A recovery may still bring the name: how often that is looked for, and for how long, ms. */
const RECOVERY = { every: 300, patience: 9000 };

interface Prompt {
  layer: HTMLElement;
  field: HTMLInputElement;
  error: HTMLElement;
}

let prompt: Prompt | undefined;

/** Whether the question is on show. */
export const nickAsked = (): boolean => prompt?.layer.hidden === false;

function addField(form: HTMLElement): HTMLInputElement {
  const field = addElement(form, 'input');
  Object.assign(field, { maxLength: LONGEST_NAME, autocomplete: 'off', autocapitalize: 'characters' });
  field.spellcheck = false;
  field.addEventListener('input', () => {
    const clean = nickClean(field.value);
    if (clean !== field.value) field.value = clean;
  });
  // A first tap into the field would put the cursor within the proposal. The next one may.
  const selectProposal = () => field.value === field.defaultValue && field.select();
  field.addEventListener('focus', () => field.addEventListener('click', selectProposal, { once: true }));
  return field;
}

function addFooter(form: HTMLElement): void {
  const [before, after = ''] = _L(
    "Hesap yok — anonim kimlikle oynarsın. Devam ederek {link}'nı kabul etmiş olursun. Verilerini istediğin an MENÜ → 🔑 HESAP'tan silebilirsin.",
  ).split('{link}');
  const footer = addElement(form, 'small', '', before);
  const link = addElement(footer, 'a', '', _L('Gizlilik Politikası'));
  Object.assign(link, { href: PRIVACY_LINK, target: '_blank', rel: 'noreferrer' });
  footer.append(after);
}

function confirm({ layer, field, error }: Prompt): void {
  const name = nickTamamla(nickClean(field.value));
  error.textContent = nickRefusal(name);
  if (error.textContent) return;
  layer.hidden = true;
  field.blur();
  commitNick(name);
}

function build(): Prompt {
  const layer = addModalLayer('zq-nick');
  const form = addElement(layer, 'form', 'card');
  addElement(form, 'h1', '', _L('PİLOT ADINI SEÇ'));
  const about = addElement(form, 'p', '', _L('Skor tablolarında ve çok oyunculu yarışlarda bu isimle görüneceksin.'));
  addElement(about, 'div', 'dim', i18n.LANG === 'tr' ? _L('4-14 karakter · yalnız harf ve rakam') : _L(NICK_MSG));
  const built = { layer, field: addField(form), error: addElement(form, 'div', 'warning') };
  addElement(form, 'button', '', _L('BAŞLA'));
  addFooter(form);
  form.addEventListener('submit', (event) => {
    event.preventDefault();
    confirm(built);
  });
  return built;
}

askNameAgain.define((name, refusal) => {
  prompt ??= build();
  prompt.field.defaultValue = name;
  prompt.field.value = name;
  prompt.error.textContent = refusal;
  prompt.layer.hidden = false;
  // Whatever is typed replaces the proposal. Unlike `select()`, this brings up no phone's keyboard.
  prompt.field.setSelectionRange(0, name.length);
  if (refusal) prompt.field.focus();
});

function askUnlessRecovered(since: number): void {
  if (NICK.n || CLOUD.kilit) return;
  const tried = REC.st !== 'yok' && !CLOUD.busy;
  if (!account.wayBack || hasAccount() || tried || wallNow() - since >= RECOVERY.patience)
    askNameAgain(pilotNick(), '');
  else setTimeout(askUnlessRecovered, RECOVERY.every, since);
}

export function startNamePrompt(): void {
  // The sign-in takes the name from its own account.
  if (!glGateWouldShow()) askUnlessRecovered(wallNow());
}

/** An element of the page. A key pressed beside it leads into its field, and not into the menu. */
export const namePromptWindow: Window = {
  open: nickAsked,
  key: taking(() => prompt?.field.focus()),
  covers: always,
  barrier: true,
};
