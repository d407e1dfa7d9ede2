/** Ranks for everybody who asks, without reading a long table for each of them. */

import { SECOND } from '../frame/clock';
import { perServer, type Server } from '../frame/service';

/**
 * A board, worked out again when it is asked for and older than 10 s, or another time. Only that of the last `key` is
 * kept; whoever finds that one outdated gets the next at once. For use outside transactions.
 */
export function boardOf<Key, Board>(
  compute: (server: Server, key: Key) => Promise<Board>,
  keptFor = 10 * SECOND,
): (server: Server, key: Key, isOutdated?: (board: Board) => boolean) => Promise<Board> {
  const kept = perServer((): { key?: Key; until: number; board?: Promise<Board> } => ({ until: 0 }));
  return async (server, key, isOutdated) => {
    const last = kept(server);
    const { board: earlier } = last;
    if (earlier && last.key === key && server.clock.now() < last.until) {
      if (!isOutdated?.(await earlier)) return earlier;
      // Somebody else may have found the same meanwhile.
      if (last.board && last.board !== earlier) return last.board;
    }
    const board = compute(server, key);
    Object.assign(last, { key, until: server.clock.now() + keptFor, board });
    board.catch(() => {
      if (last.board === board) last.until = 0;
    });
    return board;
  };
}

/** How many have each score. Equal scores share a rank. */
export class Standings {
  readonly total: number;
  private readonly counts: readonly { score: number; count: number }[];

  /** From a query's rows, of which there is one for each score. */
  constructor(rows: readonly { score: number; count: string | number | bigint }[]) {
    this.counts = rows.map(({ score, count }) => ({ score, count: Number(count) })).sort((a, b) => b.score - a.score);
    this.total = this.counts.reduce((sum, { count }) => sum + count, 0);
  }

  rankOf(own: number): number {
    let rank = 1;
    for (const { score, count } of this.counts) {
      if (score <= own) break;
      rank += count;
    }
    return rank;
  }
}
