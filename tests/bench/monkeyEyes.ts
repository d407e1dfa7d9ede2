/** What the monkey sees of the page: where to press, what it has come to, and what must never be. */
import type { Point } from '../../src/core/geometry';

/** What the page has seen since it was last asked. */
export interface Sight {
  screen: string;
  /** Where texts were written: most buttons lie under one, and those of the topmost window come last. */
  labels: Point[];
  /** A question of the stand-in store or ad is open. */
  asked: boolean;
  /** Which of `DEEDS` hold, which windows are open, and what was paid for. */
  deeds: string[];
  faults: string[];
}

declare global {
  var monkeySeen: { faults: string[]; look(): Sight };
}

/** The ends that a run should reach, and how the page tells. */
export const ENDS = {
  'level won': 'lvlDoneT > 0',
  'level lost': 'lvlFailT > 0',
  'thief caught': 'MSN.on && MSN.res?.ok',
  'thief lost': 'MSN.on && MSN.res && !MSN.res.ok',
  'heist won': 'MSN3.on && MSN3.res?.ok',
  'heist lost': 'MSN3.on && MSN3.res && !MSN3.res.ok',
  'flight won': 'KU.on && !KU.sp && KU.res?.ok',
  'flight lost': 'KU.on && !KU.sp && KU.res && !KU.res.ok',
  'escape won': 'KU.on && KU.sp && KU.res?.ok',
  'escape lost': 'KU.on && KU.sp && KU.res && !KU.res.ok',
  'room race': 'MPR.over && !MPR.lb5 && !MPR.prize && MPR.racers.length > 1',
  'league race': "LIGE && LIGE.kind !== 'race'",
  'prize race': 'PRIZE_END.kind',
};

/** What else it should come to. */
const DEEDS = {
  ...ENDS,
  tutorial: 'ONB.on',
  chase: 'MSN.on',
  'career chase': 'MSN.on && MSN.sp',
  heist: 'MSN3.on',
  flight: 'KU.on && !KU.sp',
  escape: 'KU.on && KU.sp',
  'mission paid': "GOREV.sonuc?.durum === 'tamam'",
  'race with others': 'MPR.on',
  'league search': 'LIG3Q.on',
  'league race begun': 'LIGE',
  'prize race begun': 'PRIZE.active',
};

const LOOK = `() => {
  const labels = monkeySeen.labels.splice(0), faults = monkeySeen.faults.splice(0);
  if (LAST_ERR) faults.push('caught: ' + LAST_ERR);
  for (const [name, record] of Object.entries({ S, LS, UPG, shell, garage }))
    for (const [field, value] of Object.entries(record)) if (Number.isNaN(value)) faults.push(name + '.' + field + ' is NaN');
  for (const key of KEY_CHECK.stale) faults.push(key);
  KEY_CHECK.stale.clear();
  if (!(MONEY >= 0)) faults.push('money is negative');
  if (ctx.canvas !== cv) faults.push('a lent context was not given back');
  if (vehicle.LOAN && !MSN.on && !MSN3.on && !KU.on) faults.push('a lent car was not given back');
  if (monkeySeen.depth) faults.push(monkeySeen.depth + ' saved states were not restored');
  monkeySeen.depth = 0;
  const clean = { globalAlpha: 1, globalCompositeOperation: 'source-over', shadowBlur: 0, filter: 'none' };
  for (const [field, value] of Object.entries(clean)) if (ctx[field] !== value) faults.push(field + ' has leaked');
  if (ctx.getLineDash().length) faults.push('a line dash has leaked');
  const deeds = [];
  for (const { k, a, t } of HARC) {
    if (monkeySeen.spent.get(t) !== a) deeds.push('coins for ' + k);
    monkeySeen.spent.set(t, a);
  }
  if (GEMS.bal !== monkeySeen.gems) deeds.push(GEMS.bal < monkeySeen.gems ? 'gems spent' : 'gems received');
  monkeySeen.gems = GEMS.bal;
  const holds = { ${Object.entries(DEEDS)
    .map(([deed, holds]) => `'${deed}': ${holds}`)
    .join(', ')} };
  for (const deed in holds) if (holds[deed]) deeds.push(deed);
  for (const [window, name] of monkeySeen.windows) if (isOpen(window) && (window.open || window.covers?.())) deeds.push(name);
  const asked = document.querySelector('.stand-in button') !== null;
  return { screen: SCREEN, labels, asked, deeds, faults };
}`;

/** Counts the main context's saves, and notes its texts and every error. Keys of pictures are checked from now on. */
export const WATCH = `{
  KEY_CHECK.on = true;
  const seen = (globalThis.monkeySeen = { depth: 0, labels: [], faults: [], spent: new Map(HARC.map(({ t, a }) => [t, a])), gems: GEMS.bal, windows: new Map() });
  const proto = CanvasRenderingContext2D.prototype;
  const before = (name, note) => {
    const call = proto[name];
    proto[name] = function (a, b, c) {
      note(this.canvas === cv, this, a, b, c);
      return call.apply(this, arguments);
    };
  };
  before('save', (main) => main && seen.depth++);
  // The game empties the stack after a hidden drawing: a restore at its bottom does nothing.
  before('restore', (main) => main && seen.depth && seen.depth--);
  before('fillText', (main, pen, text, x, y) => {
    if (/NaN|undefined|Infinity|\\[object/.test(text)) seen.faults.push('the text "' + text + '"');
    if (!main) return;
    const at = pen.getTransform().transformPoint({ x, y });
    if (seen.labels.push({ x: at.x / RS, y: at.y / RS - 3 }) > 400) seen.labels.splice(0, 200);
  });
  addEventListener('error', ({ error, message }) => seen.faults.push(error?.stack ?? message));
  addEventListener('unhandledrejection', ({ reason }) => seen.faults.push('rejected: ' + (reason?.stack ?? reason)));
  const { error } = console;
  console.error = (...told) => {
    seen.faults.push(told.map((each) => each?.stack ?? each).join(' '));
    error(...told);
  };
  for (const exports of Object.values(gameModules))
    for (const [name, value] of Object.entries(exports)) if (WINDOWS.includes(value)) seen.windows.set(value, name);
  seen.look = ${LOOK};
}`;
