/** Draws a structure that stands, falls or lies in pieces: its shadow, and its body behind the cars or before them. */

import { errorText } from '../../core/guard';
import { fovZ } from '../../render/camera';
import { laneGroundY, laneOwnS } from '../../render/lanes';
import { currentAir } from '../../render/scenery/air';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { newSurface, tvkSifirla } from '../../shell/surface';
import { KU_GL, sharedContext } from '../gl/context';
import { kuPlTuval } from '../police/renderer';
import { fewEffects, inSight } from '../view';
import { advanceFall, type Collapse, type Fall, type FallingStructure } from './fall';
import type { CollapseMesh, CollapsePart } from './format';
import { CollapsePainter, type CollapsePass, type Look, SHADOW } from './painter';
import type { RigidPart } from './rigid';
import { LANES } from './shader';

/** The finest a picture gets, and the size that the shared canvas is given, for the fine and the coarse level. */
const FINE = { q: 2, w: 1024, h: 640 };
const COARSE = { q: 1.1, w: 640, h: 384 };
const LARGEST_BOX = { w: 4000, h: 3000 };
const MARGIN = 3;

export const yk3Lo = (): boolean => fewEffects() || shell.GQUAL === 'lo';

export interface Point2 {
  x: number;
  y: number;
}

/** Where a point is drawn, whose anchor stands at `anchorX`. */
export function yk3Proj(out: Point2, anchorX: number, horizon: number, x: number, h: number, z: number): Point2 {
  const lane = LANES.middle - z / LANES.width;
  const metre = PXM * laneOwnS(lane);
  out.x = anchorX + x * metre;
  out.y = laneGroundY(lane, horizon) - h * metre;
  return out;
}

/** The body of some parts, or their shadow, and where it lies in the race's picture. */
export interface CollapseView extends CollapsePass, Point2 {
  shadow: boolean;
  shows(part: CollapsePart): boolean;
  /** It lies before the cars: it is only kept, for `drawKept`. */
  later: boolean;
  left: number;
  above: number;
}

export const newView = (
  shadow: boolean,
  shows: (part: CollapsePart) => boolean = () => true,
  later = false,
): CollapseView => ({
  ...{ shadow, shows, later, left: 0, above: 0 },
  ...{ W: 0, H: 0, top: 0, x: 0, y: 0, q: 1 },
});

const corner: Point2 = { x: 0, y: 0 };
const box = { l: 0, r: 0, t: 0, b: 0 };

function coverPart({ c, R, p: { e } }: RigidPart, anchorX: number, horizon: number, shadow: boolean): void {
  for (let bits = 0; bits < 8; bits++) {
    const [a, b, d] = [bits & 1 ? e[0] : -e[0], bits & 2 ? e[1] : -e[1], bits & 4 ? e[2] : -e[2]];
    let x = c[0] + R[0] * a + R[3] * b + R[6] * d;
    let y = c[1] + R[1] * a + R[4] * b + R[7] * d;
    let z = c[2] + R[2] * a + R[5] * b + R[8] * d;
    if (shadow) {
      y = Math.max(0, y);
      x += y * SHADOW.x;
      z += y * SHADOW.z;
      y = 0;
    }
    yk3Proj(corner, anchorX, horizon, x, y, z);
    box.l = Math.min(box.l, corner.x);
    box.r = Math.max(box.r, corner.x);
    box.t = Math.min(box.t, corner.y);
    box.b = Math.max(box.b, corner.y);
  }
}

function copyTo(
  ctx: CanvasRenderingContext2D,
  from: HTMLCanvasElement,
  { W, H, left, above, q }: CollapseView,
  row: number,
): void {
  ctx.drawImage(from, 0, row, W, H, left, above, W / q, H / q);
}

/** A structure of one kind: its mesh, its fall, and its renderer once that is made. */
export class CollapseScene {
  /** It is switched on. */
  on = true;
  mesh: CollapseMesh | null = null;
  /** The last error. */
  hata = '';
  private painter: CollapsePainter | null = null;
  /** What is to be drawn before the cars, and where it waits. */
  private kept: CollapseView | null = null;
  private keptOf: Collapse | null = null;
  private shelf: HTMLCanvasElement | null = null;
  /** The generations of the context in which the renderer was made, and in which that failed. */
  private gen = -1;
  private hataGen = -2;

  constructor(
    private readonly fall: Fall,
    readonly look: Look,
    private readonly label: string,
  ) {}

  ready(): boolean {
    return this.on && this.painter !== null && this.gen === KU_GL.kurN && sharedContext() !== null;
  }

  /** Builds the renderer, at most once in each generation of the context. */
  build(): boolean {
    if (this.ready()) return true;
    const gl = this.on ? sharedContext() : null;
    if (!gl || this.hataGen === KU_GL.kurN || !this.mesh) {
      if (!gl) this.hata = 'gl yok';
      else if (!this.mesh) this.hata = 'veri yok';
      return false;
    }
    try {
      this.painter = new CollapsePainter(gl, this.mesh, this.look, this.label);
    } catch (error) {
      this.fail(error);
      return false;
    }
    this.gen = KU_GL.kurN;
    this.hata = '';
    KU_GL.tenants.add(() => this.release());
    const { w, h } = yk3Lo() ? COARSE : FINE;
    kuPlTuval(w, h);
    return true;
  }

  /** Until the context is made anew, its strips are drawn instead. */
  fail(error: unknown): void {
    this.hata = errorText(error);
    this.hataGen = KU_GL.kurN;
    if (sharedContext()) this.painter?.release();
    this.painter = null;
  }

  release(): void {
    if (this.gen === KU_GL.kurN) this.painter?.release();
    this.painter = this.kept = this.keptOf = null;
    tvkSifirla(this.shelf);
    this.shelf = null;
    this.gen = -1;
    this.hataGen = -2;
  }

  advance(y: FallingStructure): Collapse | null {
    return this.mesh && advanceFall(this.fall, y, this.mesh, yk3Lo());
  }

  /** Chooses a view's size and place; false if there is nothing to draw, or too much. */
  private frame(view: CollapseView, K: Collapse, anchorX: number, horizon: number, canvas: HTMLCanvasElement): boolean {
    box.l = box.t = Infinity;
    box.r = box.b = -Infinity;
    for (const b of K.B) if (view.shows(b.p)) coverPart(b, anchorX, horizon, view.shadow);
    view.left = Math.floor(box.l - MARGIN);
    view.above = Math.floor(box.t - MARGIN);
    const w = Math.ceil(box.r + MARGIN) - view.left;
    const h = Math.ceil(box.b + MARGIN) - view.above;
    if (!(w > 0 && h > 0 && w <= LARGEST_BOX.w && h <= LARGEST_BOX.h)) return false;

    const { ctx, DW } = shell;
    const onScreen = (ctx.canvas.width / DW || 1) * fovZ();
    const most = (K.lo ? COARSE : FINE).q;
    view.q = Math.max(0.3, Math.min(most, onScreen, (canvas.width - 2) / w, (canvas.height - 2) / h));
    view.W = Math.min(canvas.width, Math.ceil(w * view.q));
    view.H = Math.min(canvas.height, Math.ceil(h * view.q));
    view.x = (anchorX - view.left) * view.q;
    view.y = (horizon - view.above) * view.q;
    return true;
  }

  /**
   * Draws views one over another; false if one of them cannot be drawn. To copy from the shared canvas takes longer than
   * to draw into it, so all that have room in it are copied at once.
   */
  draw(K: Collapse, anchorX: number, horizon: number, views: readonly CollapseView[]): boolean {
    const { painter } = this;
    const canvas = KU_GL.cv;
    if (this.keptOf === K) this.kept = null;
    if (!painter || !canvas) return false;
    let seen = false;
    for (const view of views) {
      if (!this.frame(view, K, anchorX, horizon, canvas)) return false;
      seen ||= inSight(view.left + view.W / view.q / 2, view.W / view.q / 2);
    }
    // A structure is asked for as soon as its sign comes into view.
    if (!seen) return true;

    let copied = 0;
    let top = canvas.height;
    for (let i = 0; i < views.length; i++) {
      const view = views[i];
      if (top + view.H > canvas.height) {
        for (; copied < i; copied++) this.copy(K, canvas, views[copied]);
        painter.begin(K.lo, currentAir());
        top = 0;
      }
      view.top = top;
      top += view.H;
      painter.aim(view, PXM, view.shadow);
      for (const b of K.B) if (view.shows(b.p)) painter.draw(b);
    }
    painter.end();
    for (; copied < views.length; copied++) this.copy(K, canvas, views[copied]);
    return true;
  }

  private copy(K: Collapse, canvas: HTMLCanvasElement, view: CollapseView): void {
    if (view.later) this.keep(K, canvas, view);
    else copyTo(shell.ctx, canvas, view, view.top);
  }

  private keep(K: Collapse, canvas: HTMLCanvasElement, view: CollapseView): void {
    const { W, H, top } = view;
    if (!this.shelf || this.shelf.width < W || this.shelf.height < H) {
      tvkSifirla(this.shelf);
      this.shelf = newSurface(canvas.width, canvas.height).canvas;
    }
    const c = this.shelf.getContext('2d');
    c?.clearRect(0, 0, W, H);
    c?.drawImage(canvas, 0, top, W, H, 0, 0, W, H);
    this.kept = view;
    this.keptOf = K;
  }

  /** Draws what was kept in this frame. */
  drawKept(K: Collapse): void {
    const { kept, keptOf, shelf } = this;
    if (kept && shelf && keptOf === K) copyTo(shell.ctx, shelf, kept, 0);
  }
}
