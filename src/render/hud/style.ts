/** What the instruments and overlays of a race have in common. */
import { S } from '../../vehicle/state';

export const GREEN = '#54c47a';
export const YELLOW = '#ffd166';
export const ORANGE = '#ff9f43';
export const RED = '#ff6b6b';
export const DANGER = '#ff5050';
export const ALARM = '#ff4d3f';
export const TEAL = '#4ecdc4';
export const BLUE = '#4ea3cd';
export const PURPLE = '#c86bd8';
export const LIGHT = '#e8eef7';
export const PALE = '#c8d2e0';
export const GREY = '#8593a8';
/** The names of things on the dashboard. */
export const LEGEND = '#a3b0c4';
export const DIM = '#5c6b80';
export const OUTLINE = '#39465c';
export const TRACK = '#232b38';
export const WELL = '#10151f';
export const PANEL_FILL = 'rgba(10,13,19,0.9)';

/** True for half of the time; `rate` is in radians a second. */
export const blink = (rate: number): boolean => Math.sin(rate * S.time) > 0;

/** Swings between 0 and 1. */
export const throb = (rate: number): number => 0.5 + 0.5 * Math.sin(rate * S.time);
