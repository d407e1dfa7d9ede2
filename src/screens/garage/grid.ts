import { inRect, type Point, type Rect } from '../../core/geometry';
import { airkOwned } from '../../garage/air/ownership';
import { airTitle } from '../../garage/air/purchase';
import { lvlName, mechList } from '../../garage/levels';
import { garage, VIEW } from '../../garage/state';
import { eqViewIdx, partEqName } from '../../garage/variants';
import { _L } from '../../i18n/text';
import { write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { UI } from '../../shell/palette';
import { BODY_PARTS, type BodyPart } from '../../vehicle/bodyParts.data';
import { bodyName, slotAvail } from '../../vehicle/parts';
import { UPG } from '../../vehicle/state';
import { type UpgradePart, VIS_PARTS } from '../../vehicle/upgrades.data';
import { drawChoice } from './buttons';
import { detailTap, drawYDetail } from './detail';
import { airkMechCnt, airkMechRect, ygGridRect } from './layout';
import { garCarousel } from './tabs';

export const PART_ICON: Readonly<Record<string, string | undefined>> = {
  motor: '🔧',
  turbo: '🌀',
  clutch: '⚙',
  tires: '🛞',
  radiator: '❄',
  exhaust: '💨',
  wing: '✈',
  paint: '🎨',
  brakes: '🛑',
  inter: '🧊',
  gearbox: '🔩',
  neon: '💡',
  fbump: '🔻',
  rbump: '🔺',
  hood: '🛠',
  trunk: '🧰',
  shell: '🏁',
  wheels: '⭕',
};

/** The parts of the grid: upgrades, or the body panels of a car that has no whole kits. */
export function garGridList(): (UpgradePart | BodyPart)[] {
  if (garage.GTAB === 'mech') return mechList();
  if (garage.GTAB !== 'body' || garCarousel()) return [];
  const panels = BODY_PARTS.filter((part) => !['shell', 'wheels', 'kit'].includes(part.key) && slotAvail(part));
  return [...panels, ...VIS_PARTS.filter(({ key }) => key === 'wing' || key === 'exhaust')];
}

function drawGridCard(r: Rect, key: string, title: string, state: string, modified: boolean): void {
  const selected = garage.GARAGE_SEL === key;
  const stateSize = garage.GTAB === 'mech' ? 11 : 10;
  drawChoice(r, 10, selected);
  write(title, r.x + 10, r.y + 0.34 * r.h, boldFont(12), UI.text, 'left', r.w - 30);
  write(state, r.x + 10, r.y + 0.72 * r.h, font(stateSize), modified ? UI.primary : UI.muted, 'left', r.w - 30);
  write('›', r.x + r.w - 10, r.y + r.h / 2, boldFont(14), selected ? UI.primary : UI.border, 'right');
}

function drawPartCard(r: Rect, part: UpgradePart | BodyPart): void {
  const icon = PART_ICON[part.key] ? `${PART_ICON[part.key]} ` : '';
  if ('variants' in part) {
    drawGridCard(r, part.key, icon + bodyName(part), partEqName(part), eqViewIdx(part.key) !== 0);
  } else {
    drawGridCard(r, part.key, icon + _L(part.name), lvlName(part, UPG[part.key]), UPG[part.key] > 0);
  }
}

/** The air suspension's card, after those of `parts` parts. */
export function airkMechCard(parts: number): void {
  const r = airkMechRect(parts);
  if (r) drawGridCard(r, 'airk', airTitle(), airkOwned() ? _L('TAKILI') : _L('YOK'), airkOwned());
}

export function drawGrid(): void {
  const parts = garGridList();
  const cards = airkMechCnt(parts.length);
  for (const [i, part] of parts.entries()) drawPartCard(ygGridRect(i, cards), part);
  airkMechCard(parts.length);
  drawYDetail();
}

/** True when the tap was on a card, the detail card included. */
export function gridTap(g: Point): boolean {
  const parts = garGridList();
  const part = parts.find((_, i) => inRect(g, ygGridRect(i, airkMechCnt(parts.length))));
  const airCard = airkMechRect(parts.length);
  if (part) {
    if (part.key !== garage.GARAGE_SEL && 'variants' in part) VIEW[part.key] = eqViewIdx(part.key);
    garage.GARAGE_SEL = part.key;
  } else if (airCard && inRect(g, airCard)) garage.GARAGE_SEL = 'airk';
  else return detailTap(g);
  return true;
}
