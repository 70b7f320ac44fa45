export * from './dates'
export * from './geo'
export * from './text'
export * from './timing'
