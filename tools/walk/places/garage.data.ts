/** The garage, and whatever sells something. */
import { at, mainly, type Place } from '../place';

/**
 * Each id serves twice: 'turbo' names the picture garage-part-turbo and is what its script puts
 * into GARAGE_SEL.
 */
const PERFORMANCE = ['clutch', 'gearbox', 'motor', 'turbo', 'tires', 'radiator', 'wing', 'exhaust', 'brakes', 'inter', 'airk'];

/**
 * The order matters, because damage, dialogs and selections last until a later script takes them
 * back: `garage-body` repairs what `garage-damage` broke. The purchase gets a callback that does
 * nothing, so agreeing to it would run no purchase code of its own. The dyno is reset before each
 * new kind of run, and the last run is left for `cars` to reset.
 */
export const GARAGE: Place[] = [
  mainly('garage-performance', "document.getElementById('zq-nick').hidden = true; navReset('menu'); go('garage'); garEnterTab('mech')"),
  ...PERFORMANCE.map((part) => at(`garage-part-${part}`, `garage.GARAGE_SEL = '${part}'`, { frames: 1 })),
  mainly('garage-purchase', "garage.GARAGE_SEL = 'motor'; askBuy(() => {}, 45_000, _L('MOTOR'), { kind: 'upg', id: 'motor', lvl: 1 })"),
  at('garage-damage', 'garage.BUY_CONF = null; garage.GARAGE_SEL = null; Object.assign(S, { dmg: 1, pistonBroken: true, blockCracked: true })'),
  mainly('garage-body', "Object.assign(S, { dmg: 0, pistonBroken: false, blockCracked: false }); garEnterTab('body')"),
  at('garage-body-kit', "garage.GARAGE_SEL = 'kit'; VIEW.kit = 3"),
  at('garage-horn', 'airkHpOpen()'),
  at('garage-wheels', "airkHpClose(); garEnterTab('wheels')"),
  at('garage-wheels-rim', "garage.GARAGE_SEL = 'wheels'"),
  mainly('garage-paint', "garEnterTab('paint')"),
  at('garage-neon', "garage.GARAGE_SEL = 'neon'"),
  mainly('garage-tuning', "go('geartune')"),
  at('garage-tuning-name', 'garage.GTPSEL = { slot: 0 }'),
  mainly('dyno', "garage.GTPSEL = null; go('dyno'); dynoReset()"),
  at('dyno-power', "dynoStart('hp'); dynoStop()"),
  at('dyno-top-speed', "dynoReset(); dynoStart('vmax')"),
  at('dyno-0-100', "dynoReset(); dynoStart('acc')"),
];

/**
 * The scripts for the cars share one filter state. `cars-none-found` narrows it with an era 'x'
 * and the favourites, and `cars-selling` must clear both again; each change also sets `dirty`. The
 * money goes from 10 back to 2,345,000 in the same way. In the sale the price is the sum of its
 * parts: 34,500 is 30,000 and 4,500.
 */
export const SHOPS: Place[] = [
  mainly('cars', "dynoReset(); navReset('menu'); go('cars'); GYK.kat = false", { frames: 8, runsOn: true }),
  at('cars-filters', "GYK.kat = false; SHOPF.pseen = monoNow(); SHOPF.panel = 'f'", { frames: 1, runsOn: true }),
  at('cars-series', "GYK.kat = false; SHOPF.pseen = monoNow(); SHOPF.panel = 'seri'", { frames: 1, runsOn: true }),
  at('cars-cards', "SHOPF.panel = ''; ASEC.kart = 1", { runsOn: true }),
  at('cars-cards-below', 'ASEC.ky = 700', { runsOn: true }),
  at('cars-too-dear', "ASEC.kart = 0; garage.MONEY = 10; asSec('enzo')", { frames: 20, runsOn: true }),
  at('cars-none-found', "garage.MONEY = 2_345_000; SHOPF.q = 'fav'; SHOPF.f.era.add('x'); SHOPF.dirty = true", { runsOn: true }),
  at('cars-selling', "SHOPF.f.era.clear(); SHOPF.q = 'all'; SHOPF.dirty = true; SELL.conf = { car: 'sahin', price: 34_500, arac: 30_000, parca: 4500, left: 2, max: 3, rid: 'r' }", {
    frames: 20,
    runsOn: true,
  }),
  mainly('skins', "SELL.conf = null; go('skinshop')", { frames: 5 }),
  mainly('gems', "go('gemshop')", { frames: 5 }),
  mainly('nitro', "go('market')", { frames: 5 }),
  mainly('no-ads', "go('noads')", { frames: 5 }),
];
