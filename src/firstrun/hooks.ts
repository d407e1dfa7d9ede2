import type { Point, Rect } from '../core/geometry';
import { hook } from '../core/hook';

/** Whether a stored flag of the first run is set. */
export const onbFlag = hook((_key: string): boolean => true);

/** The tutorial's step; on the menu it decides what a new player meets next. */
export const onbTick = hook((_dt: number): void => {});

/** Whether the tutorial holds time still. */
export const onbFrozen = hook((): boolean => false);

/** The mentor's ("usta") timer and his watch on the engine's heat. */
export const ustaTick = hook((_dt: number): void => {});

/** The daily reward. */
export const drawDaily = hook((): void => {});

/** The invitation screen. */
export const drawInvite = hook((): void => {});

/** The choice of the first car. */
export const drawStarter = hook((): void => {});

/** The choice of the shift pattern. */
export const drawShiftSel = hook((): void => {});

/** The film of the new car. */
export const drawIntro = hook((): void => {});

/** Whether the player has yet to choose the first car. */
export const starterPending = hook((): boolean => false);

/** A new drive begins: the mentor (usta) may give tips again. */
export const ustaResetRun = hook((): void => {});

/** The mentor's tip at the start of a level. */
export const ustaLevelStart = hook((): void => {});

/** The running level is lost, for this reason. */
export const ustaOnFail = hook((_reason: string): void => {});

/** A level is won: its failures are forgotten. */
export const ustaOnDone = hook((_chapterKey: string, _idx: number): void => {});

/** The class of a failure's text. */
export const ustaFailClass = hook((_reason: string): string => 'other');

/** Times the hint that points to reverse gear. */
export const rgiTick = hook((_dt: number): void => {});

/** Whether the active car's engine is cooled by air. */
export const airCooled = hook((): boolean => false);

/** Grey puffs in the engine panel. */
export const puff = hook((_count: number): void => {});

/** Over a race: the tutorial, the coach's arrow, the hint to reverse, and the mentor. */
export const drawOnb = hook((): void => {});
export const drawCoach = hook((): void => {});
export const drawGeriIpucu = hook((): void => {});
export const drawUsta = hook((): void => {});
/** Whether the top bar offers to try again, and where. */
export const retryBtnOn = hook((): boolean => false);
export const retryBtn = hook((): Rect => ({ x: 0, y: 0, w: 0, h: 0 }));

/** A tap on the choice of the first car. */
export const starterTap = hook((_g: Point): void => {});

/** A tap on the choice of the shift pattern. */
export const shiftSelTap = hook((_g: Point): void => {});

/** A tap on the film. */
export const introTap = hook((_g: Point): void => {});

/** Ends the film, silences it and goes to the menu. */
export const introEnd = hook((): void => {});

/** A tap on the daily reward. */
export const dailyTap = hook((_g: Point): void => {});

/** A tap on the invitation screen. */
export const inviteTap = hook((_g: Point): void => {});

/** True when a tap has dismissed the mentor's bubble. */
export const ustaTap = hook((_g: Point): boolean => false);

/** Ends the tutorial. */
export const onbSkip = hook((): void => {});

/** Whether the top bar offers to skip the training. */
export const skipBtnOn = hook((): boolean => false);

/** Opens the first lessons and leaves the training. */
export const skipTraining = hook((): void => {});

/** Starts the tutorial. */
export const onbStart = hook((_replay: boolean): void => {});

/** On the menu: the mentor suggests the paddles, once. */
export const paddleNagCheck = hook((): void => {});

/** The setting that silences the mentor. */
export const ustaSetOff = hook((_off: boolean): void => {});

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
