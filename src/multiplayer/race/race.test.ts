import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { CLOUD, STAT } from '../../account/state';
import { peerPos } from '../../drive/extrapolation';
import { LNS } from '../../drive/lanes';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { callTow } from '../../physics/ignition';
import { physics } from '../../physics/physics';
import { navBack } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { TOAST } from '../../shell/toast';
import { S } from '../../vehicle/state';
import { mpBotAdd } from '../bots/roster';
import { asked, FRAME, inRace, inRoom, line, pass, server } from '../room.fixture';
import { MPS, MPT, REM, REM_BEKLE } from '../state';
import { mpBackToLobby } from './exit';
import { mpPayoutRetry } from './pay';
import { mpRanking } from './ranking';
import { mpLobiTap, mpRematchTap } from './resultPhase';
import { mprTick } from './tick';

const RIVAL = { uid: 'ann', rid: 'race1' };
const WON = { ok: 1, won: 1, amount: 1000, bonus: 0, total: 1000 };

/** The car at a steady speed, m/s. */
const driving = (speed: number) => () => {
  S.speed = speed;
  S.dist += speed * FRAME;
};
const settle = () => vi.advanceTimersByTimeAsync(0);
const stored = (): unknown[] => JSON.parse(lsGet('zq_mppend') ?? '[]');

/** Drives the 500 m after green at 50 m/s. */
function finishIn10(): void {
  pass(4, mprTick);
  pass(10.1, mprTick, driving(50));
}

beforeEach(() => {
  inRoom('me0001', 'ann');
  server.answer = (path) => (path === '/mp/payout' ? WON : { ok: 1 });
});
afterEach(() => vi.useRealTimers());

it('a false start costs exactly three seconds', () => {
  inRace();
  pass(2, mprTick);
  S.dist = 1.3;
  pass(1, mprTick);
  expect([MPR.foul, MPR.green, MPR.lit]).toEqual([true, false, 3]);
  pass(1.1, mprTick);
  expect(MPR.lit).toBe(4);
  pass(10.1, mprTick, driving(50));
  expect(MPR.fin! - MPR.rawFin!).toBeCloseTo(3, 6);
  expect(line().heard.at(-1)).toEqual({ t: 'finish', time: MPR.fin, u: 1, rid: 'race1' });
});

it('whoever has his car towed is out of the race, and finds back to the room from the garage', () => {
  inRace();
  pass(4.1, mprTick);
  callTow();
  pass(4.1, () => shell.SCREEN === 'game' && physics(FRAME));
  expect([shell.SCREEN, MPR.on, MP.active]).toEqual(['garage', false, true]);
  navBack();
  expect(shell.SCREEN).toBe('mproom');
});

it('the server hears that a racer was there and has left, even if he never saw a frame of the race', () => {
  inRace();
  mpBackToLobby();
  expect(line().heard.slice(-2)).toMatchObject([
    { t: 'state', rid: 'race1' },
    { t: 'oda', st: 'oda' },
  ]);
});

describe('the winner is paid', () => {
  it.each<[string, () => void, string]>([
    ['when he leaves at once for the lobby', mpBackToLobby, ''],
    ['when his rival arrives', () => line().say({ t: 'finish', ...RIVAL, time: 12 }), '🏆 ÖDÜL +🪙1.000'],
    ['when his rival leaves', () => line().say({ t: 'leave', uid: 'ann', rid: 'race1' }), '🏆 ÖDÜL +🪙1.000'],
  ])('%s', async (_, end, onTheBoard) => {
    const races = STAT.races;
    inRace();
    finishIn10();
    expect([asked('/mp/result').length, asked('/mp/payout').length, stored().length]).toEqual([1, 0, 1]);
    end();
    pass(0.1, mprTick);
    await settle();
    expect(asked('/mp/payout')).toEqual([{ code: 'ab12', rid: 'race1', bo3: 0, tour: 0, prize: 0, oppGone: 0 }]);
    expect([MPR.odul, STAT.races - races, stored()]).toEqual([onTheBoard, 1, []]);
  });

  it('when his rival had left before the line', async () => {
    inRace();
    pass(4, mprTick);
    pass(8, mprTick, driving(50));
    line().say({ t: 'leave', uid: 'ann' });
    pass(2.1, mprTick, driving(50));
    await settle();
    expect([MPR.over, asked('/mp/payout').length]).toEqual([true, 1]);
  });

  it('after a restart, once', async () => {
    inRace();
    server.answer = () => null;
    finishIn10();
    mpBackToLobby();
    await settle();
    expect(stored()).toHaveLength(1);
    server.answer = () => WON;
    for (let cycle = 0; cycle < 3; cycle++) {
      mpPayoutRetry();
      await settle();
    }
    expect([asked('/mp/payout').length, stored()]).toEqual([2, []]);
  });

  it('but not from another account, and not before the server is ready', async () => {
    inRace();
    server.answer = (path) => (path === '/mp/payout' ? { pending: 1 } : { ok: 1 });
    finishIn10();
    mpBackToLobby();
    await vi.advanceTimersByTimeAsync(60_000);
    expect([asked('/mp/payout').length, stored().length]).toEqual([7, 1]);
    CLOUD.uid = 'other1';
    mpPayoutRetry();
    await settle();
    expect(asked('/mp/payout')).toHaveLength(7);
  });
});

it('who comes to the room during a race is not waited for', () => {
  inRace();
  line().say({ t: 'join', uid: 'guest', name: 'GUEST' });
  line().say({ t: 'leave', uid: 'ann', rid: 'race1' }, { t: 'join', uid: 'ann', name: 'ANN' });
  finishIn10();
  expect([MPR.over, mpRanking().map(({ name }) => name), MPL.players.length]).toEqual([true, ['SEN'], 3]);
});

it('bots drive on when somebody comes in, and make room afterwards', () => {
  inRoom('me0001');
  mpBotAdd();
  mpBotAdd();
  inRace({ tf: 3 });
  line().say({ t: 'join', uid: 'guest', name: 'GUEST' });
  pass(60, mprTick, () => MPR.green && MPR.fin === null && driving(50)());
  expect([MPR.over, Object.keys(MPR.fins).sort(), asked('/mp/payout')]).toEqual([true, ['bot1', 'bot2', 'me0001'], []]);
  mpBackToLobby();
  expect([MPL.bots, MPL.players.map(({ uid }) => uid), shell.SCREEN]).toEqual([[], ['me0001', 'guest'], 'mproom']);
});

describe('an elimination race', () => {
  beforeEach(() => inRace({ mode: 'elim', dist: 5000 }));

  it('puts out whoever is late at an open gate, after three beeps', () => {
    LNS.trf = [];
    pass(4, mprTick);
    line().say({ t: 'state', ...RIVAL, d: 1200, v: 40, ts: 1 }, { t: 'gate', ...RIVAL, i: 0 });
    pass(5.9, mprTick);
    expect([MPR.elim, MPR.gates[0].beep]).toEqual([0, 1]);
    pass(0.2, mprTick);
    expect([MPR.elim, line().heard.at(-1)]).toEqual([1, { t: 'elim', gi: 0, rid: 'race1' }]);
    pass(3, mprTick);
    expect([MPR.watch, S.dist > 1000]).toEqual(['ann', true]);
    line().say({ t: 'finish', ...RIVAL, time: 100 });
    pass(0.1, mprTick);
    expect([MPR.over, mpRanking().map(({ uid }) => uid), asked('/mp/result')[0].gi]).toEqual([
      true,
      ['ann', 'me0001'],
      0,
    ]);
  });

  it('leaves the car of whoever watches the others alone', () => {
    LNS.trf = [];
    pass(4, mprTick);
    line().say({ t: 'gate', ...RIVAL, i: 0 });
    pass(6.1, mprTick);
    const frame = (dt: number) => {
      line().say({ t: 'state', ...RIVAL, d: 1200 + 60 * (S.time - MPR.elimT), v: 60, g: '6', r: 6000, ts: S.time });
      physics(dt);
    };
    pass(6, frame);
    expect([MPR.watch, S.speed, S.gear, S.lockup, S.brkWarn, S.running]).toEqual(['ann', 60, '6', false, 0, false]);
    expect(S.rpm).toBeGreaterThan(5000);
    expect(peerPos(MP.peers.ann) - S.dist).toBeCloseTo(26, 0);
  });

  it('shows whoever is out the leader, but no finisher who has gone, and stands still once all have', () => {
    inRoom('me0001', 'ann', 'cem');
    inRace({ mode: 'elim', dist: 5000 });
    LNS.trf = [];
    pass(4, mprTick);
    line().say({ t: 'gate', ...RIVAL, i: 0 });
    pass(6.1, mprTick);
    const metres: Record<string, number> = { ann: 4900, cem: 3000 };
    const watch = (seconds: number, ...talking: string[]) => {
      pass(seconds, (dt) => {
        for (const uid of talking) {
          metres[uid] += 50 * dt;
          line().say({ t: 'state', uid, rid: 'race1', d: metres[uid], v: 50, ts: S.time });
        }
        physics(dt);
      });
      return MPR.watch;
    };
    expect(watch(5, 'ann', 'cem')).toBe('ann');
    line().say({ t: 'finish', ...RIVAL, time: 100 });
    // His line stalls, and then he goes back to the room.
    expect([watch(1, 'cem'), watch(1, 'ann', 'cem'), watch(3, 'cem')]).toEqual(['ann', 'ann', 'cem']);
    line().say({ t: 'leave', uid: 'cem', rid: 'race1' });
    expect(watch(0.1)).toBe(null);
    const place = S.dist;
    watch(3);
    expect(S.dist).toBe(place);
  });

  it('has two who miss the same gate in the same order on every board', () => {
    inRoom('me0001', 'ann', 'cem');
    inRace({ mode: 'elim', dist: 5000 });
    LNS.trf = [];
    pass(4, mprTick);
    line().say({ t: 'gate', ...RIVAL, i: 0 });
    pass(6.1, mprTick);
    expect(MPR.elim).toBe(1);
    const [mine, his] = ['me0001', 'cem'].map((uid) => ({ t: 'elim', uid, rid: 'race1', gi: 0 }));
    line().say(his, mine);
    expect(mpRanking().map(({ uid }) => uid)).toEqual(['ann', 'me0001', 'cem']);
  });

  it('reports each gate once, and opens it by itself if nobody answers', () => {
    LNS.trf = [];
    pass(4, mprTick);
    S.dist = 1001;
    pass(1.9, mprTick);
    expect([MPR.gi, MPR.gates[0].openT, line().words.filter((word) => word === 'gate').length]).toEqual([1, 0, 1]);
    pass(0.2, mprTick);
    expect(MPR.gates[0].openT).toBeGreaterThan(0);
  });
});

it('a series tells who leads, and its winner asks for the bonus', async () => {
  inRace({ bo3: 1 });
  finishIn10();
  line().say({ t: 'finish', ...RIVAL, time: 12 });
  pass(0.1, mprTick);
  expect([MPS.wins, S.msg]).toEqual([{ me0001: 1 }, 'Maç sende! SERİ 1-0']);
  inRace({ bo3: 1, rid: 'race2' });
  finishIn10();
  line().say({ t: 'finish', uid: 'ann', rid: 'race2', time: 9 });
  pass(0.1, mprTick);
  MPS.wins.ann = 0;
  inRace({ bo3: 1, rid: 'race3' });
  finishIn10();
  line().say({ t: 'finish', uid: 'ann', rid: 'race3', time: 12 });
  pass(0.1, mprTick);
  await settle();
  expect([MPS.done, asked('/mp/payout').at(-1)?.bo3]).toEqual([true, 1]);
});

it('a leg of a tournament gives points by place, also to those who are out', () => {
  inRace({ tour: 1, leg: 2, mode: 'elim', dist: 5000 });
  MPT.pts = { ann: 16, me0001: 16 };
  Object.assign(MPR, { green: true, fin: 100, fins: { me0001: 100 }, elims: { ann: { gi: 1, ord: 1 } } });
  mprTick(FRAME);
  expect([MPT.pts, MPT.done, S.msg]).toEqual([{ ann: 22, me0001: 26 }, true, '🏆 TURNUVA ŞAMPİYONU SENSİN! (26 P)']);
});

describe('after the race', () => {
  beforeEach(() => {
    inRace();
    finishIn10();
    line().say({ t: 'finish', ...RIVAL, time: 12 });
    pass(0.1, mprTick);
  });

  it('the host starts the rematch once all want it', () => {
    line().say({ t: 'remreq', uid: 'ann' });
    expect([REM.kilit, S.msg]).toEqual([false, 'ANN RÖVANŞ istiyor ✓ · 1/2']);
    S.msg = '';
    line().say({ t: 'remreq', uid: 'ann' });
    expect(S.msg).toBe('');
    line().say({ t: 'remreq', uid: 'me0001' });
    expect([REM.kilit, line().heard.at(-1)]).toMatchObject([true, { t: 'prep' }]);
    expect(MPL.pendStart).toMatchObject({ rem: 1 });
  });

  it.each([
    [
      'has given up before the line',
      [
        { t: 'leave', uid: 'ann', rid: 'race2' },
        { t: 'join', uid: 'ann', name: 'ANN' },
      ],
    ],
    [
      'has not waited for the results',
      [
        { t: 'finish', uid: 'ann', rid: 'race2', time: 9 },
        { t: 'oda', uid: 'ann' },
      ],
    ],
  ])('a rival is met in the room who %s', (_, events) => {
    MPL.host = 'ann';
    inRace({ rid: 'race2' });
    pass(4.1, mprTick);
    line().say(...events);
    finishIn10();
    expect([MPR.over, MPR.on]).toEqual([true, true]);
    mpRematchTap();
    expect([MPR.on, shell.SCREEN, MPL.players.length]).toEqual([false, 'mproom', 2]);
  });

  it('a host who was away hears from his settings on how all have voted, but nothing once everybody loads', () => {
    MPL.host = 'ann';
    const votes = () => line().words.filter((word) => word === 'remreq').length;
    line().say({ t: 'cfg', uid: 'ann' });
    expect(votes()).toBe(0);
    mpRematchTap();
    line().say({ t: 'cfg', uid: 'ann' });
    expect(votes()).toBe(2);
    line().say({ t: 'prep', uid: 'ann' }, { t: 'cfg', uid: 'ann' });
    expect(votes()).toBe(2);
  });

  it('a rematch that is called off can be voted on again, or left for the lobby by all', () => {
    line().say({ t: 'remreq', uid: 'ann' }, { t: 'remreq', uid: 'me0001' }, { t: 'prepx', why: 'server' });
    expect([REM.kilit, MPR.on, S.msg]).toEqual([false, true, 'Rakip bağlanamadı — maç iptal edildi.']);
    mpLobiTap();
    expect(line().words).toContain('remlobi');
  });

  it('one who wants back to the lobby takes the other along, who has had time to see the results, and is told so', () => {
    line().say({ t: 'remlobi', uid: 'ann' });
    expect(MPR.on).toBe(true);
    REM.t = REM_BEKLE;
    mprTick(FRAME);
    expect([MPR.on, shell.SCREEN, TOAST.note]).toEqual([false, 'mproom', 'ANN lobiye döndü — yarış kapandı']);
  });

  it('the lobby button tells the others', () => {
    mpLobiTap();
    expect([line().words, MPR.on, MP.active]).toEqual([expect.arrayContaining(['remlobi']), false, true]);
  });

  it('the results stay while the server restarts, and so does a vote that it has not heard', async () => {
    const results = mpRanking();
    line().close();
    await settle();
    pass(0.4, mprTick);
    mpRematchTap();
    expect([MP.active, MPR.on, shell.SCREEN, mpRanking()]).toEqual([false, true, 'game', results]);
    await vi.advanceTimersByTimeAsync(700);
    const players = [{ uid: 'me0001', name: 'me' }];
    line().say({ t: 'hello', you: 'me0001', netv: 1, players, host: 'me0001' }, { t: 'remreq', uid: 'me0001' });
    expect([MP.active, shell.SCREEN, line().words]).toEqual([true, 'game', ['cfg', 'remreq']]);
    // The rival takes longer to come back.
    line().say({ t: 'join', uid: 'ann', name: 'ANN' }, { t: 'remreq', uid: 'ann' });
    expect(line().heard.at(-1)).toMatchObject({ t: 'prep' });
  });
});
