/** Up to three bots for a player who is alone in a room. They exist on his device only. */

import { peerAudioStop } from '../../audio/opponents';
import { BOT_AD_EN, BOT_CARS, botAd } from '../../career/race/botNames';
import { between, randomBelow, randomOf } from '../../core/random';
import { MPL, MPR } from '../../drive/netRace';
import { MP, PEER_VIS } from '../../drive/racers';
import { mpBotsOnly } from '../../drive/seats';
import { _L } from '../../i18n/text';
import { PAINTS } from '../../vehicle/paints.data';
import { powerScore } from '../../vehicle/rating';

export const MOST_BOTS = 3;
const MOST_SEATS = 4;
const AVATAR = 4;
const NAME_TRIES = 12;
/** The others of that list race in the career. */
const BOT_NAMES = Object.keys(BOT_AD_EN).slice(0, 6);

function newName(): string {
  for (let tries = 0; tries < NAME_TRIES; tries++) {
    const name = `🤖${botAd(randomOf(BOT_NAMES))}`;
    if (!MPL.bots.some((bot) => bot.name === name)) return name;
  }
  return `🤖BOT${MPL.bots.length + 1}`;
}

/** Lists the bots among the room's players. */
export function seatBots(): void {
  const people = MPL.players.filter(({ bot }) => !bot);
  MPL.players = [...people, ...MPL.bots.map(({ uid, name }) => ({ uid, name, bot: true, av: AVATAR }))];
}

/** Adds a bot whose car is about as strong as the player's. */
export function mpBotAdd(): void {
  if (!mpBotsOnly() || MPL.bots.length >= MOST_BOTS || MPL.players.length >= MOST_SEATS) return;
  const score = powerScore() * between(0.9, 1.1);
  MPL.bots.push({
    uid: `bot${MPL.bots.length + 1}`,
    name: newName(),
    bot: true,
    car: randomOf(BOT_CARS),
    k: `${randomBelow(PAINTS.length)}|${randomBelow(2)}|0|0|0|0|0|0|0`,
    vmax: (38 + 0.115 * score) * between(0.97, 1.03),
    acc: 2.3 + 0.009 * score,
    skill: between(0.75, 1),
    d: 0,
    v: 0,
    lane: 0,
    laneCd: 0,
    flash: 0,
    fin: null,
    elim: false,
    gi: 0,
    react: 0.6,
    gasA: 0,
  });
  seatBots();
}

/** Removes the room's bots, and says why. */
export function mpBotClear(why = ''): void {
  for (const { uid } of MPL.bots) {
    delete MP.peers[uid];
    delete PEER_VIS[uid];
    peerAudioStop(uid);
  }
  MPL.bots = [];
  seatBots();
  if (why) MPL.err = why;
}

/** Bots make room for people, but a race with them is driven to its end. */
export function removeBotsFromGuests(): void {
  if (MPL.bots.length && !MPR.on && MP.active && !mpBotsOnly()) {
    mpBotClear(_L('Gerçek oyuncu katıldı — botlar çıkarıldı.'));
  }
}
