import type { Point } from '../core/geometry';
import { hook } from '../core/hook';

/** A tap on the career map or its level list. */
export const levelsTap = hook((_g: Point): void => {});

/** Whether at least six cars of the menu's car park have their pictures. */
export const meetFilled = hook((): boolean => true);

/** The sound of a rev in the car park; there is none yet. */
export const meetRevSfx = hook((): void => {});

/** A sound at the launch of the car park's race, besides that of its cars; there is none yet. */
export const meetDragSfx = hook((): void => {});
