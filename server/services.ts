/*
 * Gathers all services into the one ordered list that the server works through by default: it
 * migrates their tables, starts them and mounts their routes, and looks up operator commands in
 * the same list.
 */
import { accounts } from './accounts';
import { backups } from './backups';
import { coins } from './coins';
import { daily } from './daily';
import { createJobs } from './frame/jobs';
import type { Service } from './frame/service';
import { createSwitches } from './frame/switches';
import { friends } from './friends';
import { inbox } from './inbox';
import { leagues } from './leagues';
import { missions } from './missions';
import { presence } from './presence';
import { prizes } from './prizes';
import { referral } from './referral';
import { reports } from './reports';
import { rooms } from './rooms';
import { saves } from './saves';
import { shop } from './shop';
import { signIn } from './signin';
import { site } from './site';
import { status } from './status';
import { transfer } from './transfer';

/**
 * It has migrations alone, no routes or commands. Standing first, it has made its tables before
 * the migrations of any other service run.
 */
const frame: Service = { name: 'frame', migrations: [createSwitches, createJobs] };

/** Migrations run in this order: a service stands after those whose tables it refers to. */
export const SERVICES: readonly Service[] = [
  frame,
  accounts,
  coins,
  saves,
  shop,
  inbox,
  presence,
  daily,
  missions,
  rooms,
  leagues,
  prizes,
  friends,
  referral,
  transfer,
  signIn,
  reports,
  status,
  site,
  backups,
];
