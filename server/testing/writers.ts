/** Players who write without a pause while servers are killed, and the audit of what is left. */

import { expect } from 'vitest';
import type { Db } from '../frame/database/tables';
import type { TestPlayer } from './players';

/** What each save earns by itself. */
const EARNED = 7;

export class Writer {
  readonly player: TestPlayer;
  /** The gifts whose claims were answered. */
  readonly claimed: number[] = [];
  private readonly gifts: number[];

  constructor(player: TestPlayer, gifts: number[]) {
    this.player = player;
    this.player.money = 0;
    this.gifts = gifts;
  }

  /** Claims a gift and saves; the save names its revision, so that a torn one would show. Fails with the server. */
  async write(): Promise<void> {
    const { player } = this;
    const id = this.gifts[this.claimed.length];
    if (id && (await player.post('giftclaim', { id })).id === id) this.claimed.push(id);
    const answer = await player.save({ stat: { play: player.rev + 1 } }, { money: player.money + EARNED });
    if (answer.status === 409) [player.rev, player.money] = [Number(answer.rev), Number(answer.money)];
  }

  /** All that was answered is there, and nothing is half done. Each gift is worth one coin. */
  async audit(db: Db): Promise<void> {
    const { uid } = this.player;
    const stored = await db.selectFrom('saves').selectAll().where('uid', '=', uid).executeTakeFirst();
    const credits = await db.selectFrom('credits').selectAll().where('uid', '=', uid).execute();
    const { rev = 0, money = 0, save = '{"stat":{"play":0}}' } = stored ?? {};
    expect(rev).toBeGreaterThanOrEqual(this.player.rev);
    expect(JSON.parse(save).stat.play).toBe(rev);
    expect(money).toBe(EARNED * rev + credits.filter((credit) => credit.rev > 0).length);
    const causes = new Set(credits.map(({ cause }) => cause));
    expect(this.claimed.filter((id) => !causes.has(`gift:${id}`))).toEqual([]);
  }
}
