/** What all drawing of a route map shares during one frame. */

import { HORIZON, OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { view } from '../pictures/draw';
import { dulled, isDark, SNOW } from '../pictures/mode';
import type { PictureStore } from '../pictures/store';
import { type Course, isTransition, newSection, type Section } from './course';

export const stage = {
  /** The camera's scroll, design units. */
  px: 0,
  /** Lamps are lit, at night and in winter. */
  night: false,
  /** Snow lies on all that faces up. */
  winter: false,
  /** A sprite is being painted: it takes the tint of rain and overcast when it is done. */
  baking: false,
  store: null! as PictureStore,
};

export function takeLight(store: PictureStore): void {
  stage.store = store;
  stage.night = isDark(store.mode);
  stage.winter = store.mode === 'w';
}

/** The colour for the light of the stage. */
export function ink(day: string, night: string): string {
  if (stage.night) return night;
  return stage.store.mode === 'd' && !stage.baking && day.startsWith('#') ? dulled(day) : day;
}

/** The same for what lies level, which snow covers. */
export const levelInk = (day: string, night: string): string => (stage.winter ? SNOW : ink(day, night));

/** Where a run distance stands on the road's plane, and the reverse. */
export const xOf = (metre: number): number => metre * PXM - stage.px + OWN_X;
export const metreAt = (x: number): number => (x + stage.px - OWN_X) / PXM;

/** A region and the part of the view that it takes. */
export interface Span extends Section {
  xa: number;
  xb: number;
}

const MOST_SECTIONS = 8;

/** The regions in view, left to right: the first `n` of the pool. */
export const visible = {
  n: 0,
  spans: Array.from({ length: MOST_SECTIONS }, (): Span => ({ ...newSection(), xa: 0, xb: 0 })),
};

/** Lists the regions in view. */
export function bolumler(course: Course): void {
  visible.n = 0;
  let metre = metreAt(view.vL);
  for (let walked = 0; walked < MOST_SECTIONS; walked++) {
    const span = visible.spans[visible.n];
    course.bolum(metre, span);
    span.xa = Math.max(view.vL, xOf(span.a));
    span.xb = Math.min(view.vR, xOf(span.b));
    if (span.xb > span.xa && !isTransition(span.tip)) visible.n++;
    if (span.b >= metreAt(view.vR)) return;
    metre = span.b + 0.01;
  }
}

/** Further above and below the horizon than any camera sees. */
const SPAN_REACH = 2000;

/** Whether a region leaves some of the view to another section. */
export const sharesView = ({ xa, xb }: Span): boolean => xa > view.vL || xb < view.vR;

export function clipBetween(from: number, to: number, ctx = shell.ctx): void {
  ctx.beginPath();
  ctx.rect(from, HORIZON - SPAN_REACH, to - from, 2 * SPAN_REACH);
  ctx.clip();
}
