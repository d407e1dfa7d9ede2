import { hook } from '../core/hook';

// The rooms that talk to the server, the shop and the profile supply these.

/** Records a telemetry event, once a launch. */
export const ev = hook((_key: string): void => {});

/** Gives the performance log a named step that began at monotonic time `startMs`. */
export const plS = hook((_name: string, _startMs: number): void => {});

/** Gives the performance log the time that composing a car took. */
export const plogCmp = hook((_ms: number, _failed: boolean): void => {});

/** Reports at once why the game restarts, with further event keys. */
export const rstKaydet = hook((_reason: string, _extra?: readonly string[]): void => {});

/** Makes sure that there is an account. */
export const cloudRegister = hook((): void => {});

/** Pushes the save if it is dirty and the moment allows. */
export const cloudPush = hook((): void => {});

/** Asks for a quick ("hızlı") push of the save. */
export const cloudHizli = hook((): void => {});

/** Asks, once a launch, what the account is entitled to. */
export const entsSenkron = hook((): void => {});

/** Notes a spending of coins in the spend log. */
export const harcamaKaydet = hook((_kind: string, _amount: number): void => {});

/** Whether ownership from the server must wait: a race, a room or a mission is under way. */
export const garCekErtele = hook((): boolean => false);

/** Tells the server that the player is online, under which name and picture. */
export const presencePing = hook((): void => {});

/** True when play may begin; else the server is probed, and `retry` may run once it answers. */
export const playNetRequire = hook((_retry: () => void): boolean => true);

/** Notes on this device that the account may not buy. */
export const rateYasakIsaretle = hook((_uid: string): void => {});

/** Notes the trophies that are newly complete, announces them unless `quiet`, and tells how many they are. */
export const trophyCheck = hook((_quiet?: boolean): number => 0);

/** Whether the menu's sign-in gate is on show. */
export const glGateOn = hook((): boolean => false);

/** After each confirmed save: once the account's progress is all here, its old trophies may be judged. */
export const tk15Uzlas = hook((): void => {});
