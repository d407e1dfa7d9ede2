/** Draws a structure that stands, falls or lies in pieces: its shadow, and its body behind the cars or before them. */

import { errorText } from '../../core/guard';
import { fovZ } from '../../render/camera';
import { laneGroundY, laneOwnS } from '../../render/lanes';
import { currentAir } from '../../render/scenery/air';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { KU_GL, sharedContext } from '../gl/context';
import { kuPlTuval } from '../police/renderer';
import { fewEffects } from '../view';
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

/** What `collapse` picks of the parts. */
export type Choice = (part: CollapsePart) => boolean;
const ALL: Choice = () => true;

const corner: Point2 = { x: 0, y: 0 };
const box = { l: 0, r: 0, t: 0, b: 0 };
const pass: CollapsePass = { W: 0, H: 0, x: 0, y: 0, q: 1 };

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

/** A structure of one kind: its mesh, its fall, and its renderer once that is made. */
export class CollapseScene {
  /** It is switched on. */
  on = true;
  mesh: CollapseMesh | null = null;
  /** The last error. */
  hata = '';
  private painter: CollapsePainter | null = null;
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
    this.painter = null;
    this.gen = -1;
    this.hataGen = -2;
  }

  advance(y: FallingStructure): Collapse | null {
    return this.mesh && advanceFall(this.fall, y, this.mesh, yk3Lo());
  }

  /** Draws the chosen parts, or their shadow; false if nothing can be drawn. */
  draw(K: Collapse, anchorX: number, horizon: number, shadow: boolean, chosen = ALL): boolean {
    const { painter } = this;
    const canvas = KU_GL.cv;
    if (!painter || !canvas) return false;
    box.l = box.t = Infinity;
    box.r = box.b = -Infinity;
    for (const b of K.B) if (chosen(b.p)) coverPart(b, anchorX, horizon, shadow);
    const x0 = Math.floor(box.l - MARGIN);
    const y0 = Math.floor(box.t - MARGIN);
    const w = Math.ceil(box.r + MARGIN) - x0;
    const h = Math.ceil(box.b + MARGIN) - y0;
    if (!(w > 0 && h > 0 && w <= LARGEST_BOX.w && h <= LARGEST_BOX.h)) return false;

    const { ctx, DW } = shell;
    const onScreen = (ctx.canvas.width / DW || 1) * fovZ();
    const most = (K.lo ? COARSE : FINE).q;
    pass.q = Math.max(0.3, Math.min(most, onScreen, (canvas.width - 2) / w, (canvas.height - 2) / h));
    pass.W = Math.min(canvas.width, Math.ceil(w * pass.q));
    pass.H = Math.min(canvas.height, Math.ceil(h * pass.q));
    pass.x = (anchorX - x0) * pass.q;
    pass.y = (horizon - y0) * pass.q;
    painter.begin(pass, PXM, shadow, K.lo, currentAir());
    for (const b of K.B) if (chosen(b.p)) painter.draw(b);
    painter.end();
    ctx.drawImage(canvas, 0, 0, pass.W, pass.H, x0, y0, pass.W / pass.q, pass.H / pass.q);
    return true;
  }
}
