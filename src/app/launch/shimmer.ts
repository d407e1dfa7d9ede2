/** The moving water of the loading screen's coast, drawn in the pixels of its picture. */
import { lerp, TAU } from '../../core/math';

const PICTURE = { w: 1408, h: 768, anchorY: 0.4 };
const SEA = { left: 330, top: 250, bottom: 440, outline: 'M330 250H1408V440H760L640 380L560 330L330 300Z' };
const MOON = { x: 1230, top: 262, bottom: 335 };
const BANDS = 14;
const GLINTS = 26;

interface Glint {
  row: number;
  width: number;
  speed: number;
  phase: number;
}

function drawBands(c: CanvasRenderingContext2D, sheen: CanvasGradient, t: number, pixel: number): void {
  c.fillStyle = sheen;
  for (let i = 0; i < BANDS; i++) {
    const nearness = (i + 0.5) / BANDS;
    const drift = Math.sin(t * (0.35 + 0.05 * i) + 1.7 * i) * 40;
    c.globalAlpha = 0.035 + 0.04 * (1 - nearness) * (0.5 + 0.5 * Math.sin(0.9 * t + i));
    c.fillRect(
      SEA.left + drift,
      lerp(SEA.top, SEA.bottom, nearness ** 1.6),
      PICTURE.w - SEA.left,
      Math.max(pixel, 1.2 + 3 * nearness),
    );
  }
}

function drawGlints(c: CanvasRenderingContext2D, glints: Glint[], t: number, pixel: number): void {
  c.fillStyle = 'rgb(235,240,255)';
  for (const { row, width, speed, phase } of glints) {
    const x = MOON.x + Math.sin(2.2 * t * speed + phase) * (14 + 40 * row);
    const w = width * 300 * (0.6 + 0.4 * Math.sin(3.1 * t * speed + phase));
    c.globalAlpha = 0.1 + 0.22 * Math.max(0, Math.sin(2.6 * t * speed + 2 * phase)) * (1 - 0.5 * row);
    c.fillRect(x - w / 2, lerp(MOON.top, MOON.bottom, row), w, Math.max(pixel, 1.1));
  }
}

/** Starts the animation and gives the function that stops it. */
export function loadFxStart(surface: HTMLCanvasElement): () => void {
  const c = surface.getContext('2d');
  if (!c) return () => {};
  const sea = new Path2D(SEA.outline);
  const sheen = c.createLinearGradient(SEA.left, 0, PICTURE.w, 0);
  sheen.addColorStop(0, 'rgba(120,180,220,0)');
  sheen.addColorStop(0.5, 'rgb(150,205,240)');
  sheen.addColorStop(1, 'rgba(120,180,220,0)');
  const glints = Array.from({ length: GLINTS }, () => ({
    row: Math.random(),
    width: 0.02 + 0.05 * Math.random(),
    speed: 0.3 + 0.7 * Math.random(),
    phase: TAU * Math.random(),
  }));

  const step = (now: number) => {
    const { clientWidth: width, clientHeight: height } = surface;
    if (surface.width !== width || surface.height !== height) Object.assign(surface, { width, height });
    const scale = Math.max(width / PICTURE.w, height / PICTURE.h);
    c.clearRect(0, 0, width, height);
    c.save();
    c.setTransform(scale, 0, 0, scale, (width - PICTURE.w * scale) / 2, (height - PICTURE.h * scale) * PICTURE.anchorY);
    c.clip(sea);
    drawBands(c, sheen, now / 1000, 1 / scale);
    drawGlints(c, glints, now / 1000, 1 / scale);
    c.restore();
    frame = requestAnimationFrame(step);
  };
  let frame = requestAnimationFrame(step);
  return () => cancelAnimationFrame(frame);
}
