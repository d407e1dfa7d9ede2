// Every key in the local storage, by what it holds. The storage's functions take no other, so a new key begins here.

/** Progress: stored with a checksum, under the key with "2" appended (`putS`, `getS`). */
export const SIGNED_KEYS = [
  // The account.
  'zq_cloud', // its id and token
  'zq_earlier', // accounts that the server had lost, and may know again
  'zq_gpg', // linked to the game services
  'zq_nick',
  'zq_ava', // profile picture
  'zq_stat', // lifetime statistics
  'zq_guest', // plays without the game services
  'zq_notice', // the inbox
  'zq_rateo', // the reward for a rating is paid
  'zq_gems', // the balance as last told
  'zq_revk', // cars taken back after a refund
  'zq_pend', // receipts of pushes that are unanswered
  'zq_harc', // spends that the server has not confirmed
  'zq_cap', // the balance on which server and device last agreed

  // The garage.
  'zq_money',
  'zq_sums', // what each launch has won and spent
  'zq_told', // the choices that saves have told of
  'zq_cars', // owned cars
  'zq_gar', // every car's parts
  'zq_upg', // levels and
  'zq_body', // body parts, from before each car had its own
  'zq_skin',
  'zq_neon',
  'zq_gt', // tuning
  'zq_gtp', // its memory slots
  'zq_dmg', // the active car's engine damage
  'zq_dmgs', // every car's
  'zq_noads',
  'zq_sold',
  'zq_fav', // starred cars
  'zq_garhw', // the most that each car has had, which tells a loss
  'zq_sup', // fuel cans

  // The career.
  'zq_prog', // levels won in a row
  'zq_done', // levels won
  'zq_pass', // levels skipped
  'zq_lvrank', // grades
  'zq_kar_gor', // chapters seen
  'zq_spad', // results since the last interstitial
  'zq_spd', // daily challenge
  'zq_spr2', // today's paid replays
  'zq_spr_pending', // claims for replays
  'zq_sprx', // the versions of the server's replay table
  'zq_sprx2',
  'zq_sprx3',
  'zq_sprx4',
  'zq_econ2', // has run with today's rewards
  'zq_spretro2', // the claim for what was won before

  'zq_ligtop', // the top of the league's week
] as const;

/** Stored as they are (`lsGet`, `lsSet`). */
// biome-ignore format: one topic a line
export const PLAIN_KEYS = [
  // The player's settings.
  'zq_lang', 'zq_spdu', // language, miles
  'zq_sfxvol', 'zq_music', 'zq_musvol', 'zq_titres', // sound, music, vibration
  'zq_shift', 'zq_hassist', 'zq_swapvf', 'zq_frenmod', 'zq_pedipu', // lever, its assistant, sides, brake, pedal guide
  'zq_gfx', 'zq_gfx2', 'zq_gfxman', 'zq_gfxozel', // graphics: old and new tier, chosen by hand, custom
  'zq_res', 'zq_efx', 'zq_fps', 'zq_fov', // resolution, effects, frame rate, camera

  // The player's choices.
  'zq_car', 'zq_airk', 'zq_kaliper', 'zq_kfx', // active car, ride height and horn, calipers, a skin's effects
  'zq_map', 'zq_fd', 'zq_fro_m', // free drive: map, traffic and weather, online
  'zq_msn_tut', // the police chase's hints that have been seen
  'zq_ligcagri', // the hour of the crew's last call to the league
  'zq_crewinv', // the crew's last invitation to a prize race
  'zq_kancaip', // heists failed in a row, and whether the crew should explain the hook (kanca ipucu)
  'zq_kargo_mz', // how near the cargo flight's mountain stands
  'zq_lvch', 'zq_garajim', // the career's chapter, the showroom's filter

  // Days and daily limits.
  'zq_sgun', // the last day that the server told
  'zq_nitrod', 'zq_fixad', 'zq_x3', // nitro, repairs by ad, rewards multiplied by ad
  'zq_adcd', 'zq_adcdn', 'zq_ghad', 'zq_gnos', // the last rewarded ad, that for nitro, ghost races' ads, their old count
  'zq_gpb', 'zq_gpbe', 'zq_gpbu', // best drag times, their era, and the runs that the server has not taken yet

  // What waits for the server.
  'zq_gembek', 'zq_gemfix', // items and repairs that gems may have paid for
  'zq_gorev_bekle', // results of daily missions
  'zq_mppend', // the pay of online races
  'zq_lig_end_v1', 'zq_prize_end_v2', // the results of league and prize races
  'zq_cloud_kirli', // the game restarted with a save unsent
  'zq_tamper', 'zq_prog_lost', 'zq_money_lost', // a checksum has failed; progress, the balance was unreadable
  'zq_rev', 'zq_acuz', // the server's revision, and the last that was taken while loading
  'zq_pend_due', // the server's save has yet to be taken in
  'zq_ref', 'zq_garcek', // an inviter's code, the day on which lost parts were last asked for

  // What the server has said.
  'zq_kilit', 'zq_kilit_n', 'zq_billyasak', // the locked account and why, accounts that may not buy
  'zq_gone', // the account that has been deleted
  'zq_bill_red', 'zq_deneme_magaza', // purchases that it has refused, the stand-in store's own records
  'zq_sv_uid', 'zq_giftseen', 'zq_note_oto', // the status server's id, gifts paid, gifts claimed without the inbox
  'zq_bakim_dirty', 'zq_bakim_gec', // a save unsent after maintenance, a developer's pass through it
  'zq_kapibld', 'zq_kapimuaf', // an update that the store does not show: reported, exempt

  // What the player has been shown or given.
  'zq_gate_once_v1', 'zq_softkapi_t', 'zq_swapnot', 'zq_yeni8not', // notices: two of updates, controls, new cars
  'zq_rate', 'zq_rateodul', // the answer to the request for a rating, its reward
  'zq_tos', 'zq_push_sor', // the terms, the question about notifications
  'zq_onbt', 'zq_secici', 'zq_onb', // first run: tutorial, first car, all of it
  'zq_usta', 'zq_seqtry', 'zq_pedkalkis', // the mentor's memory, paddles tried, guided launches
  'zq_yeni8t', 'zq_yeni430m', // new cars
  'zq_gfxsug', 'zq_zyo', // advice on graphics
  'zq_start10k', 'zq_start25k', 'zq_grant_100k', 'zq_grant_250k', // start money
  'zq_tk15a', 'zq_tk15y', // trophies won under older targets

  // Starts and restarts, and saves of older builds.
  'zq_tab', 'zq_yer', 'zq_deal', // the tab that saves, room kept free for what is bought, a deal half stored
  'zq_lastvc', 'zq_logo_atla', 'zq_rk_t', // last build, a restart without the logo, the last cold restart
  'zq_money', 'zq_airk_test_st', // where older builds kept the balance and the accessories
  'zq_eg13', 'zq_vecref', 'zq_gauto_g539', // conversions that are done

  // What the game has learnt about the device.
  'zq_hw', 'zq_perfobs', 'zq_gpu_var', // benchmark, frame times, a graphics chip
  'zq_gauto', 'zq_gauto_t', 'zq_gfxauto', // quality that the game has lowered by itself
  'zq_zyf', 'zq_zyf_uyg', // a weak device, and its settings applied
  'zq_ses_hafif_oto', 'zq_pop_koru', // lighter sound, fewer exhaust pops

  // Developers' switches.
  'zq_diagui', // the diagnostics over the race
  'zq_gq4', 'zq_mid4', 'zq_zayif', 'zq_mlite', // verdicts on the device, the light menu
  'zq_tvk', 'zq_tvk_butce', 'zq_memlow_kapali', 'zq_rk_kapali', // canvas memory, memory warnings, cold restart
  'zq_kargo_zor', 'zq_kargo_ses', 'zq_telsiz_hafif', // the cargo mission: escape, the car's fade, the older radio
  'zq_kargo_hava', 'zq_bkd', 'zq_bkd_dpr', // its weather; making room in memory for it, and fewer pixels
  'zq_jnet', 'zq_kstd', 'zq_draftalt', 'zq_smokev', // sharp rims, outline, slipstream, smoke
  'zq_ts_mod', 'zq_ts_acil', // tunnel echo
  'zq_ses_ana', 'zq_ses_ana2', 'zq_ses_komp', 'zq_ses_lat', 'zq_ses_sok', // sound's output
  'zq_ses_dusuk', 'zq_ses_hafif', 'zq_popy', 'zq_yag_tunel', 'zq_yag_yatak', // lighter sound, pops, rain
  'zq_bogaz3d_test', 'zq_eu3d_test', 'zq_fjord_test', 'zq_jp3d_test', 'zq_us3d_test', // forced maps
  'zq_hhf', // the maps' storm sky unthrottled
  'es_motor_on', 'es_motor_ver', 'es_motor_imza', 'es_karar_imza', // recorded engines: on, version, stamps of the choices
] as const;

export type SignedKey = (typeof SIGNED_KEYS)[number];
/** Also the recorded version that is chosen for one car, or for one engine, and an account's no-ads offer. */
export type PlainKey = (typeof PLAIN_KEYS)[number] | `es_ses_${string}` | `es_ver_${string}` | `zq_ny_${string}`;
/** A key as it stands in the storage. Older builds kept progress unsigned, under the key itself. */
export type StoredKey = PlainKey | SignedKey | `${SignedKey}2`;
