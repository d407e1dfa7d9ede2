/** Asking the server for a run. A request keeps its id until it is answered, so that trying again costs no entry. */

import { gemUcusta } from '../../account/gems';
import { cloudPush } from '../../account/hooks';
import { CLOUD, GEMS } from '../../account/state';
import { report } from '../../core/guard';
import { randomBelow } from '../../core/random';
import { ONB } from '../../firstrun/state';
import { ownsCar } from '../../garage/keys';
import { apkVc } from '../../host/appBuild';
import { _L, _T } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import type { MissionStartBody } from '../../rules/wire/missions';
import { onScreen } from '../../shell/navigation';
import { vehicle } from '../../vehicle/state';
import { loadMissionCode } from '../code';
import { saveArrives } from '../saveWait';
import { GOREV } from '../state';
import { saveSoon } from './credit';
import { gorevOyunaGir } from './enter';
import { gorevGorunur, gorevMesgul, gorevPv, gorevTurOk } from './gates';
import { gorevKuyrukBlok, gorevKuyrukGonder, gorevKuyrukUid } from './queue';
import { gorevIstek, isRunId, type Reply } from './replies';
import { gorevDurumCek } from './status';
import { gorevToast } from './toast';
import type { MissionStatus } from './types';

type Begun = Reply<'/gorevbasla'>;

const NO_CONNECTION = _T('Bağlantı yok — tekrar dene');
const ID_LETTERS = 'abcdefghijklmnopqrstuvwxyz0123456789';
/**
 * Level -1 has no word, so `mod` stays undefined and the JSON leaves it out.
 */
const LEVEL_WORDS: Record<number, MissionStartBody['mod']> = { 0: 'kolay', 2: 'zor' };

/**
 * Each byte picks a letter by its remainder: 40 % 36 = 4 gives `e`. Where the platform has no
 * `crypto`, `randomBelow` supplies the bytes.
 */
function gorevRnd(length: number): string {
  const bytes = globalThis.crypto?.getRandomValues(new Uint8Array(length));
  return Array.from({ length }, (_, i) => ID_LETTERS[(bytes?.[i] ?? randomBelow(256)) % ID_LETTERS.length]).join('');
}

function refuse(text: string): false {
  gorevToast(_L(text));
  return false;
}

/** Waits for all that must be done before an entry is spent; gives what is in the way, if anything. */
async function obstacle(mission: string): Promise<string> {
  // Forced, so results whose retry is not yet due go too. Only those that still block afterwards
  // stop the start; one with `bl` set does not.
  if (gorevKuyrukUid().length) await gorevKuyrukGonder(true);
  if (gorevKuyrukBlok().length) return _T('Önceki görevin sonucu gönderilemedi — bağlantını kontrol et');
  if (!(await loadMissionCode())) return NO_CONNECTION;
  // The server is told the car as the save has it, so unsaved changes are pushed before the wait
  // for the save.
  if (mission === 'konteyner' && CLOUD.dirty) cloudPush();
  return (await saveArrives()) ? '' : _T('Kaydediliyor…');
}

function startBody({ gun, gorev }: MissionStatus, sev: number, terkSid?: string): MissionStartBody {
  const { uid } = CLOUD;
  // The id outlives a failed try and is replaced only for another account or level. Clearing it
  // too early would make a repeated request look like a new one and could cost a second entry.
  if (GOREV.basla?.uid !== uid || GOREV.basla.sev !== sev) GOREV.basla = { istek: gorevRnd(24), uid, sev };
  // The heist names the car as the save does.
  const car = gorev !== 'konteyner' || ownsCar(vehicle.CAR) ? vehicle.CAR : ONB.carPrev || 'hatch';
  const builds = { vc: GAME_VC, apk: apkVc(), pv: gorevPv() };
  return { istek: GOREV.basla.istek, gun, gorev, ...builds, car, terk_sid: terkSid, mod: LEVEL_WORDS[sev] };
}

function meetOpenRun(sid: string, sev: number): false {
  // The open run has already ended here and its result is still queued. Sending that settles it,
  // whereas offering to abandon the run would put the result at risk.
  if (gorevKuyrukBlok().some((item) => item.sid === sid)) {
    void gorevKuyrukGonder(true);
    return refuse(_T('Önceki görevin sonucu gönderildi — tekrar dokun'));
  }
  // The screen needs both values to call `gorevBaslat` again with the same level.
  GOREV.terkSid = sid;
  GOREV.terkSev = sev;
  GOREV.ov = 'terk';
  return false;
}

/** Does what a final refusal asks for, and gives its message. */
function heed({ st, j: { error } }: Begun, status: MissionStatus): string {
  if (st === 426) return _T('Görev için oyunu güncelle');
  if (st === 403 || st === 503) {
    // `gorevGorunur` wants `on` to be 1, so this hides the card and stops further starts until a
    // new status comes.
    status.on = 0;
    return _T('Görev şu an kapalı');
  }
  // For any status but 409 this is false, which matches no case, so an error word counts only
  // together with 409.
  switch (st === 409 && error) {
    case 'kayit_once':
      saveSoon();
      return _T('Aracın kaydediliyor — birazdan tekrar dokun');
    case 'seviye_yok':
      status.sevOn = 0;
      return _T('Bu seviye şu an açık değil, tekrar dene.');
    case 'gun_degisti':
      GOREV.d = null;
      void gorevDurumCek();
      return _T('Gün değişti — görev yenilendi');
    default:
      return NO_CONNECTION;
  }
}

function refused(reply: Begun, status: MissionStatus, sev: number): false {
  const { st, j } = reply;
  if (st === 409 && j.error === 'acik_oturum' && isRunId(j.sid)) return meetOpenRun(j.sid, sev);
  if (st === 429) return refuse(_T('Çok sık denendi — biraz sonra tekrar dene'));
  // 400 or 409 is final, 408 is not, and 503 is only with `kapali`. After the others the id stays,
  // because the server may have opened the run all the same.
  const final = (st >= 400 && st < 500 && st !== 408) || (st === 503 && j.error === 'kapali');
  if (!final) return refuse(NO_CONNECTION);
  GOREV.basla = null;
  return refuse(heed(reply, GOREV.d ?? status));
}

async function askForRun(status: MissionStatus, sev: number, terkSid?: string): Promise<boolean> {
  const inTheWay = await obstacle(status.gorev);
  if (inTheWay) return refuse(inTheWay);
  // The obstacles can take seconds. A player who has left the screen meanwhile should not spend an
  // entry.
  if (!onScreen('gorev')) return false;

  const { uid } = CLOUD;
  // The number grows with each start, so a reply can tell whether its own transition is still the
  // current one; calling off sets `gecis` to 0.
  const transition = ++GOREV.gecisNo;
  GOREV.gecis = transition;
  const reply = await gorevIstek('/gorevbasla', startBody(GOREV.d ?? status, sev, terkSid));
  if (CLOUD.uid !== uid) GOREV.basla = null;
  // The run may be open on the server by now. If the account is the same, the id is kept, and the
  // next try asks for that run again.
  if (CLOUD.uid !== uid || GOREV.gecis !== transition || !onScreen('gorev')) return false;
  if (reply.st !== 200 || !isRunId(reply.j.sid)) return refused(reply, status, sev);
  GOREV.basla = null;
  // The reply decides the mission, not the status. Without this check `runIn` would turn an
  // unknown one into `polis`.
  return gorevTurOk(reply.j.gorev) ? gorevOyunaGir(reply.j, uid) : refuse(_T('Bu görev yakında'));
}

/** Starts today's mission, easy (0) or hard (2) where that is offered; `terkSid` is an open run to abandon for it. */
export async function gorevBaslat(terkSid?: string, sev?: number | null): Promise<boolean> {
  const status = GOREV.d;
  if (GOREV.bIstek || !status || !gorevGorunur() || !gorevTurOk(status.gorev)) return false;
  if (gorevMesgul()) return refuse(_T('Çevrimiçi oyun sürerken görev başlatılamaz'));
  if (GEMS.busy || gemUcusta()) return refuse(_T('Satın alma tamamlanıyor — biraz sonra tekrar dene'));
  // Set before the first await, so a second tap finds it and is dropped. The `finally` clears it
  // even after an error; otherwise no later start would get through.
  GOREV.bIstek = 1;
  GOREV.ov = null;
  try {
    // A level counts only while levels are on: 2 with `sevOn` 0 becomes -1, a start without a
    // level.
    return await askForRun(status, status.sevOn && (sev === 0 || sev === 2) ? sev : -1, terkSid);
  } catch (error) {
    report(error);
    return false;
  } finally {
    GOREV.bIstek = 0;
    GOREV.gecis = 0;
  }
}
