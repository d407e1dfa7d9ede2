// Engine speeds, rpm
export const IDLE_RPM = 850;
/** Below this an engaged engine stalls. */
export const STALL_RPM = 500;
/** Rev ceiling and redline of the reference car; other cars scale with `revK()`. */
export const MAX_RPM = 7200;
export const REDLINE = 6500;
/** Share of the rev ceiling from which the engine heats up fast. */
export const HEAT_HI_X = 7000 / 7200;
/** Share of the rev ceiling at which bots change up. */
export const BOT_SHIFT_X = 0.86;

// The reference car
export const FINAL = 4.0;
/** Wheel radius of every car, m. */
export const WHEEL_R = 0.3;
/** kg. */
export const MASS = 1150;
/** What a stock clutch holds, Nm. */
export const CLUTCH_MAX = 260;
/** What stock tyres hold, N. */
export const TRACTION = 4800;
/** Engine inertia: 1 Nm of net torque changes the rpm by this much per second. */
export const RPM_PER_NM = 40;
/** Stock boost in bar, and the torque gained per bar. */
export const TURBO_MAX = 1.1;
export const BOOST_GAIN = 0.85;
/** Full stock brakes, N. */
export const BRAKE_FORCE = 11500;
/** Share of the braking that the engine can add. */
export const EB_MAX = 0.15;
/** Top speed in reverse, m/s. */
export const REVERSE_MAX = 15.3;
/** Steepest grade that a snow level lets a car climb without chains. */
export const CLIMB_NOCHAIN = 0.065;
/** Share of the air drag that a full slipstream removes. */
export const DRAFT_AERO = 0.05;

// Nitro: burn time and delay in s, power factor, rpm added to the ceiling
export const NOS_DUR = 4;
export const NOS_DELAY = 0.5;
/** The nitro's factor on the power. */
export const NOS_PWR = 1.45;
export const NOS_REV = 2000;

/** Pedal travel from which the clutch counts as pressed for a gear change. */
export const CLUTCH_DOWN = 0.6;
/** Seconds for which a shift may be judged by the rpm at which the clutch went down. */
export const PSL_T = 1.5;
/** Length of one starter pulse, s. */
export const CRANK_T = 0.24;
/** Every loss of a VIP passenger's comfort is divided by this (dayanım: endurance). */
export const VIP_DAYANIM = 1.35;

// Limits and steps of the technical tuning
export const GEAR_MIN = 0.4;
export const GEAR7_MIN = 0.3;
export const GEAR_MAX = 4.6;
export const GEAR_STEP = 0.02;
export const FINAL_MIN = 2.8;
export const FINAL_MAX = 5.2;
export const FINAL_STEP = 0.05;
export const WG_MIN = 0.85;
export const WG_MAX = 1.15;
export const WG_STEP = 0.05;
export const PSI_BASE = 31;
export const PSI_MIN = 26;
export const PSI_MAX = 36;
export const MIX_MIN = -2;
export const MIX_MAX = 2;

/** Highest level of an upgrade; the gearbox has only one. */
export const UPG_MAX = 3;

/** Colours of the race's message line. */
export const MSG = { fail: '#ff6b6b', warn: '#ff9f43', info: '#4ecdc4', plain: '#9aa5b1', note: '#ffd166' } as const;

// Units
export const KMH_PER_MS = 3.6;
export const GRAVITY = 9.81;
export const WATTS_PER_HP = 745.7;
/** Radians per second in one rpm. */
export const RAD_PER_RPM = 0.10472;

// Hazards of career levels
/** A pedestrian sets off when the car is this close (m), crosses in `PED_CROSS_T` s and is clear from `PED_SAFE` on. */
export const PED_LEAD = 100;
export const PED_CROSS_T = 8.4;
export const PED_SAFE = 0.7;
/** Seconds of yellow before red. */
export const LIGHT_YELLOW_T = 1.5;
/** Range of the hazard warning, m. */
export const CAREER_HAZARD_WARN_D = 300;
