/** Whom the monkey meets in races: he knows what he wants, and drives well. */
import { type Game, openGame } from '../bench';
import { admitToPrizes, until } from './racing';
import type { TestServer } from './server';

const HZ = 20;
/** Seconds for which he stays after the race. */
const LINGERS = 20;
/** In his page, before a frame. */
const PLAY = `if (MPR.on && MPR.green && MPR.fin === null) driveBy(FINGERS);
  else if (MPR.on && !S.running) tryStart();`;

type Meeting = (server: TestServer, rival: Game, monkey: Game) => Promise<void>;

/** Each brings both from the lobby into a race. They may not meet: the monkey may be too poor, or his car too good. */
const MEETINGS: Meeting[] = [
  async function inRoom(server, rival, monkey) {
    await rival.eval('MPL.showCreate = true; mpCreateSelectedCar()');
    await until(server, [rival], 'MP.active');
    await monkey.eval(`MP.join('${await rival.get('MP.code')}', '', '', null, false)`);
    await until(server, [rival, monkey], 'MPL.players.length === 2');
    await rival.eval('mpHostStart()');
  },
  async function inLeague(server, ...both) {
    for (const each of both) await each.eval('lig3Find()');
    await until(server, both, 'LIG_ONAY.on', 60);
    for (const each of both) await each.eval('ligOnayKatil()');
  },
  async function forPrize(server, ...both) {
    await admitToPrizes(server, both);
    for (const each of both) await each.eval('prizePanelOpen()');
    await until(server, both, 'PRIZE.info?.ok');
    for (const each of both) await each.eval('prizeStart()');
  },
];

export class Rival {
  private readonly game: Game;
  private idle = 0;

  private constructor(game: Game) {
    this.game = game;
  }

  /** The kinds of meeting take turns. */
  static async meet(server: TestServer, monkey: Game, turn: number): Promise<Rival> {
    const storage = { zq_nick: { n: 'RIVAL', t: 1 }, zq_money: 50_000 };
    const game = await openGame({ server, width: 640, height: 360, seed: 7, storage });
    const both = [game, monkey];
    for (const each of both) await each.eval("go('mplobby')");
    await until(server, both, "CLOUD.uid !== ''");
    await MEETINGS[turn % MEETINGS.length](server, game, monkey)
      .then(() => until(server, both, 'MPR.on', 90))
      .catch(() => {});
    return new Rival(game);
  }

  /** Lets him live for as long as the monkey has. */
  async live(seconds: number): Promise<void> {
    await this.game.unseen(Math.ceil(seconds * HZ), PLAY, HZ);
    if (await this.game.get('!MPR.on || MPR.over')) this.idle += seconds;
  }

  /** The race is over, or has never begun. */
  get hasDone(): boolean {
    return this.idle > LINGERS;
  }

  get errors(): string[] {
    return this.game.errors.splice(0);
  }

  close(): Promise<void> {
    return this.game.close();
  }
}
