/*
 * Draws the wiper from an SVG held in the code and saves it as a picture. No Blender render is
 * involved, so the job's sources list this file alone. The pivot's circle at 27, 62.5 on a canvas
 * of 900 by 118 gives the stated 3 % and 53 %; moving it or resizing the canvas changes those
 * shares.
 */
import sharp from 'sharp';
import type { Job } from '../lib/job';
import { picture } from '../lib/paths';
import { savePicture } from '../lib/webp';

/** A wiper from the side, lying to the right of its pivot at 3 % of the width and 53 % of the height. */
const WIPER = `<svg xmlns="http://www.w3.org/2000/svg" width="900" height="118">
  <linearGradient id="steel" x2="0" y2="1">
    <stop stop-color="#59616c"/><stop offset="0.3" stop-color="#262b32"/><stop offset="1" stop-color="#0d0f13"/>
  </linearGradient>
  <path d="M268 100 H896 V110 H268 Z" fill="#08090b"/>
  <g fill="none" stroke="#1c2026" stroke-linecap="round">
    <path d="M270 98 H894" stroke-width="7"/>
    <path d="M282 96 Q385 58 500 96 M664 96 Q780 58 884 96" stroke-width="11"/>
    <path d="M388 76 Q582 22 776 76" stroke-width="15"/>
  </g>
  <path d="M27 42 L170 36 L586 26 L598 36 L586 46 L180 68 L27 83 Z" fill="url(#steel)"/>
  <path d="M60 45 L170 40 L580 30" fill="none" stroke="#8d97a4" stroke-opacity="0.6" stroke-width="2"/>
  <rect x="556" y="22" width="54" height="40" rx="10" fill="url(#steel)"/>
  <circle cx="27" cy="62.5" r="26" fill="url(#steel)"/>
  <g fill="#6b7480"><circle cx="27" cy="62.5" r="9"/><circle cx="160" cy="53" r="5"/><circle cx="583" cy="44" r="5"/></g>
</svg>`;

export const wiperJob: Job = {
  name: 'wiper',
  sources: ['art/objects/wiper.ts'],
  outputs: [picture('wiper')],
  // sharp takes a plain string for a file path, so the SVG text has to go in as a buffer.
  make: (run) => savePicture(sharp(Buffer.from(WIPER)), 'wiper', run),
};
