import { _T } from '../i18n/text';

/** One of them shows on each loading screen. */
export const LOAD_TIPS = [
  _T('Kavrama noktasını debriyaj barındaki çizgiden takip et.'),
  _T('Yeşil bantta vites at; kesiciye dayanmak ısıyı artırır.'),
  _T('Yokuşta debriyajı kavrama noktasında tut, gazı verirken freni bırak.'),
  _T('Sokak Yarışı için çantanda en az 1 nitro olsun.'),
  _T('Trafikte ▲▼ ile şerit değiştir; makas kazandırır.'),
  _T('Usta ısı sorununu görür ve garajdan öneri verir.'),
  _T('Rövanşta nitro yeniden dolar.'),
];
