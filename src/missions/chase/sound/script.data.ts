/** What is said on the police radio, by clip. The recordings in `radio/` are made from these words. */

/** The patrol car's megaphone. `a2` also announces a PIT, and must be over before that begins. */
const MEGAPHONE = {
  a0: 'This is the police! Pull over, and stop your vehicle!',
  a1: 'Driver! Stop the car! Stop the car, now!',
  a2: 'Pull over! Last warning!',
  a3: 'You have nowhere to go! Pull over!',
};

const SPIKE_AUTHORISED = 'All units, spike strip is authorized.';

/** The exchanges between the patrol unit and dispatch, in their order. */
export const MSN_CHAT = [
  { q: 'Dispatch, two one. In pursuit, heading east.', a: 'Copy, two one. The channel is yours.' },
  { q: 'Two one. Speeds are over one ten.', a: 'Ten four. Use caution.' },
  { q: 'Suspect is weaving through traffic.', a: 'Copy that. Keep your distance.' },
  { q: 'Two one, requesting backup.', a: 'Backup is on the way. Two minutes out.' },
  { q: 'He is moving left. Left lane, left lane.', a: 'Copy, left lane. Stay with him.' },
  { q: 'Dispatch, anything on this vehicle?', a: 'All units, be advised. Vehicle is reported stolen.' },
  { q: 'Negative on the plate. I cannot read it.', a: 'Ten four. Advise when you have it.' },
  { q: 'Traffic is getting heavy up here.', a: 'Copy, heavy traffic. Watch for civilians.' },
];

export const MSN_CLIPS: Record<string, string> = {
  ...MEGAPHONE,
  s0: SPIKE_AUTHORISED,
  ...Object.fromEntries(
    MSN_CHAT.flatMap(({ q, a }, i) => [
      [`c${i}q`, q],
      [`c${i}a`, a],
    ]),
  ),
};

export const clipFile = (id: string): string => `radio/${id}.ogg`;
