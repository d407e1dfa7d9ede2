/** Whom the monkey meets in prize races: he knows what he wants, and drives well. */
import { type Game, openGame } from '../bench';
import { admitToPrizes, until } from './racing';
import type { TestServer } from './server';

const HZ = 20;
/** In his page, before a frame. */
const PLAY = `if (MPR.on && MPR.green && MPR.fin === null) driveBy(FINGERS);
  else if (MPR.on && !S.running) tryStart();`;

export class Rival {
  private readonly game: Game;

  private constructor(game: Game) {
    this.game = game;
  }

  /** Brings both to the lobby and into a prize race. They may not meet: the monkey may be too poor, or his car too good. */
  static async meet(server: TestServer, monkey: Game): Promise<Rival> {
    const storage = { zq_nick: { n: 'RIVAL', t: 1 }, zq_money: 50_000 };
    const game = await openGame({ server, width: 640, height: 360, seed: 7, storage });
    const both = [monkey, game];
    for (const each of both) await each.eval("go('mplobby')");
    await until(server, both, "CLOUD.uid !== ''");
    await admitToPrizes(server, both);
    for (const each of both) await each.eval('prizePanelOpen()');
    await until(server, both, 'PRIZE.info?.ok').catch(() => {});
    for (const each of both) await each.eval('prizeStart()');
    await until(server, both, 'MPR.on', 90).catch(() => {});
    return new Rival(game);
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
