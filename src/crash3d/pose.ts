/** How a crashing car stands at one moment: all that the drawing needs, in 3D or flat. */

export const REST_POSE = {
  /** `yok` before the start, `otur` while it settles, `bitti` at the end; the rest belong to one timeline each. */
  faz: 'yok' as 'yok' | 'yalpa' | 'yan' | 'takla' | 'carpma' | 'uc' | 'surt' | 'fizik' | 'otur' | 'bitti',
  bitti: false,
  /** Radians; a positive `rot` is nose down. */
  yaw: 0,
  rot: 0,
  roll: 0,
  /** What stands for yaw and roll in a flat picture. */
  sx: 1,
  sy: 1,
  /** Height over the road, m. */
  h: 0,
  /** 0 to 1: flash, smoke, sparks, and the share of the slide that is done. */
  flash: 0,
  duman: 0,
  kivilcim: 0,
  ileri: 0,
  /** 1 in a flip over the nose. */
  dik: 0,
  /** How far the front is crushed, the bonnet's fold in radians, and the number of front wheels that are off. */
  ezil: 0,
  kaput: 0,
  tek: 0,
  /** Of a simulated crash: metres travelled, landings in this step and the hardest, and the tyres' slip in m/s. */
  ileriM: 0,
  temas: 0,
  sid: 0,
  kayma: 0,
};

export type Pose = typeof REST_POSE;

/** A flat car seen from above is never thinner than this. */
const THINNEST = 0.32;

export function flatScale(pose: Pose): void {
  const upright = Math.cos(pose.roll);
  pose.sy = upright < 0 ? Math.min(upright, -THINNEST) : Math.max(upright, THINNEST);
  pose.sx = 1 - 0.28 * Math.abs(Math.sin(pose.yaw));
}

/** Transforms the context so that a side picture shows the pose, about a pivot and with `pxm` units to a metre. */
export function donusum2D(ctx: CanvasRenderingContext2D, pose: Pose, cx: number, cy: number, pxm: number): void {
  ctx.translate(cx, cy - pose.h * pxm);
  if (pose.rot) ctx.rotate(pose.rot);
  ctx.scale(pose.sx, pose.sy);
  ctx.translate(-cx, -cy);
}
