/** The cargo plane's radio. These lines are also what its English voices say. */
export const EN_CARGO_RADIO = {
  'ku.dlg.radio1': 'Cargo 7, this is Car 1! The cops are all over me. I need that plane, now!',
  'ku.dlg.radio2': 'Copy, Car 1. The cargo plane is inbound. Stay alive, and keep moving.',
  'ku.dlg.yak1':
    'Nice driving! You have shaken them off. Now take the controls, and land on the road. On the road, not on the mountain.',
  'ku.dlg.yak1b': 'After that driving, I trust you to fly. You have control. Land on the road, before the mountain.',
  'ku.dlg.inis1': 'Gear down, landing flaps, and slow down. Just above the road, lift the nose a little.',
  'ku.dlg.yuk1': 'We are down and rolling. Open the ramp, and the car will drive itself aboard.',
  'ku.dlg.ice1': "I'm aboard! Close the ramp!",
  'ku.dlg.kal1': "Let's go. Ramp up, take-off flaps, full power. At speed, pull back. But easy on the nose!",
  'ku.dlg.kuy1': 'Easy on the stick! The tail is scraping. Lower the nose a little.',
  'ku.dlg.yet1': "I can't catch up with you! Slow the plane down!",
  'ku.dlg.stl1': 'Nose down! We are stalling! Push the stick forward, and add power!',
};
