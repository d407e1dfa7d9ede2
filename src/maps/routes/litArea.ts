/**
 * Where the night's light layer holds anything: in each strip of its canvas, the rows from the first light to the last.
 * Most of the layer is dark, and to erase or copy a dark pixel costs as much as any other.
 */

/** Pixels. */
const STRIP = 16;
/** What a filter spreads a light by, and what rounding may take from it. */
const MARGIN = 2;
/** One more copy costs about as much as so many pixels. */
const COPY_COST = 1000;

const lit = { strips: 0, top: [] as number[], bottom: [] as number[] };

/** A rectangle of the canvas: strips across, rows down. */
const area = { first: 0, end: 0, top: 0, bottom: 0 };

/** All is dark, on a canvas of that width. */
export function darken(width: number): void {
  lit.strips = Math.ceil(width / STRIP);
  lit.top.length = lit.bottom.length = lit.strips;
  lit.top.fill(Infinity);
  lit.bottom.fill(-Infinity);
}

/** Takes what a rectangle covers on a canvas of `scale` times the size that `m` is for. */
function takeArea({ a, b, c, d, e, f }: DOMMatrix, scale: number, x: number, y: number, w: number, h: number): void {
  const left = scale * (a * x + c * y + e + Math.min(0, c * h)) - MARGIN;
  const top = scale * (b * x + d * y + f + Math.min(0, b * w)) - MARGIN;
  area.first = Math.max(0, Math.floor(left / STRIP));
  area.end = Math.min(lit.strips, Math.ceil((left + scale * (a * w + Math.abs(c * h)) + 2 * MARGIN) / STRIP));
  area.top = Math.floor(top);
  area.bottom = Math.ceil(top + scale * (d * h + Math.abs(b * w)) + 2 * MARGIN);
}

/** Notes that something shines in a rectangle. */
export function lightUp(m: DOMMatrix, scale: number, x: number, y: number, w: number, h: number): void {
  takeArea(m, scale, x, y, w, h);
  for (let i = area.first; i < area.end; i++) {
    lit.top[i] = Math.min(lit.top[i], area.top);
    lit.bottom[i] = Math.max(lit.bottom[i], area.bottom);
  }
}

/** Whether anything may shine in a rectangle. */
export function isLit(m: DOMMatrix, scale: number, x: number, y: number, w: number, h: number): boolean {
  takeArea(m, scale, x, y, w, h);
  for (let i = area.first; i < area.end; i++) {
    if (lit.bottom[i] > area.top && lit.top[i] < area.bottom) return true;
  }
  return false;
}

/** Draws what shines between two rows of the layer's canvas, `k` times as large. */
export function drawLit(ctx: CanvasRenderingContext2D, canvas: HTMLCanvasElement, k: number, top: number, end: number) {
  for (let i = 0; i < lit.strips; ) {
    const first = i;
    let from = end;
    let to = top;
    // Strips are copied together as long as that costs less than apart.
    for (; i < lit.strips; i++) {
      const joinedFrom = Math.min(from, Math.max(top, lit.top[i]));
      const joinedTo = Math.max(to, Math.min(end, lit.bottom[i]));
      const own = Math.max(0, Math.min(end, lit.bottom[i]) - Math.max(top, lit.top[i]));
      const apart = (i - first) * Math.max(0, to - from) + own + COPY_COST / STRIP;
      if (i > first && (i + 1 - first) * (joinedTo - joinedFrom) > apart) break;
      from = joinedFrom;
      to = joinedTo;
    }
    if (to <= from) continue;
    ctx.save();
    ctx.beginPath();
    ctx.rect(k * STRIP * first, k * from, k * STRIP * (i - first), k * (to - from));
    ctx.clip();
    ctx.drawImage(canvas, 0, 0, k * canvas.width, k * canvas.height);
    ctx.restore();
  }
}
