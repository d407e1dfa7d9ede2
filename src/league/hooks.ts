import type { SentSave } from '../account/state';
import type { Point, Rect } from '../core/geometry';
import { hook } from '../core/hook';
import { sayToCome } from '../shell/navigation';

/** The timer at the end of a league match, on every screen. */
export const ligEndTick = hook((): void => {});

/** Whether a league match is ending. */
export const ligEndActive = hook((): boolean => false);

/** Whether the league's end panel holds the race still. */
export const ligEndHold = hook((): boolean => false);

/** Settles a league match after the finish line. */
export const ligEndCross = hook((): void => {});

/** Queues a league match's result for the server. */
export const ligEndQueue = hook((_end: object, _time: number, _waitMs: number): void => {});

/** Whether a prize race's end panel is up. */
export const prizeEndActive = hook((): boolean => false);

/** Settles a prize race after the finish. */
export const prizeEndTick = hook((): void => {});

/** The crew's call ("çağrı") to the league hour. */
export const ligCagriTick = hook((): void => {});

/** Polls for invitations to a match. */
export const invPoll = hook((): void => {});

/** The banner of an invitation to a match. */
export const drawInviteBanner = hook((): void => {});

/** The friends screen. */
export const drawFriends = hook((): void => {});

/** Another player's card. */
export const drawCard = hook((): void => {});

/** Searches for an opponent in the league, or stops searching. */
export const lig3Find = hook(sayToCome);

/** The search for an opponent. */
export const drawLig3Search = hook((): void => {});

/** The question whether to accept a match. */
export const drawLigOnay = hook((): void => {});

/** The warning about a damaged engine before a match. */
export const drawLigDamage = hook((): void => {});

/** A league reward that came late. */
export const drawLigOdulToast = hook((): void => {});

/** Cancels the pending check of a prize race's entry. */
export const prizeSyncCancel = hook((): void => {});

/** Saves at once, so that the server knows the car before a prize race is entered. */
export const prizeSaveProactive = hook((): void => {});

/** Cancels the league match being prepared. */
export const mlLigCancel = hook((): void => {});

/** True while the league's end panel takes every tap. */
export const ligEndPointer = hook((_g: Point): boolean => false);

/** True while a prize race's end panel takes every tap. */
export const prizeEndPointer = hook((_g: Point): boolean => false);

/** Leaves the league's end panel. */
export const ligEndLeave = hook((): void => {});

/** Leaves a prize race's end panel. */
export const prizeEndLeave = hook((): void => {});

/** Gives a prize race up. */
export const prizeForfeit = hook((): void => {});

/** A tap on the warning about damage; true while it is open. */
export const ligDamageTap = hook((_g: Point): boolean => false);

/** True when the search for an opponent takes the tap. */
export const lig3SearchTap = hook((_g: Point): boolean => false);

/** Ends that search. */
export const lig3SearchCancel = hook((): void => {});

/** A tap on the friends screen. */
export const friendsTap = hook((_g: Point): void => {});

/** A tap on another player's card. */
export const cardTap = hook((_g: Point): void => {});

/** Dismisses an invitation. */
export const invAck = hook((_id: string): void => {});

/** The end panel of a league match; true when it was drawn. */
export const drawLigEnd = hook((): boolean => false);

/** The end panel of a prize race; true when it was drawn. */
export const drawPrizeEnd = hook((): boolean => false);

/** Shows the friends screen and loads its list. */
export const frOpen = hook((): void => {});

/** True when an invitation's banner has taken the tap. */
export const invBannerTap = hook((_g: Point): boolean => false);

/** The frame that marks a card during the league hour. */
export const ligCagriCerceve = hook((_r: Rect): void => {});

/** A push has ended, confirmed or not: an entry to a prize race may be waiting for it. */
export const prizeSaveProgress = hook((_confirmed: boolean, _sent: SentSave): void => {});

/** Opens another player's card, by friend code or account; `from` names the way back. */
export const cardOpen = hook((_code: string, _uid: string, _from: string): void => {});

/** Accepts (1) or declines (0) the friend request that an account has made at the time `ts`. */
export const freqRespond = hook((_uid: string, _ok: 0 | 1, _ts: number): void => {});

/** The lobby's panel for prize races. */
export const drawPrizePanel = hook((): void => {});

/** True when that panel has taken the tap. */
export const prizePanelTap = hook((_g: Point): boolean => false);

/** Opens that panel, and asks for the day's terms. */
export const prizePanelOpen = hook(sayToCome);

/** Gives a paid entry back. */
export const prizeCancel = hook((_reason: string): void => {});

/** The room of a prize race. */
export const drawPrizeRoom = hook((): void => {});

/** A tap on that room. */
export const prizeRoomTap = hook((_g: Point): void => {});
