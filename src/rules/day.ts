// Daily limits count in the server's day ("gün"). Days are texts, year-month-day, and compare as texts.

export const DAY_MS = 86_400_000;
/** The server lives at UTC+3. */
export const ZONE_MS = 3 * 3_600_000;
const DAY_FORM = /^\d{4}-\d{2}-\d{2}$/;

/** The date in UTC of a time in ms; 'na' for a time that has none. */
export function utcDay(ms: number): string {
  const date = new Date(ms);
  return Number.isNaN(date.getTime()) ? 'na' : date.toISOString().slice(0, 10);
}

/** The server's day at a time in ms. */
export const dayAt = (ms: number): string => utcDay(ms + ZONE_MS);

/** Whether a value is a valid ("geçerli") day. */
export const gunGecerli = (day: unknown): day is string => typeof day === 'string' && DAY_FORM.test(day);

/** The day so many days later. */
export function gunEkle(day: string, days: number): string {
  const midnight = Date.parse(`${day}T00:00:00Z`);
  return midnight > 0 ? utcDay(midnight + days * DAY_MS) : day;
}

/** When the server's day and its week began, ms. A week begins on Monday, which is Sunday 21:00 UTC. */
export const dayStart = (ms: number): number => ms - ((ms + ZONE_MS) % DAY_MS);
export const weekStart = (ms: number): number => ms - ((ms + ZONE_MS + 3 * DAY_MS) % (7 * DAY_MS));
