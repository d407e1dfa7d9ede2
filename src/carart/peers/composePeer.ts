import { guard } from '../../core/guard';
import { finish, type Job, WAITS } from '../../core/job';
import { own } from '../../core/json';
import { fabBot, fabH } from '../../garage/paint';
import { skinAvail } from '../../garage/skinOffer';
import { SKIN } from '../../garage/state';
import { decodedAhead } from '../../shell/decoded';
import { shell } from '../../shell/state';
import { freePixels, tvkSifirla } from '../../shell/surface';
import { CARS } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import { cutOutOtherCar, kstdAcik } from '../background';
import { composeShell, fitWheels, logged } from '../compose';
import { canCompose, drawnPictures, paintOfLook, parseLook, rimPictures, wholeCarSkin } from '../look';
import { returnMask } from '../pixels/masks';
import { outlineJob } from '../pixels/outline';
import { paintJob } from '../pixels/paint';
import { shrink } from '../pixels/shrink';
import { carart, type Look, PEER_COMP, PEER_W, type PeerComposite } from '../state';
import { canvasInBands, canvasOf } from '../surfaces';
import { peerCarFix, peerCompKoy, readyPeer, rims, touched } from './store';
import { baseFor, shrinkTraffic, trfTabSakla, trfTabTuret, trfTabUygun } from './trafficPaint';

/** The showroom's big copies: their width, that on low graphics, how many are kept, and who holds them, oldest first. */
const KENAR = { hiW: 1024, hiLo: 720, hiTut: 6, hiL: [] as PeerComposite[] };

/**
 * The look of another car. A uid that begins with "_" is a local preview, which wears the player's skin for that car.
 * Bots come in one of the factory colours; traffic has none.
 */
export function peerLook(uid: string, car: string, cfg: string): Look {
  const look = parseLook(car, cfg);
  look.running = S.running;
  if (uid.startsWith('_')) look.skin = SKIN.eq[car] ?? null;
  else if (look.skin && !skinAvail(look.skin)) look.skin = null;
  if (fabBot(uid)) return { ...look, paint: 0, factoryColour: fabH(uid, car) };
  return uid.startsWith('trf:') ? { ...look, factoryColour: null } : look;
}

/**
 * Composes another car now and keeps it under `uid`; null while its pictures are loading. `changes` overrule the look
 * string, for previews (`{ skin: null }`); they are no part of the key, so each needs a uid of its own.
 */
export function composePeerCar(
  uid: string,
  askedCar: string,
  askedCfg: string,
  changes?: Partial<Look>,
): PeerComposite | null {
  const ready = readyPeer(uid, askedCar, askedCfg);
  if (ready) return touched(ready);
  return guard(() => logged(() => finish(peerJob(uid, askedCar, askedCfg, changes)))) ?? null;
}

/**
 * The same between frames. It waits until the pictures that it draws have been decoded: a frame would have to do it, and
 * what is no longer asked for is let go.
 */
export function* peerAhead(uid: string, car: string, cfg: string, changes?: Partial<Look>): Job<PeerComposite | null> {
  const look = own(CARS, car) && !baseFor(uid, car, cfg) ? { ...peerLook(uid, car, cfg), ...changes } : null;
  const pictures = look && !readyPeer(uid, car, cfg) ? drawnPictures(look) : [];
  let job = peerJob(uid, car, cfg, changes);
  for (let { arrived } = rims; ; yield) {
    while (!decodedAhead(pictures)) yield WAITS;
    // It may already have its plain rims.
    if (arrived !== rims.arrived) job = peerJob(uid, car, cfg, changes);
    arrived = rims.arrived;
    // They are drawn a good while after the body.
    if (look) decodedAhead(rimPictures(look));
    carart.CMP_OUT++;
    try {
      const step = logged(() => job.next());
      if (step.done) return step.value;
    } finally {
      carart.CMP_OUT--;
    }
  }
}

/** Composes another racer's car, as work that can be spread over frames. */
function* peerJob(uid: string, askedCar: string, askedCfg: string, changes?: Partial<Look>): Job<PeerComposite | null> {
  const [car, cfg] = peerCarFix(askedCar, askedCfg);
  if (!own(CARS, car)) return null;
  const known = readyPeer(uid, car, cfg);
  if (known) return touched(known);
  const base = baseFor(uid, car, cfg);
  if (base) return yield* trfTabTuret(uid, car, cfg, base);
  const look = { ...peerLook(uid, car, cfg), ...changes };
  return canCompose(look) ? yield* build(uid, cfg, look) : null;
}

/** The width of the big copy that a uid gets besides; 0 for none. */
function kenarHiW(uid: string, fullWidth: number): number {
  if (!/^_(shop|intro|studio)_/.test(uid) || fullWidth <= PEER_W) return 0;
  return Math.min(fullWidth, shell.GQN === 0 ? KENAR.hiLo : KENAR.hiW);
}

/**
 * It is cut and painted at full size: reduced, dark grilles and skirts would blend into the background and come out
 * ragged, and thin chrome into the body and come out speckled. Only traffic, whose base is kept, is painted small.
 */
function* build(uid: string, cfg: string, look: Look): Job<PeerComposite> {
  const C = CARS[look.car];
  const bigWidth = kenarHiW(uid, C.W);
  const isTraffic = trfTabUygun(uid, cfg);
  const paint = paintOfLook(look);

  const shell = yield* composeShell(look, true);
  const { clear } = shell;
  yield* fitWheels(shell, look);
  yield* cutOutOtherCar(shell.pixels, look.car, false);
  if (paint && !isTraffic) yield* paintJob(shell.pixels, { car: C, paint, clear, scale: 1 });
  const pixels = yield* shrink(shell.pixels, bigWidth || PEER_W);
  returnMask(shell.pixels.data);
  if (kstdAcik()) yield* outlineJob(pixels);
  if (isTraffic) trfTabSakla(look.car, pixels, clear);
  if (paint && isTraffic) yield* paintJob(pixels, { car: C, paint, clear, scale: pixels.width / C.W });

  let small = pixels;
  if (isTraffic) small = yield* shrinkTraffic(pixels, look.car);
  else if (bigWidth) small = yield* shrink(pixels, PEER_W);
  const hi = bigWidth ? yield* canvasInBands(pixels) : null;
  yield;
  const peer = peerCompKoy(uid, look.car, cfg, {
    cv: canvasOf(small),
    hi,
    ws: clear,
    gt: Boolean(wholeCarSkin(look)?.tek),
  });
  freePixels(pixels);
  freePixels(small);
  if (bigWidth) limitBigCopies(peer);
  return peer;
}

/** Lets go of the big copies whose cars are no longer kept. */
export function forgetDroppedCopies(): void {
  const kept = new Set(PEER_COMP.values());
  KENAR.hiL = KENAR.hiL.filter((peer) => kept.has(peer));
}

function limitBigCopies(newest: PeerComposite): void {
  const surplus = KENAR.hiL.push(newest) - KENAR.hiTut;
  for (const oldest of KENAR.hiL.splice(0, Math.max(0, surplus))) {
    tvkSifirla(oldest.hi);
    oldest.hi = null;
  }
}
