import { guard } from '../../core/guard';
import { own } from '../../core/json';
import { fabBot, fabH } from '../../garage/paint';
import { garage, SKIN } from '../../garage/state';
import { shell } from '../../shell/state';
import { newSurface, tvkSifirla } from '../../shell/surface';
import { skinAvail } from '../../shop/skinOffer';
import { CARS } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import { cutOutCar, kstdAcik } from '../background';
import { composeCar, logged } from '../compose';
import { canCompose, paintOfLook, parseLook, wholeCarSkin } from '../look';
import { kenarStd } from '../pixels/outline';
import { paintBody } from '../pixels/paint';
import { type Look, PEER_W, type PeerComposite } from '../state';
import { canvasOf, pixelsOf, readableCopy, rework, type Surface } from '../surfaces';
import { peerCarFix, peerCompKoy, readyPeer, touched } from './store';
import { trfTabSakla, trfTabTuret, trfTabUygun } from './trafficPaint';

/** The showroom's big copies: their width, that on low graphics, how many are kept, and who holds them, oldest first. */
const KENAR = { hiW: 1024, hiLo: 720, hiTut: 6, hiL: [] as PeerComposite[] };

/**
 * The look of another car. A uid that begins with "_" is a local preview, which wears the player's skin for that car.
 * Bots come in one of the factory colours; traffic has none.
 */
export function peerLook(uid: string, car: string, cfg: string): Look {
  const look = parseLook(car, cfg);
  look.running = S.running;
  if (uid.startsWith('_')) look.skin = garage.THUMB_PLAIN ? null : (SKIN.eq[car] ?? null);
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
  const [car, cfg] = peerCarFix(askedCar, askedCfg);
  if (!own(CARS, car)) return null;
  const known = readyPeer(uid, car, cfg) ?? trfTabTuret(uid, car, cfg);
  if (known) return touched(known);
  const look = { ...peerLook(uid, car, cfg), ...changes };
  return (canCompose(look) && guard(() => logged(() => build(uid, cfg, look)))) || null;
}

/** The width of the big copy that a uid gets besides; 0 for none. */
function kenarHiW(uid: string, fullWidth: number): number {
  if (!/^_(shop|intro)_/.test(uid) || fullWidth <= PEER_W) return 0;
  return Math.min(fullWidth, shell.GQN === 0 ? KENAR.hiLo : KENAR.hiW);
}

function build(uid: string, cfg: string, look: Look): PeerComposite {
  const C = CARS[look.car];
  const bigWidth = kenarHiW(uid, C.W);

  const { surface, clear } = composeCar(look, { fast: true });
  const pixels = cutAndReduce(surface, look.car, bigWidth || PEER_W);
  if (trfTabUygun(uid, cfg)) trfTabSakla(look.car, pixels, clear);
  const paint = paintOfLook(look);
  if (paint) paintBody(pixels, { car: C, paint, clear, scale: pixels.width / C.W });

  const picture = canvasOf(pixels);
  const peer = peerCompKoy(uid, look.car, cfg, {
    cv: bigWidth ? reduced(picture, Math.round((C.H * PEER_W) / C.W)) : picture,
    hi: bigWidth ? picture : null,
    ws: clear,
    gt: Boolean(wholeCarSkin(look)?.tek),
  });
  if (bigWidth) limitBigCopies(peer);
  return peer;
}

/**
 * The car without background at another width. Uses the composite up. It is cut at full size: reduced, dark grilles
 * and skirts blend into the background's colour and would come out ragged.
 */
function cutAndReduce(composite: Surface, car: string, width: number): ImageData {
  const { canvas } = composite;
  rework(composite, (full) => cutOutCar(full, car, false));
  const small = readableCopy(canvas, width, Math.max(1, Math.round((canvas.height * width) / canvas.width)));
  const pixels = pixelsOf(small);
  tvkSifirla(canvas);
  tvkSifirla(small.canvas);
  if (kstdAcik()) kenarStd(pixels);
  return pixels;
}

function reduced(picture: HTMLCanvasElement, height: number): HTMLCanvasElement {
  const surface = newSurface(PEER_W, height);
  surface.imageSmoothingQuality = 'high';
  surface.drawImage(picture, 0, 0, PEER_W, height);
  return surface.canvas;
}

function limitBigCopies(newest: PeerComposite): void {
  const surplus = KENAR.hiL.push(newest) - KENAR.hiTut;
  for (const oldest of KENAR.hiL.splice(0, Math.max(0, surplus))) {
    tvkSifirla(oldest.hi);
    oldest.hi = null;
  }
}
