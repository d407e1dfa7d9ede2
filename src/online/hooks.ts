import type { Point, Rect } from '../core/geometry';
import { hook } from '../core/hook';

/** Asks once whether the one-time update gate is due. */
export const gateSor = hook((): void => {});

/** Keeps a raised one-time gate's time. */
export const gateTick = hook((): void => {});

/** Lowers the one-time gate. */
export const gateRelease = hook((): void => {});

/** Raises or lowers the "hard gate" for apps that are too old. */
export const sertKapiTick = hook((): void => {});

/** Raises or lowers the "maintenance" gate. */
export const bakimTick = hook((): void => {});

/** The screen of the raised "gate". */
export const drawKapi = hook((): void => {});

/** Checks now and then that the server can be reached. */
export const playNetProbe = hook((): void => {});

/** Reads the update manifest, once a launch. */
export const updNagFetch = hook((): void => {});

/** Housekeeping of the inbox. */
export const noteTick = hook((): void => {});

/** The box of players online. */
export const drawOnlineBox = hook((): void => {});

/** The pop-up of an invitation to a room. */
export const drawPinvPopup = hook((): void => {});

/** The what's-new window. */
export const drawWhatsNew = hook((): void => {});

/** Gives the performance log one frame's time. */
export const plogFrame = hook((_ms: number): void => {});

/** Marks the end of a phase of the race frame in the performance log; null starts one. */
export const plap = hook((_phase: string | null): void => {});

/** Sends the race frames that the performance log still holds. */
export const plogFlushIdle = hook((): void => {});

/** The server's time of day at UTC+3. */
export const serverTimeTr = hook((): string => '--:--');

/** Whether the developer's diagnostics are switched on. */
export const diagUiAcik = hook((): boolean => false);
/** The developer's diagnostics, over the picture. */
export const drawDiagOverlay = hook((): void => {});

/** True while a raised gate takes every tap. */
export const gateTap = hook((_g: Point): boolean => false);

/** Whether the panel of players online is open. */
export const onlAcik = hook((): boolean => false);

/** The layout of the panel of players online. */
export const onlRects = hook((): { body: Rect } => ({ body: { x: 0, y: 0, w: 0, h: 0 } }));

/** How far the panel of players online scrolls. */
export const onlMaxScroll = hook((): number => 0);

/** A tap on the panel of players online. */
export const onlTap = hook((_g: Point): boolean => false);

/** The inbox's layout. */
export const noteRects = hook((): { body: Rect } => ({ body: { x: 0, y: 0, w: 0, h: 0 } }));

/** How far the inbox scrolls. */
export const noteMaxScroll = hook((): number => 0);

/** A tap on the inbox; true while it is open. */
export const noteTap = hook((_g: Point): boolean => false);

/** From a message back to the inbox's list, or out of it. */
export const noteBack = hook((): void => {});

/** How far the what's-new window scrolls. */
export const wnewMaxScroll = hook((): number => 0);

/** A tap on the what's-new window; true while it is open. */
export const wnewTap = hook((_g: Point): boolean => false);

/** Whether an invitation's pop-up is on show. */
export const pinvPopupActive = hook((): boolean => false);

/** A tap on an invitation's pop-up; true while it is on show. */
export const pinvPopupTap = hook((_g: Point): boolean => false);

/** Closes the soft update notice. */
export const softKapiKapat = hook((): void => {});

/** Tells the status server that the player is here. */
export const svPing = hook((): void => {});

/** Tells the status server that the player has left. */
export const svBye = hook((): void => {});

/** Opens the question for the player's name again, with the name that the server has refused, and why. */
export const askNameAgain = hook((_name: string, _refusal: string): void => {});

/** Asks for a message to the makers, or for an appeal against the lock, and sends it. */
export const feedbackAsk = hook((): void => {});

/** Whether one of the server's notices covers the menu: inbox, gifts, new cars, an update, the rate prompt. */
export const menuNoticeOpen = hook((): boolean => false);

/** Whether the game services can be linked. */
export const gpgReady = hook((): boolean => false);

/** Starts linking the account to the game services. */
export const gpgLink = hook((): void => {});

/** The question whether to take the linked account over. */
export const gpgDrawConfirm = hook((): void => {});

/** A tap on the question whether to take the linked account over. */
export const gpgConfirmTap = hook((_g: Point): void => {});

/** Whether the settings may still ask for a rating. */
export const rateAyardaGorunur = hook((): boolean => true);

/** Goes to the store's page for a rating. */
export const rateGit = hook((): void => {});

/** Opens the what's-new window with the whole changelog. */
export const wnewOpenAll = hook((): void => {});

/** The number of "unread" messages. */
export const noteOkunmamis = hook((): number => 0);

/** Opens the inbox. */
export const noteOpen = hook((): void => {});

/** The inbox, while it is open. */
export const drawNoteBox = hook((): void => {});

/** The "state" of the update banner; empty while there is none. */
export const updDurum = hook((): string => '');

/** The update banner. */
export const drawUpdNag = hook((): void => {});

/** The update banner's action: apply the update, reload, or open the store. */
export const updNagTap = hook((): void => {});

/** The note for an app that is too old. */
export const drawAabNote = hook((): void => {});

/** True when a tap on the note for an old app has opened the store. */
export const aabNoteTap = hook((_g: Point): boolean => false);

/** The menu's sign-in gate. */
export const glDrawGate = hook((): void => {});

/** A tap on the menu's sign-in gate. */
export const glGateTap = hook((_g: Point): void => {});

/** Opens the what's-new window, once after an update. */
export const wnewCheck = hook((): void => {});

/** Opens the notice about the swapped controls when it is due. */
export const swapnCheck = hook((): void => {});

/** The notice about the swapped controls, while it is open. */
export const drawSwapNot = hook((): void => {});

/** True while the notice about the swapped controls takes every tap. */
export const swapnTap = hook((_g: Point): boolean => false);

/** Opens the notice about an update ("güncel") when it is due. */
export const guncel428Check = hook((): void => {});

/** The notice about an update, while it is open. */
export const drawGuncel428 = hook((): void => {});

/** True while the notice about an update takes every tap. */
export const guncel428Tap = hook((_g: Point): boolean => false);

/** Opens the notice about new ("yeni") cars when it is due. */
export const yeni8nCheck = hook((): void => {});

/** The notice about new cars, while it is open. */
export const drawYeni8n = hook((): void => {});

/** True while the notice about new cars takes every tap. */
export const yeni8nTap = hook((_g: Point): boolean => false);

/** Opens the request for a rating when it is due. */
export const rateCheck = hook((): void => {});

/** The request for a rating, while it is open. */
export const drawRate = hook((): void => {});

/** True while the request for a rating takes every tap. */
export const rateTap = hook((_g: Point): boolean => false);

/** Opens the soft update notice when it is due. */
export const softKapiCheck = hook((): void => {});

/** The soft update notice, while it is open. */
export const drawSoftKapi = hook((): void => {});

/** True while the soft update notice takes every tap. */
export const softKapiTap = hook((_g: Point): boolean => false);
