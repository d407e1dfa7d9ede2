// A device in two coarse words, for the telemetry of dropouts.
import { finite } from '../core/json';

/** The makers (marka) that keep their name. */
const AX_MARKA =
  'samsung xiaomi huawei honor oppo realme oneplus vivo motorola google sony nokia tecno infinix itel lenovo asus lg zte tcl nothing hmd casper'.split(
    ' ',
  );
const IN_AGENT =
  /huawei|honor|oppo|realme|oneplus|vivo|motorola|pixel|sony|nokia|tecno|infinix|itel|lenovo|asus|zte|tcl|casper/;

function makerInAgent(agent: string): string {
  if (/\bsm-/.test(agent)) return 'samsung';
  if (/redmi|poco|mi \d|xiaomi/.test(agent)) return 'xiaomi';
  return (IN_AGENT.exec(agent)?.[0] ?? '').replace('pixel', 'google');
}

/** The maker, from the native shell's model text or else from the platform's identification. */
export function axMarka(model: unknown, agent: string): string {
  const named = typeof model === 'string' ? model.trim().toLowerCase().split(/\s/)[0] : '';
  const maker = (named || makerInAgent(agent.toLowerCase())).replace(/^(redmi|poco)$/, 'xiaomi');
  return AX_MARKA.includes(maker) ? maker : 'other';
}

/** The memory (bellek) as a digit: not told, up to 2 GB, up to 4 GB, more. */
export function axBellek(): number {
  const gigabytes = finite(Reflect.get(navigator, 'deviceMemory'));
  return gigabytes <= 0 ? 0 : gigabytes <= 2 ? 1 : gigabytes <= 4 ? 2 : 3;
}
