/**
 * What this device's saves have told of the player's choices. The server's sums name the last of these saves that it has,
 * however many answers were lost. So it is known what has been fitted, worn and repaired here since.
 */

import { entriesOf, fieldsOf, finite, listOf, textOf } from '../../core/json';
import { countChoice, formerLaunch, lostLaunch, storeBalance } from '../../garage/sums';
import { type Choices, choicesSince, withChoicesSince } from '../../rules/save/choices';
import { getS, putS } from '../../shell/storage';

interface Told {
  /** The launch that has told it, and its count then; no launch once the server is known to have it. */
  launch: string;
  count: number;
  /** What it has told that the one before had not. */
  choices: Choices;
  /** No save, but what a launch has found stored. */
  found?: true;
}

/** While there is no network, each save adds one. */
const MOST_TOLD = 40;

/** Oldest first. Those before the one that the server has are forgotten. */
const told: Told[] = [];

/** The choices of another device's save that waits to be taken in, and what that device knew of those here. */
interface Awaited {
  theirs: Choices;
  had: Choices;
}
const AWAITED = { save: null as Awaited | null };

function store(list: readonly Told[] = told, awaited = AWAITED.save): void {
  putS('zq_told', { l: list, w: awaited ?? undefined });
}

/** An older game told an engine's whole wear as `d`. */
const readChoices = (stored: unknown): Choices =>
  Object.fromEntries(entriesOf(stored).map(([place, choice]) => [place.replace(/^(dmgs\..*)\.d$/, '$1.w.0'), choice]));

export function loadTold(): void {
  const { l, w } = fieldsOf(getS('zq_told'));
  for (const { launch, count, choices, found } of listOf(l).map(fieldsOf<Told>)) {
    const entry = { launch: textOf(launch), count: finite(count), choices: readChoices(choices) };
    told.push(found ? { ...entry, found: true } : entry);
  }
  const { theirs, had } = fieldsOf<Awaited>(w);
  if (theirs && had) AWAITED.save = { theirs: readChoices(theirs), had: readChoices(had) };
}

/** With null it no longer waits. The game may be closed before it is taken in, so it is stored. */
export function awaitChoices(awaited: Awaited | null): void {
  AWAITED.save = awaited;
  store();
}

/** What the server is to hold: the choices here, on top of those that wait. */
export function choicesForServer(now: Choices): Choices {
  const { save } = AWAITED;
  return save ? withChoicesSince(save.had, now, save.theirs) : now;
}

/** All that the saves up to that one have told. */
const choicesUpTo = (place: number): Choices =>
  Object.assign({}, ...told.slice(0, place + 1).map(({ choices }) => choices));

const sinceLast = (now: Choices): Choices => choicesSince(choicesUpTo(told.length - 1), now);

/** Notes what a save is about to tell; it is told apart by its sums, which are read after this. */
export function tellChoices(now: Choices): void {
  const last = told.at(-1);
  const choices = sinceLast(now);
  if (!last || last.found || Object.keys(choices).length > 0) note({ ...countChoice(), choices });
}

/**
 * Notes what the game has found stored. A flat battery may have taken what came after. If the server has more of the
 * former launch than is stored of it, or a later one, then it has all of this.
 */
export function noteFound(now: Choices): void {
  const { launch, count } = formerLaunch();
  if (told.length === 0 || !launch) return;
  note({ launch, count: count + 1, choices: sinceLast(now), found: true });
  // Each launch has a count, by which the next one knows it.
  countChoice();
  storeBalance();
}

/** Makes room for another. */
function forgetOne(): void {
  // One that has told nothing new is not missed, unless it stands for what was found before it.
  const idle = told.findIndex(
    ({ choices }, place) => place > 0 && !told[place - 1].found && Object.keys(choices).length === 0,
  );
  if (idle > 0) {
    told.splice(idle, 1);
    return;
  }
  // The server most likely has one of the first, whose answer was lost together with the line, or one of the last.
  const [forgotten] = told.splice(MOST_TOLD / 2, 1);
  const next = told[MOST_TOLD / 2];
  next.choices = { ...forgotten.choices, ...next.choices };
}

function note(entry: Told): void {
  if (told.length >= MOST_TOLD) forgetOne();
  told.push(entry);
  store();
}

/** What the device had chosen when it told of these sums, which the server has; null if that is not known. */
export function choicesHad(launches: unknown): Choices | null {
  if (!Array.isArray(launches)) return null;
  const sums = launches.map(listOf);
  const place = told.findLastIndex(({ launch, count, found }) => {
    const at = sums.findIndex(([id]) => id === launch);
    return !launch || finite(sums[at]?.[1]) >= count || (found && at >= 0 && lostLaunch(sums.slice(at + 1)));
  });
  if (place < 0) return null;
  const choices = choicesUpTo(place);
  if (place > 0 || told[0].launch) {
    told.splice(0, place + 1, { launch: '', count: 0, choices });
    store();
  }
  return choices;
}

/** Takes the server to have all that is chosen here. */
export function trustServer(now: Choices): Choices {
  told.splice(0, told.length, { launch: '', count: 0, choices: now });
  store();
  return now;
}

/** Stores it for a game that restarts with a save of the server as it is. */
export const storeTold = (choices: Choices): void => store([{ launch: '', count: 0, choices }], null);

/** Stores it for one that restarts with the save that has waited: each entry as the server has it, if it has that save. */
export function storeMerged(): void {
  let before: Choices = {};
  const merged = told.map((entry, place) => {
    const then = choicesForServer(choicesUpTo(place));
    const choices = choicesSince(before, then);
    before = then;
    return { ...entry, choices };
  });
  store(merged, null);
}
