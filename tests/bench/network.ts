/** The way between a game and its server, which a test can make as bad as it likes. Pictures and code never suffer. */

import { setTimeout as sleep } from 'node:timers/promises';
import { parseJson } from '../../src/core/json';
import { API_ROOT } from '../../src/rules/wire/common';

/** Of a doubled request the second answer arrives. What is held waits for `release`. */
export const FAULTS = ['lose request', 'lose answer', 'double', 'hold request', 'hold answer'] as const;
export type Fate = 'pass' | (typeof FAULTS)[number];

export interface Exchange {
  method: string;
  /** Without its query: `save` under the API's root, else the whole of it, `/api/hello`. */
  path: string;
  /** Parsed, where it is JSON. */
  body: unknown;
  /** The server's time when it left, ms. */
  at: number;
  /** Once the server has answered. */
  status?: number;
  answer?: unknown;
  /** It has arrived at least once, and was granted: also where no answer has come back. */
  granted?: boolean;
}

export interface Delivered {
  status: number;
  /** Pairs of a name and a value; of cookies there may be several. */
  headers: [name: string, value: string][];
  text: string;
}

export const pathOf = (url: string): string => url.split('?')[0].replace(`${API_ROOT}/`, '');

export class Network {
  /** Every request so far. */
  readonly requests: Exchange[] = [];
  /** Decides for each request that `next` has not. `() => 'lose request'` is a dead line. */
  fate: (request: Exchange) => Fate = () => 'pass';
  /** What a piece of a socket's traffic takes on its way, ms of the server's clock. Sockets keep their order. */
  lag: () => number = () => 0;

  private readonly planned: { path: string; fate: Fate }[] = [];
  private readonly waiting: (() => void)[] = [];
  private moving = 0;

  /** The fate of the next request to a path; several are used up in their order. */
  next(path: string, fate: Fate): void {
    this.planned.push({ path, fate });
  }

  /** The requests so far to one path. */
  to(path: string): Exchange[] {
    return this.requests.filter((request) => request.path === path);
  }

  /** How many requests and answers are held. */
  get held(): number {
    return this.waiting.length;
  }

  /** Lets one go on, by its place among those held, or all of them; then waits until they have arrived. */
  release(place?: number): Promise<void> {
    for (const goOn of place === undefined ? this.waiting.splice(0) : this.waiting.splice(place, 1)) goOn();
    return this.idle();
  }

  /** Waits until nothing is under way but what is held, and a game in this process has dealt with its answers. */
  async idle(): Promise<void> {
    do await sleep(0);
    while (this.moving > 0);
  }

  private hold(): Promise<void> {
    this.moving--;
    return new Promise((resolve) =>
      this.waiting.push(() => {
        this.moving++;
        resolve();
      }),
    );
  }

  /** Takes a request to the server and its answer back; null for a line that broke. */
  async carry(request: Exchange, send: () => Promise<Delivered | null>): Promise<Delivered | null> {
    const deliver = async () => {
      const answer = await send();
      request.granted ||= answer?.status === 200;
      return answer;
    };
    this.requests.push(request);
    const plan = this.planned.findIndex(({ path }) => path === request.path);
    const fate = plan < 0 ? this.fate(request) : this.planned.splice(plan, 1)[0].fate;
    if (fate === 'lose request') return null;
    this.moving++;
    try {
      if (fate === 'hold request') await this.hold();
      if (fate === 'double') await deliver();
      const answer = await deliver();
      Object.assign(request, { status: answer?.status, answer: parseJson(answer?.text) });
      if (fate === 'hold answer') await this.hold();
      return fate === 'lose answer' ? null : answer;
    } finally {
      this.moving--;
    }
  }
}
