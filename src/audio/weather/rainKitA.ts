/** A plainer rain, not in use: rushing air, a texture on the roof, and single drops. */

import { between } from '../../core/random';
import { chain } from '../nodes';
import { audio } from '../state';
import { plainRain, rainBuffer } from './rainSamples';
import type { RainKit, Steering } from './rainVoice';
import { dropShare, every, perContext, type RainVoice } from './rainVoice';
import { wx4Aim } from './voicePack';

const wx4RainKit = perContext((ac) => {
  const { drops, texture } = plainRain(ac);
  return { drops: drops.map((drop) => rainBuffer(ac, drop)), texture };
});

function wx4Drop(voice: RainVoice, pace: number): void {
  // A higher pace moves the choice towards the later drops: pace 0 gives index 0 or 1, 0.5 gives 1
  // or 2, and 1 gives 2 or 3. The cap matters when the sum reaches 4.
  const hit = wx4RainKit(voice.ac).drops[Math.min(3, Math.floor(2.7 * pace + between(0, 1.3)))];
  // Before ducking this is about 0.049 to 0.086 at pace 0 and 0.11 to 0.196 at pace 1. The
  // exponent makes the drops give way a little more than the two beds: a `duck` of 0.5 leaves them
  // 0.45.
  const level = (0.075 + 0.095 * pace) * between(0.65, 1.15) * voice.duck ** 1.15;
  voice.drop(hit, between(0.88, 1.16) * (1 + 0.46 * pace), level, voice.output);
}

function wx4RainStart(voice: RainVoice): Steering {
  if (!audio.noiseBuf) throw new Error('the rain needs the shared noise');
  // Both beds start at gain 0 and stay silent until the first update that is due raises them.
  const [air, airTone, airLevel] = [voice.loop(audio.noiseBuf), voice.filter('lowpass', 3600, 0.5), voice.gain(0)];
  air.playbackRate.value = 0.967;
  chain(air, voice.filter('highpass', 330, 0.5), airTone, airLevel, voice.output);
  const roof = voice.loop(wx4RainKit(voice.ac).texture);
  const [roofTone, roofLevel] = [voice.filter('bandpass', 1250, 0.55), voice.gain(0)];
  chain(roof, roofTone, roofLevel, voice.output);
  const updateDue = every(0.05);

  return (dt, pace) => {
    const now = voice.ac.currentTime;
    if (updateDue(now)) {
      wx4Aim(airLevel.gain, (0.13 + 0.07 * pace) * voice.duck, now, 0.09);
      wx4Aim(roofLevel.gain, (0.24 + 0.07 * pace) * voice.duck, now, 0.09);
      wx4Aim(airTone.frequency, 3600 + 3100 * pace, now, 0.18);
      wx4Aim(roofTone.frequency, 1250 + 1050 * pace, now, 0.18);
      wx4Aim(roof.playbackRate, 1 + 0.28 * pace, now, 0.25);
    }
    // Drops are counted on each call, outside the 0.05 s limit, because the count needs every
    // `dt`. Before `dropShare` the rate is 3 at pace 0, about 15.6 at 0.5 and 33 at 1.
    for (let due = voice.dropsDue((3 + 30 * pace ** 1.25) * dropShare(), dt); due > 0; due--) wx4Drop(voice, pace);
  };
}

export const RAIN_KIT_A: RainKit = { fadeOut: 1.5, engineOff: 1, isReady: () => true, build: wx4RainStart };
