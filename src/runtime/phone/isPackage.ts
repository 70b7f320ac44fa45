/** Whether the app runs as a package that was installed on a phone. Capacitor puts itself into the page there. */
export const isPackage = (): boolean =>
  !!(window as { Capacitor?: { isNativePlatform?(): boolean } }).Capacitor?.isNativePlatform?.()
