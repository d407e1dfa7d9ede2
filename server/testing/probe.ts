/** A service that only tests have, to try the frame with: it uses each of its parts once. */

import { Type } from '@sinclair/typebox';
import { addCredit } from '../coins/credits';
import { schedule } from '../frame/jobs';
import { takeLease } from '../frame/lease';
import { playerRoute } from '../frame/routes';
import type { Job, Service } from '../frame/service';
import { socketRoute } from '../frame/sockets';

/** Pays one coin under a cause that no other run has, so that a second run would show. */
const payLater: Job = {
  kind: 'pay later',
  run: (work, uid) => addCredit(work, { uid, cause: `later:${Math.random()}`, kind: 'later', amount: 1 }),
};

const later = playerRoute({
  method: 'POST',
  path: 'probe/later',
  body: Type.Object({ ms: Type.Integer() }),
  handle: ({ db, now, player, body }) => schedule(db, payLater, player.uid, now + body.ms).then(() => ({ ok: 1 })),
});

const slow = playerRoute({
  method: 'GET',
  path: 'probe/slow',
  handle: () => new Promise<object>((resolve) => setTimeout(resolve, 500, { ok: 1 })),
});

/** Says hello with its process and whether it has got the lease of its `code`, then echoes. */
const echo = socketRoute({
  path: 'mp/ws/probe',
  query: Type.Object({ code: Type.Optional(Type.String({ maxLength: 8 })) }),
  message: Type.Object({ t: Type.Literal('say'), n: Type.Number() }),
  async open(link, { code }, server) {
    const lease = code ? await takeLease(server, code, () => link.send({ t: 'lost' })) : null;
    link.send({ t: 'hello', uid: link.player.uid, pid: process.pid, leased: lease !== null });
    return { message: ({ n }) => link.send({ t: 'echo', n }), closed: () => lease?.release() };
  },
});

export const probe: Service = { name: 'probe', routes: [later, slow, echo], jobs: [payLater] };
