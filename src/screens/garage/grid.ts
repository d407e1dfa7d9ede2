/*
 * Lays out the parts of the current garage tab as two columns of cards, with the detail card
 * beneath, and turns a tap on a card into a selection. drawGrid and gridTap both build the list
 * with garGridList and place it with ygGridRect, using a count that includes the air suspension's
 * card. The choice is kept in garage.GARAGE_SEL, which the detail card reads; a tap that misses
 * the grid's cards is passed on to detailTap.
 */
import { inRect, type Point, type Rect } from '../../core/geometry';
import { airkOwned } from '../../garage/air/ownership';
import { lvlName, mechList } from '../../garage/levels';
import { bodyName, slotAvail } from '../../garage/parts';
import { garage, VIEW } from '../../garage/state';
import { garCarousel } from '../../garage/tabs';
import { eqViewIdx, partEqName } from '../../garage/variants';
import { _L } from '../../i18n/text';
import { slab } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { UI } from '../../shell/palette';
import { BODY_PARTS, type BodyPart } from '../../vehicle/bodyParts.data';
import { UPG } from '../../vehicle/state';
import { type UpgradePart, VIS_PARTS } from '../../vehicle/upgrades.data';
import { drawChoice } from './buttons';
import { detailTap, drawYDetail } from './detail';
import { airkMechCnt, airkMechRect, ygGridRect } from './layout';
import { drawPartIcon } from './partIcons';

const ICON_TILE = 34;

/** What a card of the grid tells about its part. */
interface PartCard {
  /**
   * Serves both as the icon's name and as the value compared with GARAGE_SEL to mark the selected
   * card.
   */
  key: string;
  title: string;
  state: string;
  modified: boolean;
}

/** The parts of the grid: upgrades, or the body panels of a car that has no whole kits. */
export function garGridList(): (UpgradePart | BodyPart)[] {
  if (garage.GTAB === 'mech') return mechList();
  // With an empty list drawGrid still draws the detail card, and gridTap still passes taps to it.
  if (garage.GTAB !== 'body' || garCarousel()) return [];
  const panels = BODY_PARTS.filter((part) => !['shell', 'wheels', 'kit'].includes(part.key) && slotAvail(part));
  return [...panels, ...VIS_PARTS.filter(({ key }) => key === 'wing' || key === 'exhaust')];
}

function drawGridCard(r: Rect, { key, title, state, modified }: PartCard): void {
  const selected = garage.GARAGE_SEL === key;
  const middle = r.y + r.h / 2;
  const left = r.x + ICON_TILE + 13;
  // On a card 206 wide the text starts at 47 and has 206 - 22 - 47 = 137; the 22 at the right
  // keeps it off the arrow.
  const room = r.x + r.w - 22 - left;
  drawChoice(r, 10, selected);
  slab(r.x + 5, middle - ICON_TILE / 2, ICON_TILE, ICON_TILE, 7, modified ? '#17393a' : '#1d2a3b');
  drawPartIcon(key, r.x + 5 + ICON_TILE / 2, middle, 24, modified || selected ? UI.primary : UI.text2);
  // The rows are shares of the height because ygGridStep shrinks cards in long grids: at height 50
  // they lie at 17 and 36.
  writeFitted(title, left, r.y + 0.34 * r.h, 13, UI.text, 'left', room);
  writeFitted(state, left, r.y + 0.72 * r.h, 11, modified ? UI.primary : UI.muted, 'left', room, font);
  write('›', r.x + r.w - 10, middle, boldFont(14), selected ? UI.primary : UI.border, 'right');
}

function cardOf(part: UpgradePart | BodyPart): PartCard {
  const { key } = part;
  // Describes what is fitted, not what is being browsed in VIEW. Variant 0 and level 0 both count
  // as unmodified.
  if ('variants' in part)
    return { key, title: bodyName(part), state: partEqName(part), modified: eqViewIdx(part.key) !== 0 };
  const fitted = UPG[part.key];
  return { key, title: _L(part.name), state: lvlName(part, fitted), modified: fitted > 0 };
}

/** The air suspension's card, after those of `parts` parts. */
export function airkMechCard(parts: number): void {
  const r = airkMechRect(parts);
  if (!r) return;
  const owned = airkOwned();
  drawGridCard(r, {
    key: 'airk',
    title: _L('AIR SÜSPANSİYON'),
    state: owned ? _L('TAKILI') : _L('YOK'),
    modified: owned,
  });
}

export function drawGrid(): void {
  const parts = garGridList();
  // The row pitch depends on this count. Eight parts alone make four rows at pitch 56; the air
  // suspension's card makes it nine cards, five rows and pitch 50. Counting only the parts would
  // put the cards out of step with the extra one.
  const cards = airkMechCnt(parts.length);
  for (const [i, part] of parts.entries()) drawGridCard(ygGridRect(i, cards), cardOf(part));
  airkMechCard(parts.length);
  drawYDetail();
}

/** True when the tap was on a card, the detail card included. */
export function gridTap(g: Point): boolean {
  const parts = garGridList();
  const part = parts.find((_, i) => inRect(g, ygGridRect(i, airkMechCnt(parts.length))));
  const airCard = airkMechRect(parts.length);
  if (part) {
    // Choosing another body part puts its fitted variant on show, while tapping the selected card
    // again keeps the browsed one. This must run before GARAGE_SEL is overwritten, as it compares
    // with the old selection.
    if (part.key !== garage.GARAGE_SEL && 'variants' in part) VIEW[part.key] = eqViewIdx(part.key);
    garage.GARAGE_SEL = part.key;
  } else if (airCard && inRect(g, airCard)) garage.GARAGE_SEL = 'airk';
  else return detailTap(g);
  return true;
}
