/**
 * Older Android web views begin below the status bar, and the phone shows a light ground of its own behind it. Capacitor
 * tells the page by this value; an iPhone never sets it.
 */
export const hasOwnGround = (): boolean =>
  document.documentElement.style.getPropertyValue('--safe-area-inset-top') === '0px'
