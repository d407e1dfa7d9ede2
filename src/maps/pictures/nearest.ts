/** What stands between the viewer and the cars. */

import { tiltWithGrade } from '../../render/world/road/roadway';
import { shell } from '../../shell/state';
import { view } from './draw';

/** Further up and down than anything is drawn. */
const REACH = 2000;

/** Leaves a clip round the shapes that `trace` adds to a path. They lean with the road. */
export function clipAround(trace: () => void): void {
  const { ctx } = shell;
  const before = ctx.getTransform();
  tiltWithGrade();
  ctx.beginPath();
  ctx.rect(view.vL - REACH, -REACH, view.vR - view.vL + 2 * REACH, 2 * REACH);
  trace();
  ctx.setTransform(before);
  ctx.clip('evenodd');
}
