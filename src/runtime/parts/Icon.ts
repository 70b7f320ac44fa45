import { h, type FunctionalComponent } from 'vue'

/**
 * Every `<van-icon>` of our templates. Vant's own draws each icon through a badge, two components for every arrow of a list;
 * one that needs a badge stands in a `<van-badge>`.
 */
const Icon: FunctionalComponent<{ name: string; size?: string; color?: string }> = ({ name, size, color }) =>
  h('i', { class: `van-icon van-icon-${name}`, style: { color, fontSize: size && `${size}px` } })
Icon.props = ['name', 'size', 'color']

export default Icon
