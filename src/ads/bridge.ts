/** The way to the ad network, and what is told about it. */

import { ADPREP, ADS_OFF, adInFlight } from '../account/ads';
import { askServer, hasAccount } from '../account/server';
import { EVT } from '../account/state';
import { monoNow, wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { garage } from '../garage/state';
import { type AdBridge, bridges } from '../host/bridges';
import type { AdLogBody } from '../rules/wire/shop';

/** Ad events may repeat, so they have limits of their own, and leave the buffer's end to others. */
const MOST_EVENTS = { ofOneKind: 5, inAll: 20, waiting: 38 };
const AD_EV = { n: new Map<string, number>(), top: 0 };

/** No interstitial is counted, loaded or shown. Rewarded ads stay. */
export const adFree = (): boolean => garage.NOADS || ADS_OFF;

export const pageHidden = (): boolean => Boolean(globalThis.document?.hidden);

/** Whether the bridge has an operation ready ("hazır"). */
export const adHazir = (name: keyof AdBridge): boolean => typeof bridges.ZQADS?.[name] === 'function';

/** Calls an operation; false when it is missing or throws. */
export function tellAds<Name extends keyof AdBridge>(
  name: Name,
  ...args: Parameters<NonNullable<AdBridge[Name]>>
): boolean {
  const operation = bridges.ZQADS?.[name];
  if (!operation) return false;
  return attempt(() => {
    Reflect.apply(operation, bridges.ZQADS, args);
    return true;
  }, false);
}

/** Asks the bridge a question; what is missing or throws is a no. */
export const adsSay = (question: 'ready' | 'rewardedReady' | 'rewardedSsvReady' | 'privacyRequired'): boolean =>
  attempt(() => Boolean(bridges.ZQADS?.[question]?.()), false);

export const adsNative = (): boolean => adsSay('ready');

/** Whether the ad network wants its privacy options offered. */
export const adPrivacyRequired = (): boolean => adsSay('privacyRequired');

/** True when a request was made. */
export function adPrepareRewarded(): boolean {
  if (ADS_OFF || adInFlight() || !tellAds('prepareRewarded')) return false;
  ADPREP.rewT ||= monoNow();
  return true;
}

export function adPrepareInterstitial(): void {
  if (!adFree() && tellAds('prepareInterstitial')) ADPREP.intT ||= monoNow();
}

export function withdrawRequest(kind: 'rewarded' | 'interstitial'): void {
  tellAds('cancelPrepare', kind);
  ADPREP[kind === 'rewarded' ? 'rewT' : 'intT'] = 0;
}

/** The bucket ("kova") of a load request's age. */
export function adPrepKova(requestedAt: number): string {
  if (!requestedAt) return 'p0';
  const age = monoNow() - requestedAt;
  if (age < 10_000) return 'p10';
  return age < 60_000 ? 'p60' : 'pl';
}

export function adEv(name: string): void {
  const key = name.replace(/\W/g, '').slice(0, 16);
  const count = AD_EV.n.get(key) ?? 0;
  if (!key || !EVT.on || EVT.buf.length >= MOST_EVENTS.waiting) return;
  if (count >= MOST_EVENTS.ofOneKind || AD_EV.top >= MOST_EVENTS.inAll) return;
  AD_EV.n.set(key, count + 1);
  AD_EV.top++;
  EVT.buf.push([key, wallNow() - EVT.t0]);
}

/** Tells the server how an ad went. */
export function adLog(tag: string, ok: AdLogBody['ok'], err = ''): void {
  const json: AdLogBody = { tag, ok, err };
  if (hasAccount()) void askServer('/adlog', { json, keepalive: true });
}
