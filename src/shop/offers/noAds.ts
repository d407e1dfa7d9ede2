/** No-ads at a discount, for new ("yeni") players. */

import { BILL, CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, isRecord, parseRecord, type Unchecked } from '../../core/json';
import { garage } from '../../garage/state';
import { _L } from '../../i18n/text';
import { NY_URUN } from '../../rules/gems';
import type { GemsReply, Offers, OfferWindow } from '../../rules/wire/shop';
import { onScreen } from '../../shell/navigation';
import { lsGet, lsSet } from '../../shell/storage';
import { S } from '../../vehicle/state';
import { nyEngel } from '../hooks';
import { billReady, discountOf } from '../store/prices';
import { withPercent } from './campaign';
import { askForWindow, mayAskForWindow, windowFrom } from './window';

/** For so many seconds of game time an answer of the wallet keeps the offers online ("çevrimiçi"). */
const NY_CEVRIM_SN = 360;
const NEVER = -1e9;
const PERCENT = { least: 15, most: 50 };

export const NY = {
  uid: '',
  k: null as OfferWindow | null,
  seq: 0,
  denendi: '',
  /** The server's clock minus the device's, ms. */
  skew: 0,
  /** Game time of the wallet's last answer; it allowed the window to start; it told of offers at all. */
  onlineT: NEVER,
  u: false,
  f: false,
  /** Monotonic time of the last tap on the menu's wheel, after which the button is emphasised ("vurgu"). */
  vurguT: NEVER,
};

/** Binds the record to the account ("hesap"); false without one. */
function nyHesap(): boolean {
  const { uid } = CLOUD;
  if (uid !== NY.uid) {
    const { gor, bit } = parseRecord(lsGet(`zq_ny_${uid}`));
    Object.assign(NY, { uid, k: windowFrom(gor, bit), seq: NY.seq + 1, denendi: '' });
    Object.assign(NY, { onlineT: NEVER, u: false, f: false });
  }
  return uid !== '';
}

function setClock(now: unknown): void {
  if (Number.isFinite(now)) NY.skew = finite(now) - wallNow();
}

/** Takes ("al") what the wallet's answer says of the offer. */
export function nyGemsAl({ yeni }: Unchecked<GemsReply>): void {
  nyHesap();
  NY.onlineT = S.time;
  NY.f = isRecord(yeni);
  const { u, now } = fieldsOf<Offers>(yeni);
  NY.u = u === 1;
  setClock(now);
}

/** Takes both offers offline ("çevrimdışı"). */
export function nyCevrimdisi(): void {
  NY.onlineT = NEVER;
}

const nyOnline = (): boolean => S.time >= NY.onlineT && S.time - NY.onlineT < NY_CEVRIM_SN;

/** What both offers need: the server has lately told of them, and the store can sell. */
export const offersOpen = (): boolean => nyHesap() && NY.f && nyOnline() && !BILL.yasak && billReady();

/** The time that is left ("kalan"), ms. */
export const nyKalan = (): number => (NY.k ? NY.k.bit - wallNow() - NY.skew : 0);

/** The discount in percent ("yüzde"), by the store's own prices; 0 for none. */
export const nyYuzde = (): number => discountOf('noads', NY_URUN, PERCENT.least, PERCENT.most);

/** The offer suits ("uygun") this client ("istemci"). */
const nyUygunIstemci = (): boolean => !garage.NOADS && nyYuzde() > 0 && offersOpen();

export const nyAktif = (): boolean => nyHesap() && nyKalan() > 0 && nyUygunIstemci();

/** The badge ("rozet"). */
export const nyRozet = (): string => (nyYuzde() ? withPercent(_L('-%{P}'), nyYuzde()) : '');

/** The product that sells no-ads at this moment. */
export const noAdsProduct = (): string => (nyAktif() ? NY_URUN : 'noads');

async function openWindow(): Promise<void> {
  const reply = await askForWindow(NY, '/noadsyeni');
  const window = windowFrom(reply?.gor, reply?.bit);
  if (!window) return;
  NY.k = window;
  setClock(reply?.now);
  lsSet(`zq_ny_${NY.uid}`, JSON.stringify(window));
}

/** Tries ("dene") to start the window, which only the idle menu may. */
export function nyPostDene(): void {
  if (nyHesap() && NY.u && onScreen('menu') && mayAskForWindow(NY) && nyUygunIstemci() && !nyEngel()) void openWindow();
}
