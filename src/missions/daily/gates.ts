/** When the daily mission is offered, and when it may start. */

import { hasAccount } from '../../account/server';
import { wallNow } from '../../core/clock';
import { attempt } from '../../core/guard';
import { own, wholeFrom } from '../../core/json';
import { MP } from '../../drive/racers';
import { ONB } from '../../firstrun/state';
import { apkVc } from '../../host/appBuild';
import { bridges } from '../../host/bridges';
import { LIG3Q, PRIZE } from '../../league/state';
import type { MissionKind } from '../../rules/wire/missions';
import { GOREV } from '../state';

/** The oldest app, and the oldest protocol of its ad bridge, that can verify an ad through the server. */
const GOREV_MIN_APK = 428;
export const GOREV_MIN_PV = 3;

/** Whether this build can start a mission. One that it cannot, or does not know, is announced as coming. */
export const PLAYABLE: Record<MissionKind, boolean> = { polis: true, konteyner: true, kargo: true };

export const gorevTurOk = (mission: unknown): mission is MissionKind => own(PLAYABLE, mission) === true;

export const gorevPv = (): number => wholeFrom(attempt(() => bridges.ZQADS?.protocolVersion?.(), 0));

export const gorevKapiOk = (): boolean => apkVc() >= GOREV_MIN_APK && gorevPv() >= GOREV_MIN_PV;

export const mayAskServer = (): boolean => hasAccount() && gorevKapiOk();

/** Whether the main menu shows the mission's card. */
export const gorevGorunur = (): boolean => GOREV.d?.on === 1 && mayAskServer();

/** The server's time, ms. */
export const gorevSimdi = (): number => wallNow() + GOREV.skew;

/** The player is busy (meşgul) with another kind of play. */
export const gorevMesgul = (): boolean => MP.active || MP.searching || LIG3Q.on || PRIZE.active || ONB.on;

/** A start has asked the server for a run, and will enter it. */
export const gorevGecis = (): boolean => GOREV.gecis !== 0;

export function gorevGecisIptal(): void {
  GOREV.gecis = 0;
}
