import { computed, shallowRef } from 'vue'
import { pageStack, topPage } from './livePages'

export interface Tab {
  text: string
  icon: string
  activeIcon: string
  /** the page shown now */
  route: string
  /** other pages that stand in the same place, by who is signed in */
  others?: string[]
}

/** reactive: the next app on this page (the next test) has a store of its own */
const tabs = shallowRef<() => Tab[]>(() => [])
export const knowTabs = (now: () => Tab[]): void => void (tabs.value = () => now())

export const currentTabs = computed(() => tabs.value())
export const tabIndex = computed(() =>
  pageStack.value.length === 1 ? currentTabs.value.findIndex(tab => tab.route === topPage.value?.route) : -1,
)

export const tabOf = (route: string): Tab | undefined =>
  currentTabs.value.find(tab => tab.route === route || tab.others?.includes(route))
export const isTab = (route: string): boolean => !!tabOf(route)
