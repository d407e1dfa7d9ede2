/** Draws a car's mesh in a crash pose, exactly where its side picture stood. Each has a context of its own. */

import { errorText } from '../core/guard';
import { type Job, WAITS } from '../core/job';
import type { Traffic } from '../drive/types/traffic';
import { zyfOto } from '../shell/device';
import { ART_SCALE } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { fromAngles, upright, wrapped } from './body/vectors';
import { CarPainter } from './gl/carPainter';
import { dropContext, type Gl, growCanvas, newPass, openContext } from './gl/context';
import { IDENTITY, kuMat, kuPlM } from './gl/matrices';
import { type CarMesh, PART } from './gl/meshFormat';
import type { Pose } from './pose';
import { kuGlQ } from './view';

/** Where a car is drawn: its x, the ground under it, its scale against the race's usual one, and its traffic record. */
export interface Place {
  gx: number;
  gy: number;
  k: number;
  tr: Traffic | null;
}

export interface ModelOptions {
  /** Metres in a mesh unit. */
  unitM: number;
  /** The x of the body's middle; `ts` is the scale of the side picture. */
  cx(place: Place, ts: number): number;
}

const SUN = [-0.25, 0.85, 0.45];
/** The most pixels in a mesh unit, and the design units in one from which the fine level is drawn. */
const FINEST = 224;
const FINE_FROM = 140;
/** The picture in mesh units: its width, and its reach below the road and above; a car pitched by `steep` needs `tall`. */
const WINDOW = { width: 2.6, below: 0.49, above: 1.41, tall: 2.15, steep: 0.45, wheel: 0.5 };
const HINGE = { x: 0.24, y: 0.17 };
const MOST_ATTEMPTS = 2;
const CANVAS = { width: 640, height: 460 };
const SMALL = { width: 64, height: 46 };

const pass = newPass();
const model = kuMat();
const fold = kuMat();
const turn = upright();

/**
 * The height of the body's middle when it rests on its lowest corner, which is a little rounded. A crushed car has
 * lost that corner, and would hang in the air.
 */
function clearance({ arac }: CarMesh, { roll, yaw, rot, ezil }: Pose): number {
  fromAngles(turn, roll, yaw, -rot);
  const height = arac.ymx - arac.ymn;
  const reach =
    Math.abs(turn[3]) * (arac.xmx - arac.xmn) + Math.abs(turn[4]) * height + Math.abs(turn[5]) * (arac.zmx - arac.zmn);
  return (ezil ? height : Math.max(height, 0.92 * reach)) / 2;
}

/** Sets the pass's scale, and returns the design units in a mesh unit. */
function scalePass({ arac }: CarMesh, place: Place): number {
  const kk = arac.sprPxBirim * place.k * ART_SCALE;
  pass.q = Math.min(kuGlQ(), FINEST / kk);
  pass.k = kk * pass.q;
  return kk;
}

export class CrashCar {
  /** It has thrown, and is not asked again. */
  bozuk = false;
  hata = '';
  /** Set-ups tried since the last release, and those that succeeded; pictures drawn. */
  private dene = 0;
  private kurN = 0;
  private cizN = 0;
  private cv: HTMLCanvasElement | null = null;
  /** The context, from its opening until the painter has it. */
  private gl: Gl | null = null;
  private painter: CarPainter | null = null;

  /** `mesh` gives null until the file has come. */
  constructor(
    private readonly mesh: () => CarMesh | null,
    private readonly options: ModelOptions,
  ) {}

  zayif(): boolean {
    return shell.GQUAL === 'lo' || zyfOto();
  }

  /** A lost context is not repaired: the model stays away until it has been released. */
  private get kayip(): boolean {
    return this.painter?.gl.isContextLost() ?? false;
  }

  hazir(): boolean {
    if (this.kayip || this.zayif()) return false;
    this.painter ??= this.setUp();
    return this.painter?.painted() ?? false;
  }

  /** Builds it ahead, all but its atlas, which `hazir` takes once it has come. */
  *yukle(): Job {
    if (this.painter || this.dene >= MOST_ATTEMPTS || this.zayif() || !this.mesh()) return;
    // To open the context and to take memory for its pictures would each fill a slow device's frame.
    yield WAITS;
    this.gl ??= this.openCanvas(SMALL);
    yield;
    if (this.cv) growCanvas(this.cv, CANVAS.width, SMALL.height);
    yield;
    if (this.cv) growCanvas(this.cv, CANVAS.width, CANVAS.height);
    yield;
    this.painter ??= this.setUp();
    yield;
  }

  private openCanvas(size = CANVAS): Gl | null {
    this.cv = Object.assign(document.createElement('canvas'), size);
    return openContext(this.cv);
  }

  private setUp(): CarPainter | null {
    const mesh = this.mesh();
    if (!mesh || this.dene >= MOST_ATTEMPTS) return null;
    this.dene++;
    const gl = this.gl ?? this.openCanvas();
    this.gl = null;
    try {
      if (!gl) throw new Error('gl yok');
      const { xmn, xmx, ymn, ymx } = mesh.arac;
      const origin = [-(xmn + xmx) / 2, -(ymn + ymx) / 2] as const;
      const painter = new CarPainter(gl, mesh, { label: 'suclu ', grey: [40, 42, 46], origin });
      this.hata = '';
      this.kurN++;
      return painter;
    } catch (error) {
      this.hata = errorText(error);
      if (gl) dropContext(gl);
      return null;
    }
  }

  birak(): void {
    const { painter } = this;
    const gl = painter?.gl ?? this.gl;
    this.painter = this.cv = this.gl = null;
    this.dene = 0;
    painter?.release();
    if (gl) dropContext(gl);
  }

  durum() {
    const { painter, hata, cizN: ciz, kurN: kur, kayip } = this;
    return { gl: painter !== null, tex: painter?.painted() ?? false, hata, ciz, kur, kayip };
  }

  ciz(pose: Pose, place: Place): boolean {
    const { painter, cv, options } = this;
    if (!painter || !cv) return false;
    const kk = scalePass(painter.mesh, place);
    const lift = pose.h / options.unitM;
    const tall = pose.dik || Math.abs(wrapped(pose.rot)) >= WINDOW.steep;
    pass.W = Math.ceil(WINDOW.width * pass.k);
    pass.H = Math.ceil(((tall ? WINDOW.tall : WINDOW.above) + Math.max(0, lift) + WINDOW.below) * pass.k);
    pass.cx = pass.W / 2;
    pass.cy = pass.H - WINDOW.below * pass.k;
    growCanvas(cv, pass.W, pass.H);
    painter.begin(pass, kk < FINE_FROM, SUN);
    painter.set('uCr', pose.ezil);
    kuPlM(model, 0, clearance(painter.mesh, pose) + lift, 0, pose.roll, pose.yaw, -pose.rot, 0, 0, 0);
    if (pose.ezil > 0 || pose.tek) drawCrushed(painter, pose);
    else painter.draw(model, PART.body, PART.bar);
    painter.end(pass, options.cx(place, place.k * ART_SCALE), place.gy);
    this.cizN++;
    return true;
  }

  /** Draws loose front wheel 0 or 1 about a point. */
  cizTeker(place: Place, x: number, y: number, spin: number, i: number): boolean {
    const { painter, cv } = this;
    const part = PART.frontWheels[i];
    const centre = painter?.mesh.merkez[painter.mesh.parca[part]];
    if (!painter || !cv || !centre || !painter.mesh.yuksek.p[part]) return false;
    const { xmn, xmx, ymn, ymx } = painter.mesh.arac;
    const kk = scalePass(painter.mesh, place);
    pass.W = pass.H = Math.max(8, Math.ceil(WINDOW.wheel * pass.k));
    pass.cx = pass.cy = pass.W / 2;
    growCanvas(cv, pass.W, pass.H);
    painter.begin(pass, false, SUN);
    painter.set('uLo', kk < FINE_FROM ? 1 : 0);
    painter.set('uKar', 0.25);
    painter.draw(kuPlM(model, 0, 0, 0, 0, 0, -spin, (xmn + xmx) / 2 - centre[0], centre[1] - (ymn + ymx) / 2, 0), part);
    painter.end(pass, x, y);
    return true;
  }
}

function drawCrushed(painter: CarPainter, { tek, kaput }: Pose): void {
  painter.draw(model, PART.body);
  painter.draw(model, tek ? PART.rearWheels[0] : PART.frontWheels[0], PART.rearWheels[1]);
  painter.movePart(kuPlM(fold, HINGE.x, HINGE.y + 0.02 * kaput, 0, 0, 0, kaput, HINGE.x, HINGE.y, 0));
  painter.draw(model, PART.bonnet);
  painter.movePart(IDENTITY);
  painter.draw(model, PART.bumpers[0], PART.bar);
}
