import type { Point } from '../core/geometry';
import { hook } from '../core/hook';

/** A tap on a developer's button that cycles a sound's or an effect's variants. */
export const testButtonTap = hook((_g: Point): boolean => false);
