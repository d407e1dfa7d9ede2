/** The platform's game services, which tell whom a sign-in's one-time code proves. Only a stand-in is connected. */

import { DAY } from '../frame/clock';
import { hashOf } from '../frame/secrets';
import type { Server } from '../frame/service';

interface Identity {
  id: string;
  name: string;
}

interface GameServices {
  /** Null for a code that is wrong, or has been shown before. */
  prove(code: string): Promise<Identity | null>;
}

/** Believes anybody: its code is a player's name, a point, and something random. */
const standIn = ({ live }: Server): GameServices => ({
  async prove(code) {
    const [, name] = /^([A-Za-z0-9]{1,64})\.[a-z0-9]{4,64}$/.exec(code) ?? [];
    const fresh = name && (await live.swap(`stand-in code:${hashOf(code)}`, null, 'shown', DAY));
    return fresh ? { id: `stand-in ${name}`, name } : null;
  },
});

export const gameServicesOf = (server: Server): GameServices | null =>
  server.settings.standIns ? standIn(server) : null;
