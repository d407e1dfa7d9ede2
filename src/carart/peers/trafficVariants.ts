import { TRF_CANLI } from '../../vehicle/paints.data';

export const TRAFFIC_CARS = ['hatch', 'honda', 'rx7', 'supra', 'r34'];
const SMOKE_GREY = 4;

/** The uid and the look string of a traffic car in a paint. */
export const trafficUid = (car: string, paint: number): string => `trf:${car}:${paint}`;
export const trafficLook = (paint: number): string => `${paint}|0|0|0|0|0|0|0|0`;

/** Uid and look of a car of the traffic, which in a mission may wear a skin. */
export function pictureKeys({ car, paint, skin }: { car: string; paint: number; skin?: string }): [string, string] {
  if (!skin) return [trafficUid(car, paint), trafficLook(paint)];
  return [`trf:${car}:sk:${skin}`, `${trafficLook(0)}|0|${skin}`];
}

type TrafficVariant = [car: string, paint: number];

/** All single-player traffic. Paint by paint, so that the first round leaves a base of every car. */
export function trafficVariants(): TrafficVariant[] {
  const lively = TRF_CANLI.flatMap((paint) => TRAFFIC_CARS.map((car): TrafficVariant => [car, paint]));
  return [...lively, ['hatch', SMOKE_GREY]];
}
