import { isOneOf } from '../../src/core/json';
import { HOUR, MINUTE } from '../frame/clock';
import { wholeArgument } from '../frame/commands';
import type { Command } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { readSwitch, setSwitch } from '../frame/switches';

// The game believes nothing beyond these.
const LONGEST_MAINTENANCE = 47 * 60;
const LONGEST_GATE = 23;
const LAST_BUILD = 100_000;

const FLOORS = ['game', 'mpmin', 'minvc', 'apkmin', 'apkoner'] as const;

export const commands: Command[] = [
  {
    usage: 'maintenance <minutes|off>',
    about: 'closes the game, once races have ended, until it is switched off',
    async run({ db, now }, [minutes]) {
      if (minutes === 'off') return setSwitch(db, 'maintenance', null).then(() => 'Maintenance is over.');
      const bitis = now + wholeArgument(minutes, 'The minutes', LONGEST_MAINTENANCE) * MINUTE;
      await setSwitch(db, 'maintenance', { on: 1, bitis, id: now.toString(36) });
      return `Maintenance is announced until ${new Date(bitis).toISOString()}.`;
    },
  },
  {
    usage: `oldest <${FLOORS.join('|')}> <build|off>`,
    about: 'sets the oldest build that is allowed',
    async run({ db }, [floor, build]) {
      if (!isOneOf(FLOORS, floor)) throw new OperatorError(`Name one of ${FLOORS.join(', ')}.`);
      const oldest = { ...(await readSwitch(db, 'oldest')) };
      oldest[floor] = build === 'off' ? undefined : wholeArgument(build, 'The build', LAST_BUILD);
      await setSwitch(db, 'oldest', oldest);
      return `The oldest builds are ${JSON.stringify(oldest)}.`;
    },
  },
  {
    usage: 'gate <build|off> [hours]',
    about: 'asks each app older than that build once to update',
    async run({ db, now }, [build, hours = String(LONGEST_GATE)]) {
      if (build === 'off') return setSwitch(db, 'gate', null).then(() => 'No app is asked to update.');
      const minApk = wholeArgument(build, 'The build', LAST_BUILD);
      const expiresAt = now + wholeArgument(hours, 'The hours', LONGEST_GATE) * HOUR;
      await setSwitch(db, 'gate', { campaign: now.toString(36), minApk, expiresAt });
      return `Apps older than ${minApk} are asked to update until ${new Date(expiresAt).toISOString()}.`;
    },
  },
];
