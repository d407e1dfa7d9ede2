import type { Point } from '../core/geometry';
import { hook } from '../core/hook';

/** Whether the question for the player's name is on show. */
export const nickAsked = hook((): boolean => false);

/** The account screen. */
export const drawAccount = hook((): void => {});

/** A tap on the account screen. */
export const accountTap = hook((_g: Point, _pointerId: number): void => {});

/** A finger has moved: leaving the delete button cancels its hold. */
export const accSilMove = hook((_event: PointerEvent): void => {});

/** A finger has lifted: its hold on the delete button ends. */
export const accSilBirak = hook((_event: PointerEvent): void => {});

/** Closes the window about deleting the account. */
export const accSilKapat = hook((): void => {});

/** The back button on the consent overlay; true when it answered a step. */
export const onayGeri = hook((): boolean => false);

/** Asks for a message to the makers, and sends it. */
export const feedbackAsk = hook((): void => {});
