import type { Point, Rect } from '../core/geometry';
import { hook } from '../core/hook';
import { MPL } from '../drive/netRace';
import type { ResultRow } from './state';

/** The host sends the room's configuration. */
export const mpCfgSend = hook((): void => {});

/** A segment of the room screen's map selector. */
export const rmMapRect = hook((_index: number): Rect => ({ x: 0, y: 0, w: 0, h: 0 }));

/** Lets the car roll out after the player's finish. */
export const mprFinCoast = hook((): void => {});

/** Follows the opponent after the own finish. */
export const mprSpectateOther = hook((_dt: number): void => {});

/** Removes the room's bots. */
export const mpBotClear = hook((): void => {});

/** Forgets the room's series. */
export const mpSeriesReset = hook((): void => {});

/** The lobby. */
export const drawMpLobby = hook((): void => {});

/** The room. */
export const drawMpRoom = hook((): void => {});

/** The ghost race's screen. */
export const drawGhost = hook((): void => {});

/** The host's question whether to start. */
export const drawRStart = hook((): void => {});

/** The host's question whether to remove a player. */
export const drawKickBox = hook((): void => {});

/** The room's box about cars over the limit. */
export const drawOverBox = hook((): void => {});

/** The countdown before an idle player is sent out. */
export const drawLbi = hook((): void => {});

/** The networked race's step, last in the physics step. */
export const mprTick = hook((_dt: number): void => {});

/** The lobby's list of rooms. */
export const mpRoomsBody = hook((): Rect => ({ x: 0, y: 0, w: 0, h: 0 }));

/** How far that list scrolls. */
export const mpRoomsMaxScroll = hook((): number => 0);

/** A tap on the lobby. */
export const mpLobbyTap = hook((_g: Point): void => {});

/** A tap on the room. */
export const mpRoomTap = hook((_g: Point): void => {});

/** A tap on the ghost race's screen. */
export const ghostTap = hook((_g: Point): void => {});

/** "Result phase": the player has finished a networked race or is eliminated. */
export const mpSonucFaz = hook((): boolean => false);

/** Whether the result may not be left yet. */
export const mpMenuKilit = hook((): boolean => false);

/** Leaves the result by the menu button. */
export const mpSonucMenuCik = hook((): void => {});

/** Votes for a rematch. */
export const mpRematchTap = hook((): void => {});

/** Goes from the result to the lobby. */
export const mpLobiTap = hook((): void => {});

/** Ends the race view and returns to where the race came from. */
export const mpBackToLobby = hook((): void => {});

/** Leaves the room for the lobby. */
export const mpRoomLeave = hook((): void => {});

/** Stops searching and returns to the menu. */
export const mpHubExit = hook((): void => {});

/** The banner of a weak or lost link. */
export const drawMpNetWarning = hook((): void => {});

/** A racer's colour on the results board. */
export const mpSonucRenk = hook((colour: string): string => colour);

/** The results: finishers, then those still racing, then the eliminated. */
export const mpRanking = hook((): ResultRow[] => []);

/** Places the two result buttons under a board. */
export const mpSonucBtnYerles = hook((_x: number, _y: number, _w: number, _h: number): void => {});

/** Draws one of them. */
export const mpSonucBtnCiz = hook(
  (_r: Rect, _label: string, _colour: string, _active: boolean, _progress: number): void => {},
);

/** Whether the finished board may be left for the lobby. */
export const mpLobiHazir = hook((): boolean => false);

/** The votes for a rematch, out of all voters. */
export const remSayac = hook((): string => '');

/** The tournament's points, in room order. */
export const mpTourStr = hook((): string => '');

/** The series' wins, in room order. */
export const mpSeriesStr = hook((): string => '');

/** Chooses the car whose ghost leaderboard is shown first. */
export const ghlbCarDefault = hook((): void => {});

/** Fetches the best ghosts of the chosen distance. */
export const ghostTopFetch = hook((): void => {});

/** Whether the player hosts a room and the own car is over its rating limit. */
export const mpHostOverLim = hook((): boolean => false);

/** Asks again for a payout that a closed or offline game has left behind. */
export const mpPayoutRetry = hook((): void => {});

/** Goes to the lobby and joins the room of an invitation, unless that has run out. */
export const mpInviteJoin = hook((_room: string, _pw: string, _until: number): void => {});

/** Announces a refused ("ret") join in the lobby. */
export const mpRetDuyur = hook((text: string): void => {
  Object.assign(MPL, { err: text, joinRejected: true });
});
