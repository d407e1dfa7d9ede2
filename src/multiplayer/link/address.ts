import { nickName } from '../../account/name';
import { surkWsEk } from '../../account/signing';
import { AVA, CLOUD } from '../../account/state';
import { mpStatQ } from '../../career/progress/tallies';
import { GAME_VC } from '../../rules/build';
import { API_BASE } from '../../shell/build';

const NAME_LENGTH = 14;

type Parameter = [name: string, value: string | number | null | undefined];

/** The entries as a query text; those without a value are left out. */
const query = (entries: readonly Parameter[]): string =>
  entries
    .flatMap(([name, value]) => (value === null || value === undefined || value === '' ? [] : `&${name}=${value}`))
    .join('');

const ownName = (): string => encodeURIComponent(nickName().slice(0, NAME_LENGTH));

const socketUrl = (path: string, parameters: string): string => {
  const { href } = new URL(`${API_BASE}/${path}?${parameters.slice(1)}`, location.href);
  return href.replace(/^http/, 'ws') + surkWsEk(path, CLOUD.uid);
};

const who = (): Parameter[] => [
  ['uid', CLOUD.uid],
  ['token', CLOUD.token],
  ['name', ownName()],
  ['av', Math.trunc(AVA.i)],
];

/** Where a room is entered. */
export function roomAddress(code: string, pw: string, rn: string, limit: number | null, mayCreate: boolean): string {
  const about: Parameter[] = [
    ['pw', encodeURIComponent(pw.slice(0, 24))],
    ['rn', encodeURIComponent(rn.slice(0, 18))],
    ['mt', limit],
    ['mk', mayCreate ? 1 : null],
  ];
  return socketUrl('mp/ws', query([['code', code], ...who(), ['vc', GAME_VC]]) + mpStatQ() + query(about));
}

/** Where an opponent is waited for. The league's queue is the one without a kind, or of the kind "std". */
export function queueAddress(kind?: string): string {
  const league: Parameter[] =
    !kind || kind === 'std'
      ? [
          ['lb5', 1],
          ['mm2', 1],
        ]
      : [];
  return socketUrl('mp/queue', query(who()) + mpStatQ() + query([['k', kind], ['vc', GAME_VC], ...league]));
}
