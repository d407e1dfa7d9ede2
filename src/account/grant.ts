/** Entitlements to apply. What is `unknown` here comes from the server unchecked. */
export interface Grant {
  noads?: boolean;
  skins?: string[];
  cars?: string[];
  /** The balance of gems. */
  gemsNow?: number;
  /** The list is complete ("tam"): other skins go, and the revocations for the account `rvUid` are applied. */
  tam?: 1;
  revoke?: unknown;
  rvUid?: string;
  /** The server could not read its revocations. */
  rvErr?: boolean;
}
