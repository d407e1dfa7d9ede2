/** Lists that a finger or the mouse wheel scrolls, and that take a touch without travel as a tap. */
import type { Point } from '../../core/geometry';
import { clamp } from '../../core/math';
import { pointerMap, shell } from '../state';

const TAP_TRAVEL = 8;
const WHEEL_LINE = 18;

export interface ScrolledList {
  /** The kind of its drag. */
  type: string;
  offset(): number;
  scrollTo(offset: number): void;
  tap?(g: Point): void;
  sideways?: boolean;
  /** Whether a touch that the system has cancelled still taps. */
  tapsOnCancel?: boolean;
  /** Whether it stands still until the finger has left the reach of a tap. */
  waitsForTravel?: boolean;
}

/** The two functions of a list whose offset is a record's field and runs from 0 to `most()`. */
export function offsetIn<K extends string>(
  record: Record<K, number>,
  field: K,
  most: () => number,
): Pick<ScrolledList, 'offset' | 'scrollTo'> {
  return {
    offset: () => record[field],
    scrollTo(offset) {
      record[field] = clamp(offset, 0, Math.max(0, most()));
    },
  };
}

/** Gives a list to a finger until it lifts. Like `wheelList`, it answers that the input is used up. */
export function grabList(list: ScrolledList, from: Point, pointerId: number, canScroll = true): true {
  const { SCREEN } = shell;
  const startOffset = list.offset();
  let latest = from;
  let moved = false;
  pointerMap.set(pointerId, {
    type: list.type,
    move(g) {
      const travel = list.sideways ? from.x - g.x : from.y - g.y;
      latest = g;
      moved ||= Math.abs(travel) > TAP_TRAVEL;
      if (canScroll && (moved || !list.waitsForTravel)) list.scrollTo(startOffset + travel);
    },
    release(up) {
      // Another screen may have come while the finger was down.
      if (!moved && (up || list.tapsOnCancel) && shell.SCREEN === SCREEN) list.tap?.(latest);
    },
  });
  return true;
}

export function wheelList(list: ScrolledList, event: WheelEvent, pageHeight: number): true {
  event.preventDefault();
  list.scrollTo(list.offset() + event.deltaY * [1, WHEEL_LINE, pageHeight][event.deltaMode]);
  return true;
}
