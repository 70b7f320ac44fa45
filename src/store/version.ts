/** The build's version, as the backends are told it. */
export const appVersion = { name: '1.0.0', code: '100' }
