import './decision';
import './film/screen';
import './mentor/bubble';
import './mentor/coaching';
import './mentor/failClass';
import './mentor/paddleTip';
import './pickers/starter';
import './training/coach';
import './training/reverseHint';
import './tutorial/overlay';

export { ustaLoad as loadFirstRun } from './mentor/memory';
