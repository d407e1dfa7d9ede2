import { beforeEach, expect, test, vi } from 'vitest';
import { cloudPush } from '../../account/hooks';
import { CLOUD, SURK } from '../../account/state';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { go } from '../../shell/navigation';
import { myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { multiplayer } from '../state';
import { mpCreateSelectedCar } from './createRoom';
import { mpJoinSaveWait } from './saveWait';

const ACCOUNT = { uid: 'player1', token: 'secret' };
const join = vi.spyOn(MP, 'join').mockImplementation(() => {});

/** What becomes of each push, in turn: confirmed, confirmed with coins that make the save dirty again, or lost. */
let fates: ('ok' | 'coins' | 'lost')[] = [];

// Like a real save it does nothing while there is nothing to send or a push is still under way.
cloudPush.define(() => {
  if (!CLOUD.dirty || CLOUD.busy) return;
  const { CAR: car } = vehicle;
  // Car and rating are taken when the push starts, so the proof names the car that was sent even
  // if another is chosen before the answer.
  const sent = { ...ACCOUNT, seq: ++CLOUD.saveSeq, car, zqr: myZQR() };
  const fate = fates.shift() ?? 'ok';
  Object.assign(CLOUD, { busy: true, dirty: false });
  setTimeout(() => {
    CLOUD.busy = false;
    // 'ok' leaves a proof and a clean save, 'coins' a proof and a dirty one, 'lost' no new proof
    // and a dirty one.
    if (fate !== 'lost') CLOUD.saveProof = { ...sent, rev: sent.seq };
    CLOUD.dirty = fate !== 'ok';
  }, 250);
});

beforeEach(() => {
  vi.useFakeTimers();
  join.mockClear();
  fates = [];
  Object.assign(CLOUD, { ...ACCOUNT, kilit: false, dirty: false, busy: false, saveProof: null });
  Object.assign(multiplayer, { MP_JOIN_REQ: null, MP_CREATE_REQ: null });
  Object.assign(MPL, { err: '', lastCode: '', busy: false, showCreate: true, crName: 'Den', crPw: '' });
  vehicle.CAR = 'hatch';
  go('mplobby');
});

test('a room is entered once the car is saved, and a second tap starts nothing anew', () => {
  mpJoinSaveWait('ab12', '', '', null, false);
  const { MP_JOIN_REQ: first } = multiplayer;
  mpJoinSaveWait('ab12', '', '', null, false);
  expect([multiplayer.MP_JOIN_REQ === first, MPL.err]).toEqual([true, 'Bağlanıyor…']);
  vi.advanceTimersByTime(500);
  expect(join.mock.calls).toEqual([['ab12', '', '', null, false]]);
});

test('a save that brings coins is followed by another, and the entry goes on', () => {
  // Once the list is used up a push counts as 'ok', so this takes three pushes, at least 750 ms,
  // well within the 2000 below.
  fates = ['coins', 'coins'];
  mpJoinSaveWait('ab12', '', '', null, false);
  vi.advanceTimersByTime(2000);
  expect([join.mock.calls.length, CLOUD.dirty]).toEqual([1, false]);
});

test.each([
  ['the line is bad', null, 'Sunucuya bağlanılamadı — interneti kontrol et.'],
  ['the server refuses this build', { k: 'eski', min: 9999, t: 0 }, '🔄 Çevrimiçi için güncelleme şart'],
])('without a saved car the player hears after 8 s that %s', (_, red, told) => {
  SURK.red = red;
  fates = ['lost'];
  mpJoinSaveWait('ab12', '', '', null, false);
  vi.advanceTimersByTime(8200);
  expect([join.mock.calls.length, MPL.err, MPL.joinRejected]).toEqual([0, told, true]);
  // `beforeEach` does not reset this field, so a refusal left here would reach the tests that
  // follow.
  SURK.red = null;
});

test.each([
  ['mplobby', 0],
  ['mproom', 1],
] as const)('another car on %s during the wait leads back into the room %d times', (screen, times) => {
  go(screen);
  MPL.lastCode = 'ab12';
  mpJoinSaveWait('ab12', 'pw', 'Den', null, true);
  // The car changes before the 250 ms answer can arrive, so that answer can only prove the old
  // car.
  vi.advanceTimersByTime(100);
  vehicle.CAR = 'sahin';
  vi.advanceTimersByTime(200);
  expect([join.mock.calls.length, MPL.err]).toEqual([times, '']);
});

test('a room is created for the saved car, whose rating is its limit', () => {
  vi.spyOn(MP, 'create').mockImplementationOnce((then) => then('zz99'));
  mpCreateSelectedCar();
  vi.advanceTimersByTime(500);
  expect([join.mock.calls, MPL.busy, MPL.showCreate]).toEqual([[['zz99', '', 'Den', myZQR(), true]], false, false]);
});

test.each([
  ['the server has no code', (then: (code: null) => void) => then(null)],
  ['the server is silent', () => {}],
])('when %s the lobby says so', (_, create) => {
  // In the second case the callback is never called, so only the time limit in
  // `mpCreateSelectedCar` can clear `busy`.
  vi.spyOn(MP, 'create').mockImplementationOnce(create);
  mpCreateSelectedCar();
  vi.advanceTimersByTime(9000);
  expect([join.mock.calls.length, MPL.err, MPL.busy]).toEqual([0, 'Oda kurulamadı — tekrar dene.', false]);
});
