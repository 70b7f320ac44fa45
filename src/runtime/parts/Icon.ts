import { h, type FunctionalComponent } from 'vue'

/**
 * Every `<van-icon>` of our templates: a name of the font, or a picture's address. Vant's own draws each icon through a badge,
 * two components for every arrow of a list; one that needs a badge stands in a `<van-badge>`.
 */
const Icon: FunctionalComponent<{ name: string; size?: string; color?: string }> = ({ name, size, color }) => {
  const isPicture = name.includes('/')
  return h(
    'i',
    { class: isPicture ? 'van-icon' : `van-icon van-icon-${name}`, style: { color, fontSize: size && `${size}px` } },
    isPicture ? [h('img', { class: 'van-icon__image', src: name, alt: '' })] : undefined,
  )
}
Icon.props = ['name', 'size', 'color']

export default Icon
