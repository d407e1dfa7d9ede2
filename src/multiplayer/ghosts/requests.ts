import { askServer } from '../../account/server';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, listOf, textOf } from '../../core/json';
import { GHOST } from '../../drive/racers';
import { GAME_VC } from '../../rules/build';
import type { Ghost } from '../../rules/wire/rooms';

// Recorded runs from the server.

export const REQUEST_MS = 8000;

function ghostFrom(value: unknown): Ghost | null {
  const { trace, time, car, cfg, nick, zqr, own } = fieldsOf<Ghost>(value);
  const metres = listOf(trace).map((sample) => finite(sample));
  if (metres.length === 0) return null;
  return {
    trace: metres,
    time: finite(time),
    car: textOf(car),
    cfg: textOf(cfg),
    nick: textOf(nick),
    zqr: finite(zqr),
    own: own === true,
  };
}

/** The run of the chosen distance that `which` names; null where there is none, undefined when no answer came. */
async function fetchGhost(which = ''): Promise<Ghost | null | undefined> {
  const query = `dist=${GHOST.dist}${which}&vc=${GAME_VC}&_=${wallNow()}`;
  const { ok, body } = await askServer(`/mp/ghost?${query}`, { ms: REQUEST_MS });
  return ok && body ? ghostFrom(body.ghost) : undefined;
}

/** One that suits the player's car. */
export const fetchRival = () => fetchGhost();
export const fetchRecord = () => fetchGhost('&top=1');
export const fetchRunOf = (uid: string, car: string) =>
  fetchGhost(`&who=${encodeURIComponent(uid)}&car=${encodeURIComponent(car)}`);
