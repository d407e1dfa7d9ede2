/** A seeded monkey: random touches, keys and interruptions, and after each a look at what must always hold. */

import { DAY } from '../../server/frame/clock';
import { type GameOptions, INTRODUCED, openGame, openServer } from '../bench';
import type { Journal, MonkeyHelp } from './monkeyInPage';
import { Rival } from './monkeyRival';

const upTo = (count: number) => [...Array(count).keys()];

export const SAVES = {
  first: { firstLaunch: true, storage: INTRODUCED, locale: 'en-GB' },
  rich: {
    storage: {
      zq_money: 5_000_000,
      zq_eg13: '1',
      zq_done: { egitim: upTo(13), sehir: upTo(20) },
      zq_prog: { egitim: 13, sehir: 20 },
    },
  },
  /** On a weak phone. */
  poor: { storage: { zq_money: 0, zq_lang: 'en', zq_gfx2: 'lo' } },
} satisfies Record<string, GameOptions>;

/** Seconds after which a rival leaves. */
const LONGEST_MEETING = 400;

/** Gives his journal, with each fault once, and tells each with the steps that led to it. */
export async function playMonkey(
  save: GameOptions,
  seed: number,
  steps: number,
  tell: (line: string) => void = () => {},
) {
  const server = await openServer({ env: { STAND_INS: '1' } });
  // Each day has another mission.
  server.clock.moveTo(server.clock.now() + (seed % 3) * DAY);
  const game = await openGame({ ...save, seed, server });
  const { page } = game;
  let rival: Rival | null = null;
  let meetings = seed;
  let metFor = 0;
  /** The page's clock, which a restart sets back, and how far the server's is ahead of it. */
  let lived = Number.POSITIVE_INFINITY;
  let ahead = 0;
  const leaveRival = async () => {
    const leaving = rival;
    rival = null;
    await leaving?.close();
  };

  const help: MonkeyHelp = {
    monkeyResizes: (width, height) => page.setViewportSize({ width, height }),
    async monkeyMeets() {
      await leaveRival();
      metFor = 0;
      rival = await Rival.meet(server, game, meetings++);
      lived = await game.get('performance.now()');
      ahead = server.clock.now() - lived;
    },
    async monkeyWaits(now) {
      if (now < lived) ahead = server.clock.now() - now;
      server.clock.moveTo(now + ahead);
      await server.pass(0);
      const passed = Math.max(0, now - lived) / 1000;
      lived = now;
      await rival?.live(passed);
      metFor += passed;
      const errors = rival?.errors ?? [];
      if (rival?.hasDone || metFor > LONGEST_MEETING) await leaveRival();
      return { errors, rival: rival !== null };
    },
    async monkeyTells(line) {
      tell(line);
    },
  };
  for (const [name, act] of Object.entries(help)) await page.exposeFunction(name, act);

  // Some settings restart the game, in the midst of whatever is being done.
  let restart: Promise<unknown> | null = null;
  page.on('request', (request) => {
    if (request.isNavigationRequest()) restart ??= page.waitForEvent('load', { timeout: 0 });
  });
  for (;;) {
    try {
      const journal = await game.eval<Journal>(`monkeyPlays(${seed}, ${steps})`);
      await leaveRival();
      return { ...journal, game };
    } catch (error) {
      if (!restart) throw error;
      await restart;
      restart = null;
      await game.started();
    }
  }
}
