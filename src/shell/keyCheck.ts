/**
 * A picture that is kept by a key goes on showing what was true once, if the key leaves that out. So tests can switch on a
 * check: whenever such a picture is copied, its painter runs as well, into notes. The texts and colours in these must stay
 * the same for as long as the picture does.
 */
import { Notes, takeAside } from './notes';
import type { Picture } from './pictures';
import { shell } from './state';
import { revisionOf } from './surface';

/** `stale` tells which keys leave something out, and what. Only tests switch it on: it doubles the work. */
export const KEY_CHECK = { on: false, stale: new Set<string>() };

/** What was found in a picture when it was first copied, and how often its canvas had been painted by then. */
interface Finding {
  revision: number;
  words: string[];
}
const findings = new WeakMap<HTMLCanvasElement, Finding>();
const notes = new Notes();
let checks = false;

function wordsOf(draw: () => void, cv: HTMLCanvasElement): string[] {
  checks = true;
  try {
    takeAside(notes, cv, draw);
  } finally {
    checks = false;
  }
  // Whichever is longer, the two then differ within both.
  return [...notes.words(), 'the end'];
}

/** For a picture that is being copied in place of `draw`. */
export function checkKey({ cv, tier, effects }: Picture, key: string, draw: () => void): void {
  if (checks) {
    // The picture around it holds these texts too.
    draw();
    return;
  }
  // After a change of quality an old picture may serve for a while.
  if (tier !== shell.GQUAL || effects !== shell.EQN) return;
  const words = wordsOf(draw, cv);
  const revision = revisionOf(cv);
  const found = findings.get(cv);
  if (found?.revision !== revision) {
    findings.set(cv, { revision, words });
    return;
  }
  const at = words.findIndex((word, i) => word !== found.words[i]);
  if (at >= 0)
    KEY_CHECK.stale.add(`${shell.SCREEN}: the key "${key}" stays while "${found.words[at]}" becomes "${words[at]}"`);
}
