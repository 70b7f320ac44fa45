/** Length for inline styles: 750 rpx are the screen's width. In style sheets write `24rpx`. */
export const rpx = (length: number): string => `${length / 100}rem`
/** The same length in pixels of this screen, for what draws by pixels. */
export const rpxToPx = (length: number): number =>
  (length / 100) * (parseFloat(getComputedStyle(document.documentElement).fontSize) || 50)
