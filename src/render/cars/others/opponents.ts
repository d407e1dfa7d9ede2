/** The entries of opponents in the list of cars: other players, ghosts and career bots. */

import { kaliperTh, kaliperTip, kaliperYon } from '../../../carart/calipers/choice';
import { kaliperAlt } from '../../../carart/calipers/drawing';
import { parseLook } from '../../../carart/look';
import { TYRE_DISC_MARGIN } from '../../../carart/ownCar';
import { sprKq } from '../../../carart/peers/laneScale';
import { peerGet } from '../../../carart/peers/schedule';
import { peerCarFix } from '../../../carart/peers/store';
import { trafficLook } from '../../../carart/peers/trafficVariants';
import { peerSprites } from '../../../carart/sprites';
import type { Disc, PeerComposite, SpriteSet } from '../../../carart/state';
import { finite, own } from '../../../core/json';
import { TAU } from '../../../core/math';
import { jumpBodyOffset } from '../../../drive/maps/current';
import { MPR } from '../../../drive/netRace';
import type { Peer, PeerView } from '../../../drive/racers';
import { standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { CARS } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { jmpSparks } from '../../fx/debris/jumps';
import { pfxPeer } from '../../fx/skins/police';
import { JMP } from '../../fx/state';
import { laneOwnS } from '../../lanes';
import { stopHzPeer } from '../../lights/groundGlow';
import { peerIzCiz } from '../../lights/trails';
import type { Box, CarEntry } from '../../state';
import { LANE_DIM2, RCARS, render, scene } from '../../state';
import { rightEdge } from '../../world/scene';
import { RC_GHOST_A_MP, rcBox } from '../carFade';
import { airkHoled } from '../holedBody';
import { farC } from '../lampViews';
import { drawBodyPicture, groundRow } from '../parts';
import { mp5NeonCol } from '../peerFields';
import { roofOf } from '../roof';
import { drawUnderglow } from '../underglow';
import { addBadge, drawCameraFlash } from './badges';
import { opponentEffects } from './opponentEffects';
import { closingIn, Placed, peerHead, peerTail, UNKNOWN_CAR } from './placed';
import { smoothPeer } from './smoothing';
import { drawStandIn } from './standIn';

/**
 * Stands in for a look string that is missing or empty.
 */
const STOCK_LOOK = trafficLook(0);
/** How far beyond the view's edges an opponent is still listed. */
const MARGIN = { left: 700, right: 100 };
/** Pixels by which one step of air suspension lowers a body, and the steps that there are. */
const AIR_STEP = 16;
const AIR_STEPS = 2;
/** From above this height (m) to below that, a car has landed. */
const LANDING = { from: 0.3, to: 0.06 };
const STOCK_CALIPER = 0;

/** What follows from the car `c` and the look string `k` that a peer has sent. */
function readLook(c: string | undefined, k: string | undefined) {
  // `own` keeps inherited names such as 'constructor' from passing as cars. The key may come back
  // changed, so everything below uses `carKey` and not `c`.
  const [carKey, text] = peerCarFix(c && own(CARS, c) ? c : UNKNOWN_CAR, k || STOCK_LOOK);
  const C = CARS[carKey];
  const { skin, kit, paint } = parseLook(carKey, text);
  const wheels = C.wheels.map(([cx, cy]) => ({ cx, cy, rT: C.tireR || C.wr }));
  // `c` and `k` go back exactly as they were sent, because `update` compares them with the next
  // packet to see whether the look has changed.
  return { c, k, carKey, text, C, paint, wheels, lamps: farC(C, skin, kit) };
}

/**
 * `update` settles where the car stands and runs even when it is out of view; `draw` relies on the
 * place and look that `update` left behind. What must outlast a frame, such as the last height and
 * the effect timers, is kept in the view `st`.
 */
class OpponentEntry extends Placed implements CarEntry {
  ln = 0;
  box: Box | null = null;
  ga = 1;
  readonly gA = RC_GHOST_A_MP;
  readonly st: PeerView;
  private readonly uid: string;
  private peer: Peer;
  private look: ReturnType<typeof readLook>;

  constructor(uid: string, peer: Peer, view: PeerView) {
    super();
    this.uid = uid;
    this.peer = peer;
    this.st = view;
    this.look = readLook(peer.c, peer.k);
  }

  /** Stands the car where its view is, on screen or not. */
  update(peer: Peer): void {
    const view = this.st;
    const height = JMP.on ? finite(peer.j) : 0;
    this.peer = peer;
    // Parsing a look is repeated only when one of the two strings differs from the last one read.
    if (this.look.c !== peer.c || this.look.k !== peer.k) this.look = readLook(peer.c, peer.k);
    // The place comes from the smoothed view, not from the packet, whereas the jump's height is
    // taken as reported.
    this.place(this.look.C, view.d, view.v, view.l, 1, height);
    this.ln = view.l;
    // `view.pj` is still the height of the previous update here. Both limits must be passed in one
    // step: 0.5 m followed by 0.05 m throws sparks, but 0.5, 0.2, 0.05 does not.
    if (JMP.on && view.pj > LANDING.from && height < LANDING.to) {
      jmpSparks(this.middleX, this.ground, laneOwnS(view.l), 0.3 * this.relative, view.l);
    }
    // Stored only after the test above, which needs the old value.
    view.pj = height;
    this.checkLanding(view);
  }

  draw(): void {
    const { ctx } = shell;
    const { uid, peer, look, x, y } = this;
    if (S.draftUid === uid) {
      // The current matrix turns the car's x into canvas pixels. It has to be read before
      // `standAt` moves the origin to the car.
      const m = ctx.getTransform();
      S.draftLeadDev = m.a * x + m.c * y + m.e;
    }
    const picture = peerGet(uid, look.carKey, look.text);
    const roof = roofOf(this.C, picture?.cv);
    // Without a picture the car gets only its shadow, the plain shapes and its badge: no lamps,
    // neon or effects.
    if (!picture) {
      this.drawShadow();
      drawStandIn(this, look.paint);
      addBadge(this, roof, uid, peer);
      return;
    }
    const bright = finite(peer.br) > 0 || closingIn(this.position, this.speed);
    stopHzPeer(this.st, look.lamps, this.k, x, this.ground, bright);
    this.drawShadow();

    // While `f` is set the body flickers between two opacities, about 3.5 times a second (22 /
    // 2π).
    const blink = !peer.f ? 1 : Math.sin(22 * S.time) > 0 ? 0.85 : 0.3;
    const drop = this.bodyDrop();
    standAt(x, y);
    // During a lane change `lane` is a fraction, so the nearest lane's dimming is taken, or none
    // if the table has no such lane.
    ctx.globalAlpha = (LANE_DIM2[Math.round(this.lane)] ?? 1) * blink * render.RC_GA;
    this.drawNeon();
    this.drawBody(peerSprites(picture, this.C, sprKq(this.scale * shell.RSD, this.lane, this.C.art, false)), drop);
    // The lamps shed the lane's dimming and the flicker, but keep the overall opacity.
    ctx.globalAlpha = render.RC_GA;
    // `drawBody` applies the drop itself; the lamps need the origin moved to stay on the lowered
    // body.
    ctx.translate(0, drop);
    this.drawLamps(bright, picture);
    ctx.restore();

    opponentEffects(this, uid, peer, this.st, look.carKey);
    addBadge(this, roof, uid, peer);
    if (!MPR.on) drawCameraFlash(this, peer);
  }

  /** How far the body stands below its place on the wheels. */
  private bodyDrop(): number {
    // More than two steps count as two. With `as` at 1.5 the body sinks 16 * 1.5 = 24 picture
    // pixels, times the scale. Up to 0.03 the suspension adds exactly 0, so `drawBody` can take
    // its simpler path.
    const steps = Math.min(AIR_STEPS, finite(this.peer.as));
    return (steps > 0.03 ? AIR_STEP * steps * this.scale : 0) + jumpBodyOffset(this.position, this.speed, this.scale);
  }

  private drawNeon(): void {
    const colour = mp5NeonCol(this.peer.ne);
    if (!colour) return;
    const { C, scale } = this;
    const { wheels } = this.look;
    // Measured from the car's origin, where the context already stands, and not in camera space.
    const ground = (groundRow(C) - C.oy) * scale;
    drawUnderglow(
      shell.ctx,
      colour,
      C,
      wheels,
      scale,
      ground,
      scene.nightNow,
      S.time,
      ground - 0.8 * wheels[0].rT * scale,
    );
  }

  /**
   * At its normal height the body's picture goes down whole, with the rims over it. Once it is
   * offset, the order becomes tyres, rims, then a holed body, so that the body can cover the tops
   * of wheels that stay on the road.
   */
  private drawBody(sprites: SpriteSet, drop: number): void {
    const { C, scale } = this;
    this.drawMirrored(sprites.body);
    if (drop === 0) drawBodyPicture(sprites.body, C, scale);
    else this.drawTyres(sprites);
    for (let wheel = 0; wheel < sprites.rims.length; wheel++) this.drawWheel(wheel, sprites.rims[wheel]);
    if (drop !== 0) drawBodyPicture(airkHoled(sprites, this.look.wheels, C), C, scale, drop);
  }

  /** The tyres alone, cut from the body's picture: they stay on the road while the body sinks. */
  private drawTyres(sprites: SpriteSet): void {
    const { ctx } = shell;
    const { wheels } = this.look;
    ctx.save();
    ctx.beginPath();
    for (let wheel = 0; wheel < wheels.length; wheel++) {
      const radius = (wheels[wheel].rT + TYRE_DISC_MARGIN) * this.scale;
      // Each circle needs its own starting point. Without it `arc` would join the circles with a
      // straight line, and the clip would take in bodywork between them.
      ctx.moveTo(this.hubX(wheel) + radius, this.hubY(wheel));
      ctx.arc(this.hubX(wheel), this.hubY(wheel), radius, 0, TAU);
    }
    ctx.clip();
    // Drawn without the drop, so that the tyres keep their place on the road.
    drawBodyPicture(sprites.body, this.C, this.scale);
    ctx.restore();
  }

  private drawWheel(wheel: number, rim: Disc | null): void {
    if (!rim) return;
    const { carKey, wheels, C } = this.look;
    const x = this.hubX(wheel);
    const y = this.hubY(wheel);
    const angle = kaliperTh(carKey, wheel, kaliperYon(C));
    const holed = kaliperAlt(
      shell.ctx,
      rim,
      wheels[wheel].rT,
      this.scale,
      x,
      y,
      angle,
      STOCK_CALIPER,
      0,
      kaliperTip(carKey),
    );
    // When there is no holed copy this passes undefined, and `drawRim` falls back to the rim's own
    // picture, the only one it may draw as a spinning copy.
    this.drawRim(wheel, rim, holed?.cv);
  }

  /**
   * Expects the origin at the car, already lowered with the body.
   */
  private drawLamps(bright: boolean, picture: PeerComposite): void {
    const { peer, look, k } = this;
    peerTail(this, look.lamps, bright, picture);
    peerIzCiz(this.uid, peer, look.lamps, k);
    peerHead(this, look.lamps, peer.hl === 1);
    if (peer.pl === 1) pfxPeer(peer, look.carKey, this.C, k);
  }
}

/** Each opponent keeps its entry for as long as its view lives. */
const entries = new WeakMap<PeerView, OpponentEntry>();

/** Adds another racer to the cars that this frame draws. */
export function peerRcEkle(uid: string, peer: Peer): void {
  const view = smoothPeer(uid, peer);
  if (!view) return;
  // Keyed by the view and not by `uid`: a racer whose view was deleted and made again gets a new
  // entry too.
  let entry = entries.get(view);
  if (!entry) {
    entry = new OpponentEntry(uid, peer, view);
    entries.set(view, entry);
  }
  // Comes before the test for visibility, so the look, the place and the last height stay current
  // while the car is out of view.
  entry.update(peer);
  if (entry.x <= -MARGIN.left || entry.x >= rightEdge() + MARGIN.right) return;
  entry.box = rcBox(entry.C, entry.scale, entry.x, entry.y);
  RCARS.push(entry);
}
