import { sasiGeo } from '../../../carart/chassis/carChassis';
import type { PartKey } from '../../../carart/chassis/geometry';
import { SASI, SCHEMATIC_BACKGROUND } from '../../../carart/chassis/schematic';
import { highlightBeat, PHOTO_EDGE, photoFrame, pulsingGold, saveAndClip } from '../../../carart/photoFrame';
import { grown, type Point, type Rect } from '../../../core/geometry';
import { own } from '../../../core/json';
import { _L, _T } from '../../../i18n/text';
import { comesLater } from '../../../shell/ask';
import { R } from '../../../shell/canvas';
import { framed, framedDisc, rule } from '../../../shell/draw/panels';
import { widthOf, write } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { img, imgOk } from '../../../shell/images';
import { INK } from '../../../shell/palette';
import { shell } from '../../../shell/state';
import { drawSteady } from '../../../shell/steady';
import { airCooled } from '../../../vehicle/engineLayout';
import { gearboxAvailable } from '../../../vehicle/gears';
import { UPG, type UpgradeKey, vehicle } from '../../../vehicle/state';
import { airkSasiDraw } from '../bellows';
import { SIDE_VIEW } from '../layout';
import { chassisPhoto, drawLiftBay } from './liftBay';

/** A dot on the chassis for an upgrade. Its `grid` picture shows the four levels in reading order. */
interface Chip {
  key: UpgradeKey;
  grid: string;
  name: string;
}

const MECH_CHIPS: readonly Chip[] = [
  {
    key: 'radiator',
    grid: 'grid_radiator',
    get name() {
      return airCooled() ? _T('YAĞ SOĞUTUCU') : _T('RADYATÖR');
    },
  },
  { key: 'inter', grid: 'grid_inter', name: _T('İNTERCOOLER') },
  { key: 'motor', grid: 'grid_engine', name: _T('MOTOR') },
  { key: 'turbo', grid: 'grid_turbo', name: _T('TURBO') },
  { key: 'clutch', grid: 'grid_clutch', name: _T('DEBRİYAJ') },
  { key: 'gearbox', grid: 'grid_gearbox', name: _T('VİTES KUTUSU') },
  { key: 'brakes', grid: 'grid_brakes', name: _T('FREN DİSKİ') },
];

/** Each upgrade's part of the schematic. A turbo can be fitted to any car, so it shares the engine's place. */
const SASI_KEY: Record<string, PartKey> = {
  radiator: 'radiator',
  inter: 'intercooler',
  motor: 'engine',
  turbo: 'engine',
  clutch: 'clutch',
  gearbox: 'gearbox',
  brakes: 'brakeDiscs',
  tires: 'tyres',
};

/** The level picture: its width, and its distances from the frame's top and side. */
const CARD = { width: 150, top: 30, side: 12 };

/** Where an upgrade's chip sits, 0..1 across the frame; null when the car has no such part. */
export function mechChipPos(key: string): Point | null {
  const part = own(SASI_KEY, key);
  return (part && sasiGeo()?.parts[part].markers[0]) ?? null;
}

const inFrame = ({ x, y }: Point): Point => ({ x: SIDE_VIEW.x + x * SIDE_VIEW.w, y: SIDE_VIEW.y + y * SIDE_VIEW.h });

const WITH_FRAME = R((): Rect => grown(SIDE_VIEW, PHOTO_EDGE));

/** The garage's view of the car from above, with the selected upgrade marked. */
export function drawMechPhoto(selected: string | null): void {
  const chosen = MECH_CHIPS.find((chip) => chip.key === selected);
  let isWhole = false;
  drawSteady(drawMechPhoto, WITH_FRAME, () => {
    photoFrame(SIDE_VIEW);
    saveAndClip(SIDE_VIEW, 10);
    isWhole = drawChassis(selected, chosen !== undefined);
    if (isWhole) for (const chip of MECH_CHIPS) drawChip(chip, chip === chosen);
    if (isWhole && chosen && imgOk(chosen.grid)) drawLevelCard(chosen);
    shell.ctx.restore();
  });
  if (!isWhole) return;
  if (chosen) drawBeat(chosen);
  airkSasiDraw(sasiGeo()?.parts.tyres.shapes ?? []);
}

/** False for the few frames in which its photo is being decoded. */
function drawChassis(selected: string | null, darker: boolean): boolean {
  const { ctx } = shell;
  const { x, y, w, h } = SIDE_VIEW;
  const chassis = sasiGeo();
  const photo = chassisPhoto();
  // Else the garage would open with the schematic, and lose it at once.
  if (!imgOk(photo) && !img(photo).failed) comesLater();
  if (imgOk(photo)) {
    if (!drawLiftBay()) return false;
    ctx.fillStyle = 'rgba(11,14,19,0.42)';
    if (darker) ctx.fillRect(x, y, w, h);
  } else if (chassis) {
    SASI.draw(ctx, x, y, w, h, {
      carKey: vehicle.CAR,
      car: chassis.car,
      selectedPart: own(SASI_KEY, selected),
      pixelRatio: shell.RSD,
    });
  } else {
    ctx.fillStyle = SCHEMATIC_BACKGROUND;
    ctx.fillRect(x, y, w, h);
  }
  return true;
}

function drawChip({ key }: Chip, chosen: boolean): void {
  const place = mechChipPos(key);
  if (!place || (key === 'gearbox' && !gearboxAvailable(vehicle.CAR))) return;
  const { x, y } = inFrame(place);
  if (chosen) framedDisc(x, y, 5, INK.gold);
  else framedDisc(x, y, 3.5, UPG[key] > 0 ? INK.teal : INK.dim, 'rgba(232,238,246,0.85)');
}

/** Where the part at its fitted level shows: on the side away from its chip. */
function levelCard({ key, grid }: Chip): Rect {
  const { naturalWidth, naturalHeight } = img(grid);
  const place = mechChipPos(key);
  return {
    x: SIDE_VIEW.x + (place && place.x > 0.5 ? CARD.side : SIDE_VIEW.w - CARD.side - CARD.width),
    y: SIDE_VIEW.y + CARD.top,
    w: CARD.width,
    h: (CARD.width * naturalHeight) / naturalWidth,
  };
}

/** A line joins it to its chip. */
function drawLevelCard(chosen: Chip): void {
  const { key, grid, name } = chosen;
  const picture = img(grid);
  const level = UPG[key];
  const place = mechChipPos(key);
  const cellWidth = picture.naturalWidth / 2;
  const cellHeight = picture.naturalHeight / 2;
  const card = levelCard(chosen);
  const { x, y, w, h } = card;
  const chip = place && inFrame(place);
  if (chip) rule(x + w / 2, y + h, chip.x, chip.y, 'rgba(255,209,102,0.5)', 1.5);
  framed({ x: x - 3, y: y - 3, w: w + 6, h: h + 6 }, 10, '#0d1016');
  saveAndClip(card, 8);
  shell.ctx.drawImage(picture, (level % 2) * cellWidth, level > 1 ? cellHeight : 0, cellWidth, cellHeight, x, y, w, h);
  shell.ctx.restore();
  const caption = `${_L(name)}${_L(' — Sv.')}${level}`;
  const captionWidth = widthOf(caption, boldFont(11)) + 16;
  framed({ x: x + (w - captionWidth) / 2, y: y + h + 5, w: captionWidth, h: 18 }, 6, 'rgba(13,16,22,0.9)');
  write(caption, x + w / 2, y + h + 14, boldFont(11), INK.gold, 'center');
}

/** What beats in gold: a ring round the chip, and the card's edge. */
function drawBeat(chosen: Chip): void {
  const place = mechChipPos(chosen.key);
  if (place) {
    const { x, y } = inFrame(place);
    framedDisc(x, y, 5 + 5 * highlightBeat(), '', pulsingGold(0.4), 2);
  }
  if (imgOk(chosen.grid)) framed(levelCard(chosen), 8, '', pulsingGold(), 2.5);
}
