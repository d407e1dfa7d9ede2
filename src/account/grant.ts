/** Entitlements to apply. What is `unknown` here comes from the server unchecked. */
export interface Grant {
  noads?: boolean;
  skins?: string[];
  cars?: string[];
  /** The gems that a purchase has brought, and the balance. */
  gems?: number;
  gemsNow?: number;
  /** The list is complete ("tam"): other skins go, and the revocations for the account `rvUid` are applied. */
  tam?: 1;
  /** It was asked for before a purchase was answered: it sets no balance, and removes no skin. */
  late?: boolean;
  revoke?: unknown;
  rvUid?: string;
  /** The server could not read its revocations. */
  rvErr?: boolean;
}
