/** The garage panel of the player's card, and the choice of the showcase ("vitrin") car. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { hexA } from '../../core/color';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { favCar, favSet, favVar } from '../../garage/favourites';
import { _L } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { shopThumb } from '../../shop/cars/looks';
import { CARS } from '../../vehicle/cars';
import { PINK, PROFILE_PALE } from '../colours';
import { PCG } from '../state';
import { carsOwned, carsTotal, pcardGarList } from '../tallies';
import { PCARD } from './cardLayout';
import { PC } from './cardState';
import { pcardBar } from './parts';

/** The width of a tile in the card's strip of cars. */
export const PC_TW = 118;
/** The height of a tile in the card's strip of cars. */
export const PC_TH = 64;
const TILE_GAP = 10;
const TILE_PITCH = PC_TW + TILE_GAP;

/** "3/120". */
export const carTally = (): string => `${carsOwned()}/${carsTotal()}`;

/** The cars to choose from, favourites first. */
export function pcardVitrinListe(): string[] {
  return pcardGarList().sort((a, b) => Number(favVar(b)) - Number(favVar(a)));
}

/** Whether a point lies in the strip of cars on the player's card. */
export function pcardGarHit(g: Point): boolean {
  return PC.vsec && inRect(g, PCARD.gar);
}

/** How far that strip scrolls. */
export function pcardGarMaxScroll(): number {
  return Math.max(0, carsOwned() * TILE_PITCH - TILE_GAP - PCARD.gar.w);
}

/** A car's small picture on the player's card. */
export function pcardThumbDraw(car: string, x: number, y: number, w: number, h: number): void {
  const thumb = shopThumb(car)?.cv;
  if (thumb?.width) {
    const scale = Math.min(w / thumb.width, h / thumb.height);
    const width = thumb.width * scale;
    const height = thumb.height * scale;
    shell.ctx.drawImage(thumb, x + (w - width) / 2, y + (h - height) / 2, width, height);
  } else write('🚗', x + w / 2, y + h / 2, font(16), INK.grey, 'center');
}

function drawTile(car: string, x: number, y: number): void {
  const shown = car === favCar();
  const label = (favVar(car) ? '⭐ ' : '') + CARS[car].label.slice(0, 14);
  framed(
    { x: x + 1, y: y + 1, w: PC_TW - 2, h: PC_TH - 2 },
    8,
    shown ? hexA(PINK, 0.16) : INK.plate,
    shown ? PINK : INK.faintLine,
    shown ? 2 : 1,
  );
  pcardThumbDraw(car, x + 4, y + 4, PC_TW - 8, PC_TH - 8);
  writeFitted(label, x + PC_TW / 2, y + PC_TH + 11, 10, shown ? PINK : PROFILE_PALE, 'center', PC_TW);
}

/** The "strip" of cars, in place of the panel's usual content. */
function pcardVitrinSerit(box: Rect): void {
  const { ctx } = shell;
  const { gar, vitKapat } = PCARD;
  const room = vitKapat.x - gar.x - 12;
  write(_L('VİTRİN ARACINI SEÇ'), gar.x, box.y + 17, boldFont(13), PINK, 'left', room);
  write(_L('Kartına bakanlar bu aracı görür'), gar.x, box.y + 34, font(10), INK.grey, 'left', room);
  menuButton(vitKapat, _L('✕ KAPAT'), INK.grey, 11);

  PCG.scroll = clamp(PCG.scroll, 0, pcardGarMaxScroll());
  ctx.save();
  ctx.beginPath();
  ctx.rect(gar.x, gar.y, gar.w, gar.h);
  ctx.clip();
  for (const [i, car] of pcardVitrinListe().entries()) {
    const left = i * TILE_PITCH - PCG.scroll;
    if (left > -PC_TW && left < gar.w) drawTile(car, gar.x + left, gar.y);
  }
  ctx.restore();
}

function drawShowcase(r: Rect): void {
  const car = favCar();
  const x = r.x + 114;
  const room = r.w - 122;
  framed(r, 10, hexA(PINK, 0.07), hexA(PINK, 0.5));
  pcardThumbDraw(car, r.x + 10, r.y + 12, 92, 50);
  writeFitted(_L('⭐ VİTRİN ARACI'), x, r.y + 17, 11, PINK, 'left', room);
  writeFitted(CARS[car].label.slice(0, 18), x, r.y + 38, 15, INK.white, 'left', room);
  writeFitted(_L('dokun → değiştir'), x, r.y + 58, 10, INK.grey, 'left', room, font);
}

function drawCollection({ x, y, w }: Rect): void {
  const tally = carTally();
  write(_L('🏎 GARAJ'), x + 14, y + 17, boldFont(12), INK.blue);
  write(_L('dokun → koleksiyon'), x + w - 14, y + 17, font(10), INK.grey, 'right');
  write(tally, x + 14, y + 44, boldFont(24), INK.white);
  write(_L('araç'), x + 22 + widthOf(tally, boldFont(24)), y + 47, font(12), INK.grey);
  pcardBar(x + 14, y + 63, w - 28, 7, carsOwned() / carsTotal(), INK.blue);
  drawShowcase(PCARD.vitBox);
}

/** The panel's content. */
export function drawCardGarage(): void {
  if (PC.vsec) pcardVitrinSerit(PCARD.garBox);
  else drawCollection(PCARD.garBox);
}

/** Any tap closes the open strip; true when the tap goes no further. */
export function pcardVitrinTap(g: Point): boolean {
  if (!PC.vsec) return false;
  PC.vsec = false;
  const along = g.x - PCARD.gar.x + PCG.scroll;
  const car = pcardVitrinListe()[Math.floor(along / TILE_PITCH)];
  if (inRect(g, PCARD.gar) && car && along % TILE_PITCH <= PC_TW && favSet(car)) upgradeBlip();
  return inRect(g, PCARD.garBox);
}
