/** What the room is told of the race that the host has chosen, and of what each player is doing. */

import { wallNow } from '../core/clock';
import { ML } from '../drive/loading';
import { MPL } from '../drive/netRace';
import { MP } from '../drive/racers';
import { mpIsHost } from '../drive/seats';
import { mpOdaBildir } from '../garage/hooks';
import { _T } from '../i18n/text';
import type { ScreenName } from '../shell/state';
import { shell } from '../shell/state';
import { vehicle } from '../vehicle/state';
import { mpWxNorm } from './race/payload';
import { ag3dCfgGonder } from './roomMapChoice';

const REPEAT_MS = 8000;

const ELSEWHERE = _T('menü');

/** What a player is doing ("ekran": screen). */
const ODA_EKRAN: Partial<Record<ScreenName, string>> = {
  mproom: _T('oda'),
  mplobby: _T('lobi'),
  garage: _T('garaj'),
  cars: _T('araçlar'),
  market: _T('nitro'),
  skinshop: _T('mağaza'),
  gemshop: _T('mağaza'),
  geartune: _T('teknik ayar'),
  settings: _T('ayarlar'),
  levels: _T('kariyer'),
  game: _T('yarışta'),
  dyno: _T('dinamometre'),
};

/** The last announcement: its wall time and content. */
const ODA_BILD = { t: 0, k: '' };

/** The host sends the room's configuration. */
export function mpCfgSend(): void {
  if (ML.lig5 || !MP.active || !mpIsHost()) return;
  MP.send({
    t: 'cfg',
    di: MPL.distIdx,
    sm: MPL.smode,
    mi: MPL.mapIdx,
    m3: ag3dCfgGonder(),
    tf: MPL.trfIdx,
    ln: MPL.laneOn,
    jp: MPL.jumpOn,
    hv: mpWxNorm(MPL.wxIdx),
  });
}

/** The word for the player's screen. It goes out in Turkish: each receiver translates it for himself. */
export const odaEkranAdi = (): string => ODA_EKRAN[shell.SCREEN] ?? ELSEWHERE;

mpOdaBildir.define(function mpOdaBildir(force?: boolean): void {
  if (!MP.active) return;
  const announced = { car: vehicle.CAR, st: odaEkranAdi() };
  const key = `${announced.car}|${announced.st}`;
  if (!force && key === ODA_BILD.k && wallNow() - ODA_BILD.t < REPEAT_MS) return;
  Object.assign(ODA_BILD, { t: wallNow(), k: key });
  MP.send({ t: 'oda', ...announced });
});
