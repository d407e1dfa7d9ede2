/** The lane traffic's entries in the list of cars. */

import { sprKq, TRAFFIC_SIZE } from '../../../carart/peers/laneScale';
import { peerGet } from '../../../carart/peers/schedule';
import { pictureKeys } from '../../../carart/peers/trafficVariants';
import { peerSprites } from '../../../carart/sprites';
import type { PeerComposite } from '../../../carart/state';
import { own } from '../../../core/json';
import { LNS } from '../../../drive/lanes';
import { curModule } from '../../../drive/maps/current';
import { MODES, ofMode } from '../../../drive/mode';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { shell } from '../../../shell/state';
import { CARS } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { drawTrfWarn } from '../../fx/debris/impact';
import { jmpNpcH } from '../../fx/debris/jumps';
import { JMP } from '../../fx/state';
import { stopHzPeer } from '../../lights/groundGlow';
import type { Box, CarEntry } from '../../state';
import { LANE_DIM, RCARS, render, scene } from '../../state';
import { rightEdge, roadX } from '../../world/scene';
import { rcBox } from '../carFade';
import { drawKeptBody } from '../keptBody';
import { tirRcBox, tirTrfCiz } from '../lorries/drawing';
import { standOnPixel } from '../parts';
import { drawCompactBar, drawPoliceLivery, drawWreckDressing } from './dressing';
import { closingIn, Placed, peerHead, peerTail, SPRAY_SPEED, UNKNOWN_CAR } from './placed';
import { drawStandIn } from './standIn';

/** How far beyond the view's edges an entry is still listed, and the length assumed for an unmeasured lorry. */
const MARGIN = { left: 320, right: 220, lorry: 420 };
/** The patrol (devriye) car has its livery in its picture. */
const PATROL_CAR = 'devriye';

/**
 * Modes are asked in the order of `MODES`, and the first whose `draw` returns true ends the
 * search, so later ones are not asked. A mode without a cast or a `draw` is passed over.
 */
function drawnByMode(traffic: Traffic, x: number, position: number): boolean {
  for (const { cast } of MODES) if (cast?.draw?.(traffic, x, position)) return true;
  return false;
}

class TrafficEntry extends Placed implements CarEntry {
  ln = 0;
  box: Box | null = null;
  ga = 1;
  /** Its place in `LNS.trf`. */
  index = 0;
  readonly st: Traffic;
  /** What its picture is asked for by, kept with the car, paint and skin that it was made of. */
  private look = { car: '', paint: -1, skin: undefined as string | undefined, uid: '', text: '' };

  constructor(traffic: Traffic) {
    super();
    this.st = traffic;
  }

  /**
   * The result indexes `CARS` and also goes into the picture's keys, so a car that `CARS` lacks is
   * measured and drawn as `UNKNOWN_CAR` in both places.
   */
  get carKey(): string {
    return own(CARS, this.st.car) ? this.st.car : UNKNOWN_CAR;
  }

  draw(): void {
    const { st: traffic, x, position } = this;
    if (traffic.tir) tirTrfCiz(traffic, x, position);
    else if (!drawnByMode(traffic, x, position)) this.drawCar();
  }

  private picture(): PeerComposite | null {
    const { paint, skin } = this.st;
    const car = this.carKey;
    if (this.look.car !== car || this.look.paint !== paint || this.look.skin !== skin) {
      const [uid, text] = pictureKeys({ car, paint, skin });
      this.look = { car, paint, skin, uid, text };
    }
    return peerGet(this.look.uid, car, this.look.text);
  }

  private drawCar(): void {
    const picture = this.picture();
    this.checkLanding(this.st);
    if (picture) this.drawFromPicture(picture);
    else {
      this.drawShadow();
      drawStandIn(this, this.st.paint);
    }
    if (this.index === LNS.trfA) drawTrfWarn(this.x + 30, this.y - 44, this.position - scene.viewDist);
  }

  private drawFromPicture(picture: PeerComposite): void {
    const { st: traffic, C, x, y, scale, position, speed } = this;
    const bright = !!traffic.q || closingIn(position, speed);
    stopHzPeer(traffic, C, this.k, x, this.ground, bright);
    this.drawShadow();

    const { ctx } = shell;
    const opacity = ctx.globalAlpha;
    // These six numbers are put back by `setTransform` below, as `opacity` is. There is no
    // `ctx.save` here, so a return in between would leave both changed for whatever is drawn next.
    const { a, b, c, d, e, f } = standOnPixel(x, y);
    // A car between two lanes takes the dimming of the nearer one: lane 1.4 reads entry 1, lane
    // 1.6 entry 2. A lane without an entry is not dimmed.
    ctx.globalAlpha = (LANE_DIM[Math.round(this.lane)] ?? 1) * render.RC_GA;
    for (const { cast } of MODES) cast?.transform?.(traffic, scale, C);
    // Read after the modes' transforms, so that the body and the rims, which are both given
    // `place`, include them.
    const place = ctx.getTransform();
    const sprites = peerSprites(picture, C, sprKq(scale * shell.RSD, this.lane, C.art, true));
    this.drawMirrored(sprites.body);
    const { jump } = curModule();
    if (jump) jump.drawBody(sprites, C, scale, jump.bodyOffset(position, speed, scale));
    else drawKeptBody(sprites.body, C, scale, 0, place);
    // The list may have gaps, so the index is kept as the wheel's number.
    for (let wheel = 0; wheel < sprites.rims.length; wheel++) {
      const rim = sprites.rims[wheel];
      if (rim) this.drawRim(wheel, rim, rim.cv, place);
    }
    peerTail(this, C, bright, picture);
    if (!traffic.wreck) peerHead(this, C, false);
    if (speed > SPRAY_SPEED) this.spray(0.4, x, 30, 50);
    this.dress(sprites.body);
    ctx.setTransform(a, b, c, d, e, f);
    ctx.globalAlpha = opacity;

    // The car's transform is undone by now, which is why the effects are given x and y while
    // `dress` is not.
    for (const { cast } of MODES) cast?.effects?.(traffic, x, y, scale, C);
  }

  private dress(body: HTMLCanvasElement): void {
    const { st: traffic, scale, C, index } = this;
    for (const { cast } of MODES) cast?.dress?.(traffic, scale, C, body);
    if (traffic.wreck) drawWreckDressing(this, index);
    else if (traffic.cop) drawCompactBar(this, index);
    // Tested apart from the chain above: a wrecked police car loses its light bar but keeps its
    // livery.
    if (traffic.cop && traffic.car !== PATROL_CAR) drawPoliceLivery(this);
  }
}

/** Each vehicle keeps its entry for as long as it lives. */
const entries = new WeakMap<Traffic, TrafficEntry>();

function inView(traffic: Traffic, x: number): boolean {
  // A lorry whose `lenPx` is 0 or unset counts as 420 long. With no shift and `FOVL` at 0 it stays
  // listed down to x = -740, a car only to -320.
  const length = traffic.tir ? traffic.lenPx || MARGIN.lorry : 0;
  const shift = ofMode('camera')?.slides ? S.wOff : 0;
  return x <= rightEdge() + MARGIN.right && x + shift >= -MARGIN.left - render.FOVL - length;
}

/** Push the entry of a traffic car, and of an opponent, to `RCARS`; the view stands in `scene`. */
export function trfRcEkle(traffic: Traffic, index: number): void {
  const position = trfPos(traffic);
  if (!inView(traffic, roadX(position))) return;
  let entry = entries.get(traffic);
  if (!entry) {
    entry = new TrafficEntry(traffic);
    entries.set(traffic, entry);
  }
  // Must come before the box, which is worked out from the x, y and scale of this placing.
  entry.place(CARS[entry.carKey], position, traffic.v, traffic.lane, TRAFFIC_SIZE, JMP.on ? jmpNpcH(position) : 0);
  entry.index = index;
  // Only a null or undefined `zl` falls back to the lane; 0 is kept.
  entry.ln = traffic.zl ?? traffic.lane;
  if (traffic.tir) entry.box = tirRcBox(traffic, entry.x, position);
  else entry.box = rcBox(entry.C, entry.scale, entry.x, entry.y);
  // The same object is pushed each time and overwritten by the next call for this vehicle, so a
  // listed entry is no snapshot.
  RCARS.push(entry);
}
