import { inject, provide, type InjectionKey } from 'vue'

const key: InjectionKey<() => boolean> = Symbol('readonly')

/** What lies in this component is only read while `isReadonly` says so. */
export const provideReadonly = (isReadonly: () => boolean): void => provide(key, isReadonly)

/** For fields: does their form only show its record? */
export const useReadonly = (): (() => boolean) => inject(key, () => false)
