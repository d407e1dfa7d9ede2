/** Before the game can be played: the terms, and then, once, the offer of notifications. */

import { onayOku, onayYaz, TOS_VER } from '../../account/consent';
import { cloudHizli } from '../../account/hooks';
import { wallNow } from '../../core/clock';
import { report } from '../../core/guard';
import { bridges } from '../../host/bridges';
import { _L } from '../../i18n/text';
import { PRIVACY_LINK, TERMS_LINK } from '../../shell/build';
import { always, type Window } from '../../shell/screen';
import { addElement, addModalLayer, KEY_EVENTS } from '../../shell/widgets/elements';
import { ONAY } from '../state';
import { openWebPage } from '../webPages';
import { askPhone, leaveForLater, pushSorulmali, zqPushSonuc } from './notifications';

/** The terms, and the privacy ("gizlilik") policy. */
const ONAY_URL = { tos: TERMS_LINK, giz: PRIVACY_LINK };
/**
 * A failed drawing of the terms is tried again 1.5 seconds later, five times at most. The count is
 * kept in `ONAY.deneme`, which nothing here sets back, so the limit holds for the whole run and
 * not for each failure.
 */
const RETRIES = { most: 5, afterMs: 1500 };

/** Whether the terms need ("gerekli") accepting. */
const onayGerekli = (): boolean => Math.max(ONAY.oturum, onayOku()?.v ?? 0) < TOS_VER;

/**
 * Both steps share one layer and one card, made at first need and kept in `ONAY`. Emptying the
 * card takes the earlier step's buttons away together with their listeners. `adim` has to name the
 * new step, because the answers check it before they do anything.
 */
function beginStep(step: 'onay' | 'push', title: string, lead: string): HTMLElement {
  ONAY.ov ??= addModalLayer('zq-onay');
  ONAY.box ??= addElement(ONAY.ov, 'div', 'card');
  ONAY.box.replaceChildren();
  ONAY.adim = step;
  addElement(ONAY.box, 'h1', '', title);
  addElement(ONAY.box, 'p', '', lead);
  return ONAY.box;
}

function addButton(parent: HTMLElement, look: string, label: string, press: () => void): HTMLElement {
  const button = addElement(parent, 'button', look, label);
  button.addEventListener('click', press);
  return button;
}

/**
 * Clearing `kilit` here is what ends a lock when a later try succeeds. The layer is unhidden
 * before the focus is set, since a hidden element cannot take it. `odak` remembers where a stray
 * Tab should lead back to.
 */
function show(focused: HTMLElement): void {
  Object.assign(ONAY, { ac: true, kilit: false, odak: focused });
  if (ONAY.ov) ONAY.ov.hidden = false;
  focused.focus({ preventScroll: true });
}

/**
 * Leaves `kilit` alone: the callers decide about the lock. With `adim` empty, a late press on
 * either step's buttons does nothing.
 */
function onayKapat(): void {
  Object.assign(ONAY, { ac: false, adim: '' });
  if (ONAY.ov) ONAY.ov.hidden = true;
}

/**
 * The check matters for the back button, which calls this whichever step is on show: during the
 * terms no answer about notifications may be stored.
 */
function answerNotifications(answer: () => void): void {
  if (ONAY.adim !== 'push') return;
  answer();
  onayKapat();
}

/** Allow ("izin"), and later ("sonra"). */
const onayPushIzin = (): void => answerNotifications(askPhone);
const onayPushSonra = (): void => answerNotifications(leaveForLater);

function onayPushGoster(): void {
  const box = beginStep(
    'push',
    _L('BİLDİRİMLER'),
    _L(
      'Büyük güncellemeler ve oyun içi etkinlikler için bildirimlere izin verebilirsin. Seyrek gönderilir; izin vermek zorunlu değil.',
    ),
  );
  const allow = addButton(box, 'on', _L('İZİN VER'), onayPushIzin);
  addButton(box, '', _L('ŞİMDİ DEĞİL'), onayPushSonra);
  addElement(box, 'small', '', _L('Bu tercihi daha sonra telefonunun ayarlarından değiştirebilirsin.'));
  show(allow);
}

function setWarning(text: string): void {
  if (ONAY.uyari) ONAY.uyari.textContent = text;
}

/** Accepts ("kabul") the terms if the box is ticked. */
function onayKabul(): boolean {
  // A second press finds `adim` changed by the first, so one acceptance is stored once.
  if (ONAY.adim !== 'onay') return false;
  // The 'off' look is only a class name. The button can still be pressed without the tick, and
  // then explains itself.
  if (!ONAY.kutu) {
    setWarning(_L('Devam etmek için kutuyu işaretle.'));
    return false;
  }
  onayYaz(TOS_VER, wallNow());
  // `onayGerekli` takes the larger of `oturum` and the stored version. If the storage kept
  // nothing, this still counts the terms as accepted while the game runs.
  Object.assign(ONAY, { oturum: TOS_VER, kilit: false });
  cloudHizli();
  onayKapat();
  // The terms are no longer due, so this second pass goes on to the offer of notifications if that
  // is due. It has to follow `onayKapat`, which would otherwise hide the new step at once.
  onayBaslat();
  return true;
}

/** Opens ("aç") one of the two pages. */
function onayAc(key: keyof typeof ONAY_URL): void {
  const address = openWebPage(ONAY_URL[key]);
  if (ONAY.link) ONAY.link.textContent = _L('Tarayıcıda aç: ') + address;
}

function addPages(box: HTMLElement): void {
  const pair = addElement(box, 'div', 'pair');
  addButton(pair, 'page', `${_L('Hizmet Şartları')} ↗`, () => onayAc('tos'));
  addButton(pair, 'page', `${_L('Gizlilik Politikası')} ↗`, () => onayAc('giz'));
  const note = _L('Kişisel verilerin işlenmesi, KVKK aydınlatma metni ve GDPR bilgisi bu sayfada yer alır.');
  addElement(box, 'small', '', note);
  ONAY.link = addElement(box, 'div', 'address');
}

/**
 * The input lies inside its label, so a tap on the long text ticks the box as well.
 */
function addTickBox(box: HTMLElement): HTMLInputElement {
  const label = addElement(box, 'label');
  const tick = Object.assign(addElement(label, 'input'), { type: 'checkbox' });
  label.append(
    _L(
      "En az 13 yaşındayım ve ülkemin yaş sınırını karşılıyorum. Reşit değilsem veli gözetiminde oynuyorum. Hizmet Şartları'nı okudum ve kabul ediyorum. Gizlilik Politikası'nı okudum.",
    ),
  );
  return tick;
}

/** Shows ("göster") the terms. */
function onayGoster(): void {
  // Any stored acceptance, however old, means that the player has agreed before and is told of an
  // update.
  const lead = onayOku()
    ? _L("Hizmet Şartları güncellendi. Oyuna devam etmek için Hizmet Şartları'nı oku ve kabul et.")
    : _L("Oyuna devam etmek için aşağıdaki belgeleri oku ve Hizmet Şartları'nı kabul et.");
  const box = beginStep('onay', _L('BAŞLAMADAN ÖNCE'), lead);
  addPages(box);
  const tick = addTickBox(box);
  // The new tick box starts empty, so a tick remembered from an earlier showing must not count for
  // this one.
  ONAY.kutu = false;
  ONAY.uyari = addElement(box, 'div', 'warning');
  const accept = addButton(box, 'off', _L('KABUL ET'), onayKabul);
  tick.addEventListener('change', () => {
    ONAY.kutu = tick.checked;
    accept.className = tick.checked ? 'on' : 'off';
    if (tick.checked) setWarning('');
  });
  show(tick);
}

/** Shows the step that is due. Terms that cannot be shown lock the game; the notifications are then left out. */
function onayBaslat(): void {
  try {
    if (onayGerekli()) onayGoster();
    else if (pushSorulmali()) onayPushGoster();
  } catch (error) {
    report(error);
    // The error may have come with the card half built, so it is hidden first. If the terms are
    // not due, the failure was in the offer of notifications, and the game goes on without it.
    onayKapat();
    if (!onayGerekli()) return;
    // Set again after `onayKapat` has cleared them. While `kilit` is on, the window counts as open
    // although its layer is hidden.
    Object.assign(ONAY, { ac: true, adim: 'onay', kilit: true });
    if (ONAY.deneme++ < RETRIES.most) setTimeout(onayBaslat, RETRIES.afterMs);
  }
}

/**
 * Keys meant for the card pass through, so its tick box and buttons work from a keyboard. Others
 * are stopped in the capture phase, before the elements of the page get them. Since Tab's own
 * effect is cancelled too, the focus is moved back by hand.
 */
function swallowKey(event: KeyboardEvent): void {
  const inside = event.target instanceof Node && ONAY.ov?.contains(event.target);
  if (!(ONAY.ac || ONAY.kilit) || inside) return;
  event.stopImmediatePropagation();
  event.preventDefault();
  if (event.key === 'Tab') ONAY.odak?.focus();
}

export function startConsent(): void {
  // The phone's answer comes in through this bridge, so it is in place before a card can ask for
  // permission.
  bridges.zqPushSonuc = zqPushSonuc;
  for (const type of KEY_EVENTS) window.addEventListener(type, swallowKey, { capture: true });
  onayBaslat();
}

/** Back ("geri") declines the notifications; from the terms it leaves the app. */
function onayGeri(): boolean {
  // Read before the next call, which clears `adim`. During the terms that call changes nothing,
  // and the result is false.
  const optional = ONAY.adim === 'push';
  onayPushSonra();
  return optional;
}

/** An element of the page. If it cannot be set up, it locks the game instead. */
export const consentWindow: Window = {
  open: () => ONAY.ac || ONAY.kilit,
  tap: () => ONAY.kilit,
  back: onayGeri,
  covers: always,
  barrier: true,
  compulsory: true,
};
