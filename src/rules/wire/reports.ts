/** What the game reports: events, its speed, and the player's own words. */

import { type Static, Type } from '@sinclair/typebox';
import { Build, Text, Uid } from './common';

export const EventsBody = Type.Object({
  /** The id of this launch. */
  sid: Text(32),
  uid: Type.Optional(Type.Union([Uid, Type.Null()])),
  vc: Build,
  taps: Type.Number(),
  sec: Type.Number(),
  /** Each event's key, and its time since the start in ms. */
  evs: Type.Array(Type.Tuple([Text(64), Type.Number()]), { maxItems: 64 }),
});
export type EventsBody = Static<typeof EventsBody>;

/** The mean and the longest frame in ms, and their number; the rest of a report is kept as it comes. */
export const PerformanceBody = Type.Object({ avg: Type.Number(), mx: Type.Number(), n: Type.Number() });
export type PerformanceBody = Static<typeof PerformanceBody>;

export const FeedbackBody = Type.Object({
  txt: Type.String({ minLength: 3, maxLength: 400 }),
  vc: Type.Optional(Build),
  apk: Type.Optional(Type.Union([Build, Type.Null()])),
  model: Type.Optional(Text(200)),
});
export type FeedbackBody = Static<typeof FeedbackBody>;
