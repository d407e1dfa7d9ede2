/**
 * What is answered under each path of the API, refusals with details of their own included. A route of the server must
 * answer this, and the game can read nothing else.
 */

import type { Credentials, LinkCodeReply, Profile, SignInReply } from './accounts';
import type { Ok, Refused } from './common';
import type {
  CardReply,
  FriendAddReply,
  FriendAnswerReply,
  FriendInviteReply,
  FriendsReply,
  InvitesReply,
} from './friends';
import type { GiftClaimReply, GiftRefused } from './inbox';
import type { CareerBoardReply, GarageBoardReply, LeagueRaceReply, QueueStatReply, WeekReply } from './leagues';
import type {
  MissionAdReply,
  MissionEndReply,
  MissionStartReply,
  MissionStatusReply,
  OpenRunRefused,
} from './missions';
import type { NameRefused, NameTaken, OnlineReply, PresenceReply } from './presence';
import type {
  PrizeCancelReply,
  PrizeEndReply,
  PrizeEnterRefused,
  PrizeEnterReply,
  PrizeInfoReply,
  PrizeRaceReply,
} from './prizes';
import type { DailyClaimReply, DailyReply, ReferralInfo, ReferralReply } from './rewards';
import type {
  CreateReply,
  GhostReply,
  GhostTopReply,
  PayoutReply,
  PayoutScopeReply,
  ResultReply,
  RoomsReply,
} from './rooms';
import type { LoadReply, PurchasesReply, SaveConflict, SaveReply } from './saves';
import type { CarSaleReply, GemSpendRefused, GemSpendReply, GemsReply, OfferReply, PurchaseReply } from './shop';

interface Replies {
  register: Credentials;
  recover: Profile;
  me: Ok;
  linkcode: LinkCodeReply;
  link: Profile;
  gpg: SignInReply;

  save: SaveReply | SaveConflict;
  load: LoadReply;
  purchases: PurchasesReply;

  gems: GemsReply;
  gemspend: GemSpendReply | GemSpendRefused;
  purchase: PurchaseReply;
  noadsyeni: OfferReply;
  gemilk: OfferReply;
  adlog: Ok;

  daily: DailyReply;
  dailyclaim: DailyClaimReply;
  'mp/refinfo': ReferralInfo;
  'mp/refenter': ReferralReply;

  presence: PresenceReply | NameRefused | NameTaken;
  'mp/online': OnlineReply;
  'mp/pinvite': Ok;
  noticeack: Ok;
  giftack: Ok;
  giftclaim: GiftClaimReply | GiftRefused;

  'mp/friends': FriendsReply;
  'mp/friendadd': FriendAddReply;
  'mp/friendresp': FriendAnswerReply;
  'mp/unfriend': Ok;
  'mp/card': CardReply;
  'mp/invites': InvitesReply;
  'mp/invite': FriendInviteReply;
  'mp/inviteack': Ok;

  'mp/create': CreateReply;
  'mp/rooms': RoomsReply;
  'mp/result': ResultReply;
  'mp/payout': PayoutReply | PrizeEndReply;
  /** Asked for with GET; a run that is sent with POST is answered with `Ok`. */
  'mp/ghost': GhostReply | Ok;
  'mp/ghosttop': GhostTopReply;

  'mp/lb': WeekReply;
  'mp/global': CareerBoardReply;
  'mp/zqrtop': GarageBoardReply;
  'mp/queuestat': QueueStatReply;
  'mp/ligdecline': Ok;
  'mp/ligend': LeagueRaceReply;

  'mp/prizeinfo': PrizeInfoReply;
  'mp/prizeenter': PrizeEnterReply | PrizeEnterRefused;
  'mp/prizecancel': PrizeCancelReply;
  'mp/prizebind': Ok;
  'mp/prizeforfeit': Ok;
  'mp/prizestatus': PrizeRaceReply;
  'mp/prizeclose': PrizeEndReply;

  gorevdurum: MissionStatusReply;
  gorevbasla: MissionStartReply | OpenRunRefused;
  gorevbitir: MissionEndReply;
  gorevreklam: MissionAdReply;
  gorevssv: Ok;

  /** Neither has a route here. */
  carsell: CarSaleReply;
  'mp/payoutscope': PayoutScopeReply;

  ev: Ok;
  perflog: Ok;
  feedback: Ok;
}

export type ApiPath = keyof Replies;

/** Where the game asks: a path, perhaps with a query. */
export type Address = `/${ApiPath}` | `/${ApiPath}?${string}`;

type PathOf<A extends Address> = A extends `/${infer Path extends ApiPath}`
  ? Path
  : A extends `/${infer Path extends ApiPath}?${string}`
    ? Path
    : never;

/** Whatever can come back from there. */
export type AnswerTo<A extends Address> = Replies[PathOf<A>] | Refused;

/** What a route gives. It throws its refusals. */
export type ReplyOf<Path extends string> = Path extends ApiPath ? Exclude<Replies[Path], Refused> : object;
