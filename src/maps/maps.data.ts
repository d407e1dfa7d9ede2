import type { MapEntry } from '../drive/maps/state';
import { _T } from '../i18n/text';
import type { ModuleId } from './state';

/** The entry that each 3D module appends when it registers. */
export const MODULE_MAPS: Readonly<Record<ModuleId, MapEntry>> = {
  fj: {
    key: 'fjord',
    name: _T('Norveç Fiyortları'),
    flag: '🇳🇴',
    city: _T('Fiyort kıyısı'),
    day: true,
    sky: ['#4f83b8', '#9bc0dc', '#d6e4ec', '#e2eae8'],
    hill: ['#7a8a9a', '#4e6a5a'],
    tree: 'pine',
    fjord: true,
  },
  b3: {
    key: 'bogaz3d',
    name: _T('Boğaz Köprüsü'),
    flag: '🇹🇷',
    city: _T('İstanbul — Boğaz'),
    day: true,
    sky: ['#3b7fbf', '#79b3df', '#b3d4ea', '#cfe3ec'],
    hill: ['#9a9c8e', '#767a6a'],
    tree: 'green',
    bogaz3d: true,
    bridge: true,
    water: true,
  },
  jp: {
    key: 'jp3d',
    name: _T('Japonya'),
    flag: '🇯🇵',
    city: _T('Tokyo kıyı'),
    day: true,
    sky: ['#3c80c6', '#7cb4e0', '#b6d6ec', '#d2e6f1'],
    hill: ['#8e9a84', '#6e7f62'],
    jp3d: true,
  },
  us: {
    key: 'us3d',
    name: 'USA',
    flag: '🇺🇸',
    city: 'San Francisco',
    day: true,
    sky: ['#3a7cc4', '#76b0e0', '#b0d4ee', '#cfe4f2'],
    hill: ['#a89a6a', '#7f7a52'],
    us3d: true,
  },
  eu: {
    key: 'eu3d',
    name: 'EUROPE',
    flag: '🇪🇺',
    city: 'Amsterdam',
    day: true,
    sky: ['#3f7fc0', '#7cb2e0', '#b2d4ee', '#d0e4f2'],
    hill: ['#7a9a5a', '#5f7a48'],
    eu3d: true,
  },
};
