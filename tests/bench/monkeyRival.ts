/** Whom the monkey meets in the league and in prize races: he knows what he wants, and drives well. */
import { type Game, openGame } from '../bench';
import { admitToPrizes, until } from './racing';
import type { TestServer } from './server';

const HZ = 20;
/** In his page, before a frame. */
const PLAY = `if (LIG_ONAY.on) ligOnayKatil();
  else if (MPR.on && MPR.green && MPR.fin === null) driveBy(FINGERS);
  else if (MPR.on && !S.running) tryStart();`;

/** How a search begins, and what shows that it has found somebody. */
const MEETINGS = {
  league: { ready: 'true', search: 'lig3Find()', found: 'LIG_ONAY.on' },
  prize: { ready: 'PRIZE.info?.ok', search: 'prizeStart()', found: "SCREEN === 'mproom' && MPL.players.length === 2" },
};
type Meeting = keyof typeof MEETINGS;

export const isMeeting = (name: string): name is Meeting => name in MEETINGS;

export class Rival {
  private readonly game: Game;

  private constructor(game: Game) {
    this.game = game;
  }

  /** Brings both to the lobby, and lets them search. False if they have not met: the monkey may be barred, or too poor. */
  static async meet(server: TestServer, monkey: Game, meeting: Meeting): Promise<Rival> {
    const storage = { zq_nick: { n: 'RIVAL', t: 1 }, zq_money: 50_000 };
    const game = await openGame({ server, width: 640, height: 360, seed: 7, storage });
    const rival = new Rival(game);
    const both = [monkey, game];
    const { ready, search, found } = MEETINGS[meeting];
    await monkey.eval("go('mplobby')");
    await game.eval("go('mplobby')");
    await until(server, both, "CLOUD.uid !== ''");
    if (meeting === 'prize') {
      await admitToPrizes(server, both);
      for (const each of both) await each.eval('prizePanelOpen()');
    }
    await until(server, both, ready).catch(() => {});
    for (const each of both) await each.eval(search);
    await until(server, both, found, 60).catch(() => {});
    return rival;
  }

  /** He lives as long as the monkey does. */
  live(seconds: number): Promise<void> {
    return this.game.unseen(Math.ceil(seconds * HZ), PLAY, HZ);
  }

  get errors(): string[] {
    return this.game.errors.splice(0);
  }

  close(): Promise<void> {
    return this.game.close();
  }
}
