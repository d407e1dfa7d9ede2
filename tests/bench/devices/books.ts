/**
 * What devices have really done, whatever any of them believes. A deed counts once a save that held it was granted. One
 * that a flat battery has taken before that has not happened.
 */
import { fieldsOf, finite, textOf } from '../../../src/core/json';
import type { Exchange } from '../network';
import type { Device } from './world';

interface Deed {
  coins: number;
  car?: string;
  /** A stage of the driven car's engine. */
  stage?: number;
  level?: number;
  /** How much of its life that engine has lost, in a figure from `newWear`. */
  wear?: number;
  /** The wear that a repair has taken away: what its player saw. */
  repaired?: number;
  /** A colour; no two deeds name the same. */
  paint?: number;
}

const sum = (values: (number | undefined)[]): number => values.reduce<number>((total, value = 0) => total + value, 0);
const present = <T>(values: (T | undefined)[]): T[] => [...new Set(values.filter((value) => value !== undefined))];
/** Whether an engine's wear holds that of this deed, which no other has. */
const holds = (wear: number, { wear: one = 0 }: Deed): boolean => wear % (2 * one) >= one;

export class Books {
  /** The coins that the server has owed. */
  gifts = 0;
  /** More of them than one save collects have been owed at once. */
  hadMany = false;
  /** By device: what its storage holds of its own deeds. */
  private readonly kept: Map<Device, { at: number; deed: Deed }[]>;
  private readonly saves: { request: Exchange; deeds: Deed[] }[] = [];
  private lastWear = 1;

  constructor(devices: Device[]) {
    this.kept = new Map(devices.map((device) => [device, []]));
  }

  note(device: Device, deed: Deed): void {
    this.kept.get(device)?.push({ at: device.world.now, deed });
  }

  /** The device's storage has lost its last seconds. What is left was on the disk, and can no more be lost. */
  goBack(device: Device, seconds: number): void {
    const until = device.world.now - seconds * 1000;
    const left = this.of(device).filter(({ at }) => at <= until);
    this.kept.set(
      device,
      left.map(({ deed }) => ({ at: 0, deed })),
    );
  }

  /** Notes what a save holds as it leaves. */
  watch(request: Exchange): void {
    if (request.path !== 'save') return;
    const sid = textOf(fieldsOf(request.body).sid);
    const sender = [...this.kept.keys()].find(({ game }) =>
      game.CLOUD.makbuzlar.some((receipt) => receipt.sid === sid),
    );
    if (!sender) throw new Error('A save has left without a receipt.');
    this.saves.push({ request, deeds: this.of(sender).map(({ deed }) => deed) });
  }

  /** What the account must hold in the end. */
  holdings(start: number) {
    const deeds = this.granted();
    const owned = new Set<unknown>();
    // What another device has bought before is free.
    const paid = deeds.filter(({ car, stage }) => {
      const thing = car ?? stage;
      const isNew = !owned.has(thing);
      if (thing !== undefined) owned.add(thing);
      return isNew;
    });
    const worn = deeds.filter((deed) => !deeds.some(({ repaired = 0 }) => holds(repaired, deed)));
    return {
      money: start + this.gifts + sum(paid.map(({ coins }) => coins)),
      cars: present(['hatch', ...deeds.map(({ car }) => car)]).sort(),
      levels: present(deeds.map(({ level }) => level)).sort((a, b) => a - b),
      stage: Math.max(0, ...present(deeds.map(({ stage }) => stage))),
      wear: sum(worn.map(({ wear }) => wear)),
      paint: present(deeds.map(({ paint }) => paint)).at(-1) ?? 0,
    };
  }

  /** A power of two of its own: so an engine's wear tells of which deeds it is the sum. */
  newWear(): number {
    this.lastWear /= 2;
    return this.lastWear;
  }

  /** What a device still holds, and no save has brought to the server. */
  unsent(): Deed[] {
    const granted = new Set(this.granted());
    return [...this.kept.keys()].flatMap((device) =>
      this.of(device).flatMap(({ deed }) => (granted.has(deed) ? [] : [deed])),
    );
  }

  private of(device: Device): { at: number; deed: Deed }[] {
    return this.kept.get(device) ?? [];
  }

  /** In the order in which the server has heard of them. */
  private granted(): Deed[] {
    const rev = ({ request }: { request: Exchange }) => finite(fieldsOf(request.answer).rev);
    const granted = this.saves.filter(({ request }) => request.granted).sort((a, b) => rev(a) - rev(b));
    return [...new Set(granted.flatMap(({ deeds }) => deeds))];
  }
}
