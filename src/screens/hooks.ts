import type { Point } from '../core/geometry';
import { hook } from '../core/hook';

/** The main menu. */
export const drawMenu = hook((): void => {});

/** The career map and its level list. */
export const drawLevels = hook((): void => {});

/** The choice of map. */
export const drawMapSelect = hook((): void => {});

/** The dynamometer. */
export const drawDyno = hook((): void => {});

/** The garage. */
export const drawGarageY = hook((): void => {});

/** Whether the light menu skips drawing this frame. */
export const menuLiteAtla = hook((_now: number): boolean => false);

/** The engine sounds of the menu's car park. */
export const msesTick = hook((): void => {});

/** Lowers the music under the car park's sounds. */
export const msesMusK = hook((): void => {});

/** Makes the car park paint its baked layers anew. */
export const meetRepaint = hook((): void => {});

/** A tap on the main menu. */
export const menuTap = hook((_g: Point): void => {});

/** A tap on the career map or its level list. */
export const levelsTap = hook((_g: Point): void => {});

/** True when the career map takes a touch as a drag, which it puts into `pointerMap`. */
export const karSurukleBasla = hook((_g: Point, _pointerId: number): boolean => false);

/** "Step back": closes one layer of the career screen, if it has one. */
export const karGeriAdim = hook((): boolean => false);

/** Makes the level list open where the player left off. */
export const lvKaldigiYer = hook((): void => {});

/** A tap on the choice of map. */
export const mapSelectTap = hook((_g: Point): void => {});

/** Whether at least six cars of the menu's car park have their pictures. */
export const meetFilled = hook((): boolean => true);

/** The names of the pictures that the car park needs: bases, rims, open hoods. */
export const meetPictures = hook((): string[] => []);

/** Whether the "device's memory is low". */
export const cihazBellekDusuk = hook((): boolean => false);

/** Makes the stage that lowers the music on the main menu (`MUS.mk`), connects it to `out`, and gives it. */
export const msesMusMk = hook((out: AudioNode): AudioNode => out);

/** The sound of a rev in the car park; there is none yet. */
export const meetRevSfx = hook((): void => {});

/** A sound at the launch of the car park's race, besides that of its cars; there is none yet. */
export const meetDragSfx = hook((): void => {});
