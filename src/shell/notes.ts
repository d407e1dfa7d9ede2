/**
 * A 2D context that paints nothing: it notes what is drawn on it, and whether that differs from the last time. So a part of
 * the screen tells by its drawing itself when its picture is out of date, and nobody has to list what it depends on.
 */
import { cached } from './cache';
import { shell } from './state';
import { newSurface, revisionOf, withContext } from './surface';

type Context = CanvasRenderingContext2D;

/** What drawing code can read back: the transform, and the properties that it has set. */
interface State extends Record<string, unknown> {
  a: number;
  b: number;
  c: number;
  d: number;
  e: number;
  f: number;
}

const START: State = { a: 1, b: 0, c: 0, d: 1, e: 0, f: 0 };
/** It stands in place of the number of values where a property is set. */
const IS_SET = -1;

/** The notes that are being taken: names, numbers of values and values; how far they have come, and whether any is new. */
const taking = { list: null as unknown[] | null, at: 0, changed: false, revisions: 0 };
let state = START;
/** What drawing code takes for its canvas: the screen's, unless it is given another. */
let canvas: HTMLCanvasElement | null = null;
const saved: State[] = [];

export const isTakingNotes = (): boolean => taking.list !== null;

function note(value: unknown): void {
  const { list, at } = taking;
  if (list && list[at] !== value) {
    list[at] = value;
    taking.changed = true;
  }
  taking.at++;
}

function noteCall(name: string, ...values: unknown[]): void {
  note(name);
  note(values.length);
  for (let i = 0; i < values.length; i++) note(values[i]);
}

function place(a: number, b: number, c: number, d: number, e: number, f: number): void {
  Object.assign(state, { a, b, c, d, e, f });
  noteCall('setTransform', a, b, c, d, e, f);
}

function transform(p: number, q: number, r: number, s: number, x: number, y: number): void {
  const { a, b, c, d, e, f } = state;
  place(a * p + c * q, b * p + d * q, a * r + c * s, b * r + d * s, a * x + c * y + e, b * x + d * y + f);
}

const LETTERING = ['textRendering', 'letterSpacing', 'font'];
/** Measures texts, makes gradients, and has the properties that were not set. */
const ruler = cached('lasting', () => newSurface(1, 1));

const OWN_MEMBERS = {
  save() {
    saved.push({ ...state });
    noteCall('save');
  },
  restore() {
    state = saved.pop() ?? state;
    noteCall('restore');
  },
  setTransform(a: number | DOMMatrix, b = 0, c = 0, d = 0, e = 0, f = 0) {
    if (typeof a === 'number') place(a, b, c, d, e, f);
    else place(a.a, a.b, a.c, a.d, a.e, a.f);
  },
  resetTransform: () => place(1, 0, 0, 1, 0, 0),
  transform,
  translate: (x: number, y: number) => transform(1, 0, 0, 1, x, y),
  scale: (x: number, y: number) => transform(x, 0, 0, y, 0, 0),
  rotate: (angle: number) => transform(Math.cos(angle), Math.sin(angle), -Math.sin(angle), Math.cos(angle), 0, 0),
  getTransform: () => new DOMMatrix([state.a, state.b, state.c, state.d, state.e, state.f]),
  drawImage(picture: CanvasImageSource, ...places: number[]) {
    // At once, as everywhere: the notes would fail later, outside the guard of whoever draws what may have been freed.
    if (picture instanceof HTMLCanvasElement && picture.width === 0) throw new Error('a freed canvas is drawn');
    noteCall('drawImage', picture, ...places);
    taking.revisions += revisionOf(picture);
  },
  measureText(text: string) {
    const context = ruler();
    context.save();
    for (const name of LETTERING) if (name in state) Reflect.set(context, name, state[name]);
    const measured = context.measureText(text);
    context.restore();
    return measured;
  },
};

const ANSWERS = /^(create|get|is)/;

/** Every other member only takes a note, but for those that answer. */
function memberLike(name: string, { value, set }: PropertyDescriptor): PropertyDescriptor {
  if (set) {
    return {
      get: () => state[name] ?? Reflect.get(ruler(), name),
      set(to: unknown) {
        state[name] = to;
        note(name);
        note(IS_SET);
        note(to);
      },
    };
  }
  if (name === 'canvas') return { get: () => canvas ?? shell.cv };
  if (ANSWERS.test(name)) return { value: (...values: unknown[]) => Reflect.apply(value, ruler(), values) };
  return { value: (...values: unknown[]) => noteCall(name, ...values) };
}

const noter = cached('lasting', (): Context => {
  const members: object = Object.create(null);
  for (const [name, member] of Object.entries(Object.getOwnPropertyDescriptors(CanvasRenderingContext2D.prototype))) {
    Object.defineProperty(members, name, { configurable: true, ...memberLike(name, member) });
  }
  for (const [name, value] of Object.entries(OWN_MEMBERS)) Object.defineProperty(members, name, { value });
  // They are found faster in a prototype.
  return Object.create(members);
});

/** What of a drawing is in plain words. Pictures and gradients are often made anew with the same look. */
const WORDS = new Set<unknown>(['fillText', 'strokeText', 'fillStyle', 'strokeStyle', 'shadowColor']);

/** How many changes there have been in all notes. */
let changes = 0;

/** What a part of the screen draws. */
export class Notes {
  private readonly list: unknown[] = [];
  private length = 0;
  private revisions = 0;
  /** Another one after each change, and never that of other notes. */
  version = 0;

  /** Notes a drawing, in the screen's units, and tells whether it is the same as the last time. */
  take(draw: () => void): boolean {
    const { RSD } = shell;
    const { length, revisions } = this;
    // Should the drawing fail, the next one counts as changed.
    this.length = -1;
    Object.assign(taking, { list: this.list, at: 0, changed: false, revisions: 0 });
    state = { ...START };
    saved.length = 0;
    try {
      place(RSD, 0, 0, RSD, 0, 0);
      withContext(noter(), draw);
    } finally {
      taking.list = null;
    }
    const same = !taking.changed && taking.at === length && taking.revisions === revisions;
    this.length = this.list.length = taking.at;
    this.revisions = taking.revisions;
    if (!same) this.version = ++changes;
    return same;
  }

  /** The texts and colours, each after its name. */
  words(): string[] {
    return this.list.flatMap((name, at) => (WORDS.has(name) ? `${name} ${this.list[at + 2]}` : []));
  }

  /** Draws what was noted, with its origin at a pixel of the context. */
  draw(context: Context, x: number, y: number): void {
    const { list } = this;
    for (let at = 0; at < this.length; ) {
      const name = String(list[at]);
      const count = Number(list[at + 1]);
      const values = list.slice(at + 2, at + 2 + Math.abs(count));
      at += 2 + values.length;
      if (count === IS_SET) Reflect.set(context, name, values[0]);
      else {
        if (name === 'setTransform') {
          values[4] = Number(values[4]) + x;
          values[5] = Number(values[5]) + y;
        }
        Reflect.apply(Reflect.get(context, name), context, values);
      }
    }
  }
}

/** Takes notes of what a drawing would put on another canvas: also while others are being taken, which then go on. */
export function takeAside(notes: Notes, on: HTMLCanvasElement, draw: () => void): void {
  const [others, othersState, othersSaved] = [{ ...taking }, state, saved.splice(0)];
  canvas = on;
  try {
    notes.take(draw);
  } finally {
    canvas = null;
    Object.assign(taking, others);
    state = othersState;
    saved.splice(0, saved.length, ...othersSaved);
  }
}
