import type { Point } from '../core/geometry';
import { hook } from '../core/hook';

/** The daily reward. */
export const drawDaily = hook((): void => {});

/** The invitation screen. */
export const drawInvite = hook((): void => {});

/** A tap on the daily reward. */
export const dailyTap = hook((_g: Point): void => {});

/** A tap on the invitation screen. */
export const inviteTap = hook((_g: Point): void => {});

/** Refreshes the daily reward's state, when that is due or forced. */
export const dailyFetch = hook((_force = false): void => {});

/** Whether the daily reward's "gate is open": the opening sync is over, or has taken too long. */
export const dailyKapiAcik = hook((): boolean => true);

/** The surprise box of an invitation's reward. */
export const giftDraw = hook((): void => {});

/** True while that box takes every tap. */
export const giftTap = hook((_g: Point): boolean => false);

/** Opens the invitation screen. */
export const refOpen = hook((): void => {});
