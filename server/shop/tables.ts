import { createTable } from '../frame/database/columns';
import type { Migration } from '../frame/database/tables';

/** A payment in the store that has been granted. It outlives its account, so that its token stays used. */
export interface OrderRow {
  /** Of the store's token. */
  hash: string;
  uid: string | null;
  product: string;
  gems: number;
  /** 1 when it has used up the first-purchase discount. */
  first: 0 | 1;
  /** When it was ordered, which may be hours before it was paid. */
  ordered: number;
}

/** Something that gems have paid for: a skin, a repair, a part or a car. */
export interface GemItemRow {
  uid: string;
  /** An account pays once for each. */
  item: string;
  kind: string;
  /** The car that it is, or is for; empty for what belongs to the account. */
  car: string;
  id: string;
  lvl: number;
  gems: number;
  /** The coin share, which the game takes when it delivers. */
  coins: number;
  created: number;
}

export interface CampaignRow {
  product: string;
  percent: number;
  begins: number;
  ends: number;
  /** 1 when its pack does not use up the first-purchase discount. */
  keepsFirst: 0 | 1;
}

export type OfferKind = 'noads' | 'first';

declare module '../frame/database/tables' {
  interface Tables {
    orders: OrderRow;
    gemItems: GemItemRow;
    noAds: { uid: string };
    purchaseBans: { uid: string };
    offers: { uid: string; kind: OfferKind; begins: number; ends: number };
    campaigns: CampaignRow;
    /** A car that was taken back; open until a device has said that it is gone. */
    refunds: { uid: string; id: number; car: string; open: 0 | 1 };
    adCounts: { day: string; tag: string; outcome: string; n: number };
  }
}

export const migrations: Migration[] = [
  async (db) => {
    await createTable(
      db,
      'orders',
      { hash: 'text', uid: 'formerAccount', product: 'text', gems: 'whole', first: 'whole', ordered: 'whole' },
      { key: ['hash'], indexes: [['uid']] },
    );
    await createTable(
      db,
      'gemItems',
      {
        uid: 'account',
        item: 'text',
        kind: 'text',
        car: 'text',
        id: 'text',
        lvl: 'whole',
        gems: 'whole',
        coins: 'whole',
        created: 'whole',
      },
      { key: ['uid', 'item'] },
    );
    await createTable(db, 'noAds', { uid: 'account' }, { key: ['uid'] });
    await createTable(db, 'purchaseBans', { uid: 'account' }, { key: ['uid'] });
    await createTable(
      db,
      'offers',
      { uid: 'account', kind: 'text', begins: 'whole', ends: 'whole' },
      { key: ['uid', 'kind'] },
    );
    await createTable(
      db,
      'campaigns',
      { product: 'text', percent: 'whole', begins: 'whole', ends: 'whole', keepsFirst: 'whole' },
      {},
    );
    await createTable(
      db,
      'refunds',
      { uid: 'account', id: 'whole', car: 'text', open: 'whole' },
      { key: ['uid', 'id'] },
    );
    await createTable(
      db,
      'adCounts',
      { day: 'text', tag: 'text', outcome: 'text', n: 'whole' },
      { key: ['day', 'tag', 'outcome'] },
    );
  },
];
