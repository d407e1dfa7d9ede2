import type { Point, Rect } from '../core/geometry';
import { hook } from '../core/hook';

/** Adds what was earned since the last frame to the lifetime statistics. */
export const earnTick = hook((): void => {});

/** Stores the lifetime statistics. */
export const statSave = hook((): void => {});

/** Whether the question for the player's name is on show. */
export const nickAsked = hook((): boolean => false);

/** The account screen. */
export const drawAccount = hook((): void => {});

/** The choice of a profile picture. */
export const drawAvaSel = hook((): void => {});

/** The trophies. */
export const drawTrophies = hook((): void => {});

/** The player's own card. */
export const drawPCard = hook((): void => {});

/** The settings. */
export const drawSettings = hook((): void => {});

/** The card shown while a restart waits for the save. */
export const drawKayitBekle = hook((): void => {});

/** Takes the current balance as the baseline from which earnings count. */
export const earnRebase = hook((): void => {});

/** Whether the device holds the traces of a player from before car ownership. */
export const oyunIziVar = hook((): boolean => false);

/** Notes the trophies that are newly complete, announces them unless `quiet`, and tells how many they are. */
export const trophyCheck = hook((_quiet?: boolean): number => 0);

/** The player's nickname, or the word for a player. */
export const nickName = hook((): string => 'OYUNCU');

/** A tap on the settings; a slider puts its drag into `pointerMap`. */
export const settingsTap = hook((_g: Point, _pointerId?: number): void => {});

/** How far the settings scroll. */
export const setScrollMax = hook((): number => 0);

/** The part of the settings that scrolls. */
export const setViewRect = hook((): Rect => ({ x: 0, y: 0, w: 0, h: 0 }));

/** Whether a point lies in the grid of profile pictures, and the grid can scroll. */
export const avaGridHit = hook((_g: Point): boolean => false);

/** How far that grid scrolls. */
export const avaMaxScroll = hook((): number => 0);

/** A tap on the choice of a profile picture. */
export const avaSelTap = hook((_g: Point): void => {});

/** Whether a point lies in the strip of cars on the player's card. */
export const pcardGarHit = hook((_g: Point): boolean => false);

/** How far that strip scrolls. */
export const pcardGarMaxScroll = hook((): number => 0);

/** A tap on the player's card. */
export const pcardTap = hook((_g: Point): void => {});

/** A tap on the trophies. */
export const trophiesTap = hook((_g: Point): void => {});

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

/** "Cloud, then load": waits for an unsent save, then goes on, or restarts the game. */
export const cloudSonraYukle = hook((then?: () => void): void => then?.());

/** Asks for a message to the makers, and sends it. */
export const feedbackAsk = hook((): void => {});
