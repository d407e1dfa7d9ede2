/** What the carousel's and the list's swipes have in common. */

import { monoNow } from '../../core/clock';
import { pointerMap, shell } from '../../shell/state';
import { karHareketAz } from './controls';
import { careerWindowOpen } from './navigation';
import type { Press } from './state';
import { LVW } from './state';

/** So far sideways a press becomes a drag. */
export const SWIPE_FROM = 8;
/** Beyond either end, things follow the finger by this share. */
export const RESISTANCE = 0.35;

/** The share of what is left that a released swipe travels in this frame. */
export const settling = (): number => (karHareketAz() ? 1 : Math.min(1, 12 * shell.FDT));

export function trackSpeed(m: Press, x: number): void {
  const now = monoNow();
  if (now > m.lt) m.vx = 0.5 * m.vx + (0.5 * (x - m.lx)) / (now - m.lt);
  m.lx = x;
  m.lt = now;
}

/** Others may empty `pointerMap` without a lift. */
export const stillDown = (m: Press): boolean => pointerMap.get(m.pid) === m;

export function dropLostPress(): void {
  if (LVW.drag && !stillDown(LVW.drag)) LVW.drag = null;
}

/** Whether the view in which a press began is still on show, with no window over it. */
export const viewStillOpen = (m: Press): boolean =>
  shell.SCREEN === 'levels' && LVW.gor === (m.lv ? 'seviye' : 'kart') && !careerWindowOpen();
