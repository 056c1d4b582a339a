// The pages and texts that the demonstration bank's administration wrote.

const MARK = `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48" width="36" height="36" aria-hidden="true">
  <rect width="48" height="48" rx="14" fill="#1E75BD"/>
  <g fill="none" stroke-width="4.5" stroke-linecap="round">
    <path stroke="#FFF" d="M11 21c4.5-4 8.500-4 13 0s8.500 4 13 0"/>
    <path stroke="#A9D6F5" d="M11 31c4.5-4 8.500-4 13 0s8.500 4 13 0"/>
  </g>
</svg>`;

/**
 * The styles are inline, so the fragment looks the same on any page without a style sheet. The
 * mark is hidden from screen readers, because the bank's name stands beside it as text.
 */
export const HEADER = `
<div style="display: flex; align-items: center; justify-content: center; gap: 10px">
  ${MARK}
  <span style="font-size: 18px"><b style="font-weight: 500">Riverside</b> Community Bank</span>
</div>`;

/**
 * The link holds the number with its country code, the visible text the short form; change both
 * together. The number of members is fixed text and isn't counted from the bank's data.
 */
export const FOOTER = `
<p>Questions? Call us: <a href="tel:+15550142">555 0142</a><br>Owned by its 4,212 members</p>`;

/**
 * The drawing fills narrow screens but grows no wider than 360 pixels; at 300 it is about 193
 * high. Its label makes it one image for screen readers. The houses stand on a common line at 172,
 * and each roof is centred on its wall: the first wall runs from 84 to 130, its roof from 78 to
 * 136 with the top at 107. The river comes after the houses and the boat after the river, so that
 * each covers what lies behind it.
 */
const TOWN = `
  <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 360 232" role="img" aria-label="Houses on a river" style="display: block; width: 100%; max-width: 360px; margin: 0 auto">
  <path fill="#EAF4FC" d="M38 168C8 120 42 58 104 44c38-9 52-32 106-30 66 2 124 44 122 106-1 24-8 38-18 48z"/>
  <circle cx="270" cy="62" r="22" fill="#FFD27D"/>
  <path fill="#FFF" d="M92 78a11 11 0 0 1 21-5 9 9 0 0 1 14 8 7 7 0 0 1-1 13H94a8 8 0 0 1-2-16zM206 46a8 8 0 0 1 15-4 7 7 0 0 1 11 6 5 5 0 0 1-1 10h-24a6 6 0 0 1-1-12z"/>
  <path fill="#CBE5D3" d="M20 182c28-46 74-60 114-42 34-30 92-34 128-8 32-12 64 8 80 50z"/>
  <g fill="#4F9E77"><circle cx="62" cy="140" r="15"/><circle cx="48" cy="152" r="11"/><circle cx="300" cy="138" r="16"/><circle cx="316" cy="151" r="11"/></g>
  <path stroke="#8A6A4F" stroke-width="4" stroke-linecap="round" d="M60 144v26M302 144v26"/>
  <path fill="#FFF" d="M84 122h46v50H84z"/><path fill="#E8775C" d="m78 124 29-26 29 26z"/>
  <path fill="#FFF7EA" d="M136 104h40v68h-40z"/><path fill="#2F6F9F" d="m130 106 26-24 26 24z"/>
  <path fill="#FFF" d="M182 128h52v44h-52z"/><path fill="#F0A24E" d="m175 130 33-27 33 27z"/>
  <path fill="#FFF7EA" d="M242 114h38v58h-38z"/><path fill="#E8775C" d="m236 116 25-23 25 23z"/>
  <path fill="#FFD27D" d="M92 132h11v12H92zM145 116h9v12h-9zM160 116h9v12h-9zM145 138h9v12h-9zM191 140h12v12h-12zM213 140h12v12h-12zM250 126h9v12h-9zM265 126h9v12h-9z"/>
  <path fill="#2F6F9F" d="M111 146h12v26h-12zM160 150h10v22h-10zM256 150h11v22h-11z"/><path fill="#8A6A4F" d="M202 156h12v16h-12z"/>
  <path fill="#7DBB95" d="M6 192c34-24 100-24 174-22s140-2 174 22l-60 12H60z"/>
  <path fill="#4BA6E3" d="M4 190c34-10 62 2 94-4s60-8 92-2 56 8 86 2 52-4 80 4c-6 26-62 40-176 40S8 214 4 190z"/>
  <path fill="none" stroke="#B9DFF8" stroke-width="3" stroke-linecap="round" d="M52 204c10-5 18 5 28 0s18 5 28 0M282 207c8-4 15 4 23 0s15 4 23 0M138 218c8-4 15 4 23 0s15 4 23 0"/>
  <path fill="#FFF" d="M250 184v20h-16z"/><path fill="#FFE3B0" d="M254 188v16h11z"/><path fill="#C9573D" d="M230 207h40l-6 9h-28z"/>
  </svg>`;

/**
 * The header and the town are copied in when the module loads, so both constants must be defined
 * above. The page already contains the header; showing `HEADER` next to it would repeat the bank's
 * name.
 */
export const WELCOME_PAGE = `
${HEADER}
<div style="margin-top: 40px; text-align: center">
  ${TOWN}
  <h1 style="margin: 20px 0 8px; font-weight: 500; font-size: 27px; line-height: 1.2">Banking among neighbours</h1>
  <p style="max-width: 320px; margin: 0 auto">Pay friends and local shops, share your time, and see every cent at a glance.</p>
</div>`;

/** Behind the login form: calm water at the lower edge of the screen. */
export const LOGIN_PICTURE = `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 800" width="1600" height="3200" preserveAspectRatio="xMidYMax slice">
  <path fill="#E4F1FB" d="M0 640c70-36 130 22 200-6s130-40 200-4v170H0z"/>
  <path fill="#CFE6F7" d="M0 696c60-22 120 18 190 2s140-34 210 2v100H0z"/>
</svg>`;

/**
 * Bare HTML without styles, unlike the welcome page, so it takes its look from the page around it.
 */
export const MOBILE_HELP = `
<h3>Welcome!</h3>
<p>Tap an action on the home page to begin. Your accounts, payments and messages are always one tap away.</p>`;
