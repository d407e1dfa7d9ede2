import { hook } from '../core/hook';

// What follows reads and changes the records of rooms above those that ask for it.

/** Makes sure that there is an account. It begins with a save, which is made of the records of all rooms. */
export const cloudRegister = hook((): void => {});

/** Pushes the save if it is dirty and the moment allows. Any room may have changed what the save is made of. */
export const cloudPush = hook((): void => {});

/** Asks for a quick ("hızlı") push of the save, which waits for the end of a race or a search for one. */
export const cloudHizli = hook((): void => {});

/** Asks, once a launch, what the account is entitled to. The shop asks too, and its goods are what the answer delivers. */
export const entsSenkron = hook((): void => {});

/** Whether ownership from the server must wait for the garage: a race, a room or a mission is under way. */
export const garCekErtele = hook((): boolean => false);

/** Tells the server that the player is online. A new name or picture sends it; league, room and race are in it. */
export const presencePing = hook((): void => {});

/** True when a drive may begin; else the server is probed, and `retry` may run once it answers and no gate is up. */
export const playNetRequire = hook((_retry: () => void): boolean => true);

/** Notes that the account may not buy, which only the shop learns, and withdraws the request for a rating. */
export const rateYasakIsaretle = hook((_uid: string): void => {});

/**
 * Notes the trophies that are newly complete, announces them unless `quiet`, and tells how many they are. They judge
 * career, garage and races, which all may complete one.
 */
export const trophyCheck = hook((_quiet?: boolean): number => 0);

/** After each confirmed save: once the account's progress is all here, the profile may judge its old trophies. */
export const tk15Uzlas = hook((): void => {});
