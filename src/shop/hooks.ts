import type { Grant } from '../account/grant';
import type { Point } from '../core/geometry';
import { hook } from '../core/hook';

/** The offer to remove ads. */
export const drawNoAds = hook((): void => {});

/** The question whether to sell a car. */
export const drawSellConfirm = hook((): void => {});

/** Covers the screen while the game waits for the return from an ad. */
export const drawAdRetOverlay = hook((): void => {});

/** Takes the running gem campaign from the wallet's answer; null for none. */
export const gkAl = hook((_campaign: unknown): void => {});

/** Takes the new-player offer from the wallet's answer. */
export const nyGemsAl = hook((_reply: Record<string, unknown>): void => {});

/** Takes the offers offline. */
export const nyCevrimdisi = hook((): void => {});

/** The generation of first-purchase deliveries, which tells an outdated answer. */
export const iaNesil = hook((): number => 0);

/** Takes the first-purchase offer from the wallet's answer, asked for at that wall time and generation. */
export const iaGemsAl = hook((_reply: Record<string, unknown>, _askedAt: number, _generation: number): void => {});

/** Applies what the account is entitled to; true when anything changed. */
export const billGrant = hook((_grant: Grant): boolean => false);

/** Takes back the refunded cars that wait for a safe moment. */
export const revkUygula = hook((): void => {});

/** The revocations that the next push acknowledges. */
export const revkAckListe = hook((): number[] => []);

/** Takes the reply to a push that has acknowledged these revocations. */
export const revkOnay = hook((_sent: number[], _reply: Record<string, unknown>): void => {});

/** Removes from a merged save what refunded cars would bring back. */
export const revkSuz = hook((_local: Record<string, unknown>, _merged: Record<string, unknown>): void => {});

/** A tap on the offer to remove ads. */
export const noadsTap = hook((_g: Point): void => {});

/** Whether the question about selling a car is open. */
export const sellConfirmOpen = hook((): boolean => false);

/** A tap on the question about selling a car. */
export const sellConfirmTap = hook((_g: Point): void => {});

/** The game is visible again, perhaps after an ad. */
export const adRetOnVisible = hook((): void => {});

/** Asks the store again for prices that are missing. */
export const billRetry = hook((): void => {});

/** A product's price as the store writes it; empty while unknown. */
export const billPrice = hook((_product: string): string => '');

/** Whether the new-player offer runs. */
export const nyAktif = hook((): boolean => false);

/** The discount badge of the new-player offer. */
export const nyRozet = hook((): string => '');

/** The gem campaign's icon on the main menu. */
export const gkMenuCiz = hook((): void => {});

/** True when the gem campaign's icon has taken the tap. */
export const gkMenuTap = hook((_g: Point): boolean => false);

/** The new-player offer's icon on the main menu. */
export const nyMenuCiz = hook((): void => {});

/** True when the new-player offer's icon has taken the tap. */
export const nyMenuTap = hook((_g: Point): boolean => false);

/** The discount labels on the main menu. */
export const iiMenuCiz = hook((): void => {});

/** True when one of the discount labels has taken the tap. */
export const iiMenuTap = hook((_g: Point): boolean => false);

/** Asks the server for a car's sale price and opens the question. */
export const carSellStart = hook((_car: string): void => {});

/** Whether a car may be sold. */
export const carSellable = hook((_car: string): boolean => false);
