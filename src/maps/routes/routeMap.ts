/** The frame of a map that is a route of regions: which pictures it holds, and the order in which it draws. */

import type { Job } from '../../core/job';
import type { MapCode } from '../../drive/maps/module';
import { scene } from '../../render/state';
import { shadeTunnel } from '../../render/world/night';
import { DRIFT } from '../../render/world/road/ground';
import { paintNow } from '../../shell/paintNow';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { beginCells } from '../pictures/cells';
import { onOwnGrid, view } from '../pictures/draw';
import { beginBlocks } from '../pictures/keptBlocks';
import { isDark, layerTint, type MapMode } from '../pictures/mode';
import type { Slicing } from '../pictures/sheet';
import { PictureStore, type StoreSettings } from '../pictures/store';
import { prepareGrains } from './brushes';
import { type Built, drawBuilt, type Gate } from './built';
import { type Course, newSection } from './course';
import { isCellSheet } from './files';
import { coverVerges, drawGround, MOTTLE } from './ground';
import { beginLights } from './lights';
import { drawRepeated, jobName, keyOf, type Sprite, spriteAhead } from './sprites';
import { bolumler, clipBetween, metreAt, type Span, sharesView, stage, takeLight, visible, xOf } from './stage';
import { RIPPLES } from './water';

export interface Region {
  /** Its layers ("katman"), level, from far to near. */
  far(B: Span): void;
  /** What leans with the road: its roadside, or its bridge. */
  edge?(B: Span): void;
  /** The colour of its land by day; a bridge has water instead. It goes on where its nearest pictures end. */
  ground?: string;
  /** That is a canal or a river, on which no snow lies. */
  water?: boolean;
  /** Its verges are grass, not pavement; that grass may lie under sand. */
  rural?: boolean;
  sand?: Readonly<Record<MapMode, string>>;
}

interface RoutePlan {
  course: Course;
  pictures: Pick<StoreSettings, 'folder' | 'files' | 'outlines' | 'scale' | 'decodes' | 'patient'>;
  /** The layers that each kind of region needs. */
  kat(tip: string): readonly string[];
  /** Whether memory is too tight to hold the regions on both sides of a tunnel. Without: always. */
  tight?(): boolean;
  /** How far beyond the view its regions go to the graphics chip, m. Without: as soon as they have come. */
  lookAhead?(): number;
  regions: Readonly<Record<string, Region>>;
  lining: Sprite;
  /** The veil ("örtü") over what shows of a tunnel. */
  tunelOrt?: string;
  /** A tunnel's entry, or its exit ("çıkış"), by the kind of section outside. */
  portal(cikis: boolean, outside: string): Built;
  /** The kind of its bridge, and the anchorage ("ankraj") at each end. */
  bridge: string;
  ankraj: Gate;
  ust?: Gate;
  /** The pictures of all these gates, which are held from beginning to end. */
  built: readonly string[];
  /** All that it bakes besides the above. */
  sprites(): readonly Sprite[];
}

const COPY_SLICING: Slicing = { above: () => 1024, columns: 1000, before: 1, after: 1 };

export class RouteMap {
  readonly store: PictureStore;
  private readonly plan: RoutePlan;
  private readonly course: Course;
  private readonly nearest = newSection();
  private readonly walked = newSection();
  private readonly paved: number[] = [];
  /** The place in the route of the furthest section whose pictures have been sent to the graphics chip. */
  private warmed = -1;

  constructor(plan: RoutePlan) {
    this.plan = plan;
    this.course = plan.course;
    this.store = new PictureStore({
      ...plan.pictures,
      state: plan.course.state,
      tint: layerTint,
      copyScale: () => 0.5,
      copySlicing: (key) => (isCellSheet(key) ? undefined : COPY_SLICING),
      planned: !!plan.lookAhead,
      renewed: () => {
        this.warmed = -1;
        this.onPis();
      },
    });
  }

  /** The map as the rest of the game calls it. */
  code(): MapCode {
    return {
      layers: {
        far: onOwnGrid((px) => this.uzak(px)),
        behindRoad: onOwnGrid(() => this.tunelArka()),
        verge: () => this.drawVerges(),
        light: () => this.drawLight(),
      },
      pavedStretches: () => this.pavedStretches(),
      preload: () => this.onYukle(),
      busy: this.store.busy,
      ready: this.store.ready,
      releaseOwn: () => this.release(),
    };
  }

  /** The same for a map whose start a seed chooses. */
  seededCode(): MapCode {
    return { ...this.code(), start: (seed) => this.course.baslat(seed) };
  }

  /** Asks for ("ön yükle") what is needed where a run begins, wherever the last one ended. */
  private onYukle(): void {
    this.course.gsig = -1;
    this.gerekliGuncelle(0);
    this.store.preload();
    this.onPis();
  }

  /** The far ("uzak") layer, with the duties of the frame. */
  private uzak(px: number): void {
    const { course } = this;
    this.gerekliGuncelle(px / PXM);
    this.store.beginFrame();
    beginCells();
    beginBlocks();
    takeLight(this.store);
    stage.px = px;
    beginLights();
    course.state.ici = course.tunelU(px / PXM) >= 0 ? 1 : 0;
    if (this.plan.lookAhead) this.isitPlan(px / PXM, metreAt(view.vR) + this.plan.lookAhead());
    bolumler(course);
    this.drawRegions('far');
  }

  /** All that leans with the road, behind ("arka") it. */
  private tunelArka(): void {
    this.drawRegions('edge');
    this.drawTunnel();
    this.drawBridgeEnds();
    this.drawOverpass();
  }

  /** Holds the pictures of the regions that are needed at a distance, and no others. */
  private gerekliGuncelle(dist: number): void {
    const { course, plan } = this;
    const mask = course.gerekli(dist, plan.tight?.() ?? true);
    if (mask === course.gsig) return;
    course.gsig = mask;
    this.warmed = -1;
    this.store.hold([...plan.built, ...course.TIPLER.filter((tip) => mask & course.bitOf(tip)).flatMap(plan.kat)]);
  }

  /** Has the pictures of the sections at two distances uploaded ahead of need. */
  private isitPlan(from: number, to: number): void {
    const { course, plan, store } = this;
    const { i, tip } = course.bolum(to);
    if (i === this.warmed) return;
    this.warmed = i;
    for (const layer of [...plan.built, ...[course.sec(from), tip].flatMap(plan.kat)]) store.warm(layer);
  }

  private drawLight(): void {
    const { course } = this;
    const { tunelOrt } = this.plan;
    const tunnel = course.yakin(stage.px / PXM, 'tunel', this.nearest);
    if (tunelOrt && tunnel) shadeTunnel(tunelOrt, xOf(tunnel.a), xOf(tunnel.b));
  }

  private release(): void {
    this.course.gsig = -1;
    this.store.release();
  }

  /** Has every sprite that is missing baked ahead ("ön pişir"). */
  private onPis(): void {
    const { store, plan } = this;
    const lit = isDark(store.mode) && shell.GQUAL !== 'lo';
    const signs = [plan.ankraj, plan.ust ?? []]
      .flat()
      .flatMap((gate) => this.course.TIPLER.map(gate))
      .flatMap(({ sign, signLight }) => [sign ?? [], signLight ?? []].flat());
    store.queue.add('@grains', prepareGrains());
    for (const sprite of new Set([
      ...plan.sprites(),
      MOTTLE,
      ...RIPPLES,
      ...(plan.lining.strip ?? [plan.lining]),
      ...signs,
    ])) {
      if (store.baked(keyOf(sprite)) || (sprite.glows && !lit)) continue;
      store.queue.add(jobName(sprite), this.bakeAhead(sprite));
    }
  }

  private *bakeAhead(sprite: Sprite): Job {
    yield* prepareGrains();
    const picture = yield* spriteAhead(sprite, this.store);
    yield;
    paintNow(picture);
  }

  private drawRegions(depth: 'far' | 'edge'): void {
    const { ctx } = shell;
    for (let i = 0; i < visible.n; i++) {
      const B = visible.spans[i];
      const region = this.plan.regions[B.tip];
      if (!region) continue;
      ctx.save();
      if (sharesView(B)) clipBetween(B.xa, B.xb);
      if (depth === 'far' && region.ground) drawGround(region.ground, region.water ?? false, B);
      region[depth]?.(B);
      ctx.restore();
    }
  }

  private drawTunnel(): void {
    const { course, plan } = this;
    const tunnel = course.yakin(stage.px / PXM, 'tunel', this.nearest);
    if (!tunnel) return;
    const entry = xOf(tunnel.a);
    const exit = xOf(tunnel.b);
    const from = Math.max(view.vL, entry);
    const to = Math.min(view.vR, exit);
    // The lights outside are cut to their regions, and need no wall that hides them.
    if (to > from) drawRepeated(plan.lining, entry, from, to);
    drawBuilt(plan.portal(false, course.beside(tunnel, -1)), entry);
    drawBuilt(plan.portal(true, course.beside(tunnel, 1)), exit);
  }

  private drawBridgeEnds(): void {
    const { course, plan } = this;
    const bridge = course.yakin(stage.px / PXM, plan.bridge, this.nearest);
    if (!bridge) return;
    drawGate(plan.ankraj, bridge.a, course.beside(bridge, -1));
    drawGate(plan.ankraj, bridge.b, course.beside(bridge, 1));
  }

  private drawOverpass(): void {
    const { course, plan } = this;
    const section = course.yakin(stage.px / PXM, 'ust', this.nearest);
    if (plan.ust && section) drawGate(plan.ust, (section.a + section.b) / 2, course.beside(section, 1));
  }

  /** All is paved but what runs through the countryside. The edges just out of view count, as they fade into it. */
  private pavedStretches(): readonly number[] {
    const { course, paved, walked } = this;
    const last = metreAt(view.vR + DRIFT.reach);
    paved.length = 0;
    for (let metre = metreAt(view.vL - DRIFT.reach); metre < last; metre = walked.b + 0.01) {
      course.bolum(metre, walked);
      const rural = !!this.plan.regions[walked.tip]?.rural;
      const open = paved.length % 2 === 1;
      if (rural === open) paved.push(xOf(walked.a));
    }
    if (paved.length % 2) paved.push(Infinity);
    return paved;
  }

  private drawVerges(): void {
    const { course, walked } = this;
    const last = metreAt(view.vR + DRIFT.reach);
    for (let metre = metreAt(view.vL - DRIFT.reach); metre < last && !scene.WIN; metre = walked.b + 0.01) {
      course.bolum(metre, walked);
      const sand = this.plan.regions[walked.tip]?.sand;
      if (sand) coverVerges(sand[this.store.mode], xOf(walked.a), xOf(walked.b));
    }
  }
}

/** Where a tunnel lies beyond, its portal covers the border. */
function drawGate(gate: Gate, metre: number, beyond: string): void {
  if (beyond !== 'tunel') drawBuilt(gate(beyond), xOf(metre));
}
