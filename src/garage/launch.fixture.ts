// For tests: launches of the game on a device whose storage, clock and server they control.

import { vi } from 'vitest';
import { CLOUD, GEMS } from '../account/state';
import { middleOf } from '../core/geometry';
import { parseJson } from '../core/json';
import { NAV, shell } from '../shell/state';
import { finishDeal, signedText } from '../shell/storage';
import { buyConfirmTap, confirmRects } from '../shop/buy/dialog';
import { GAR_ALL, GT } from '../vehicle/fitted';
import { vehicle } from '../vehicle/state';
import { restoreActiveCar } from './activeCar';
import { loadDamage } from './damageStore';
import { GFX } from './feedback';
import { loadGarage } from './load';
import { AIRK, CARS_OWN, GTP, garage, NEON, SKIN, SOLD } from './state';

const START = structuredClone({ garage, NEON, AIRK, GEMS, CLOUD });

/** Forgets all that a launch holds in memory, and starts from what is stored. */
export function relaunch(): void {
  for (const map of [GAR_ALL, CARS_OWN, SOLD, GT, GTP, SKIN.own, SKIN.eq]) {
    for (const key of Object.keys(map)) delete map[key];
  }
  const fresh = structuredClone(START);
  Object.assign(garage, fresh.garage);
  Object.assign(NEON, fresh.NEON);
  Object.assign(AIRK, fresh.AIRK);
  Object.assign(GEMS, fresh.GEMS);
  Object.assign(CLOUD, fresh.CLOUD);
  Object.assign(shell, { SCREEN: 'garage', TAMPER: false, GAR_YABANCI: null });
  NAV.length = 0;
  GFX.toast = null;
  vehicle.LOAN = null;
  finishDeal();
  loadGarage();
  loadDamage();
  restoreActiveCar();
}

/** Launches on a device that holds just these entries: texts are stored plain, other values signed. */
export function launchWith(entries: Record<string, string | number | object>): void {
  vi.useFakeTimers();
  vi.stubGlobal('Image', class {});
  shell.GAR_YABANCI = null;
  localStorage.clear();
  for (const [key, value] of Object.entries(entries)) {
    if (typeof value === 'string') localStorage.setItem(key, value);
    else localStorage.setItem(`${key}2`, signedText(key, JSON.stringify(value)));
  }
  relaunch();
}

/** A player who has had the start money and owns a few cars, in `hatch`. */
export function launchPlayer(coins: number, entries: Record<string, string | number | object> = {}): void {
  const cars = { hatch: 1, m2: 1, r34: 1, leon: 1 };
  launchWith({ zq_grant_100k: '1', zq_vecref: '1', zq_money: coins, zq_cars: cars, zq_gar: {}, ...entries });
}

/** Signs in to a server that gives these replies in turn; null is a lost connection. Returns the requests' bodies. */
export function serverReplies(...replies: (object | null)[]): unknown[] {
  const requests: unknown[] = [];
  Object.assign(CLOUD, { uid: 'u1', token: 't1' });
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    requests.push(parseJson(body));
    const reply = replies.shift();
    if (!reply) throw new TypeError('no connection');
    return { ok: true, status: 200, json: async () => reply };
  });
  return requests;
}

/** Lets the replies arrive. */
export const settle = (): Promise<unknown> => vi.advanceTimersByTimeAsync(1);

/** Presses a button of the purchase dialog, after a moment's thought. */
export function answer(button: 'coin' | 'gem' | 'allGems' | 'cancel'): void {
  vi.advanceTimersByTime(500);
  buyConfirmTap(middleOf(confirmRects()[button]));
}
