/** Pictures of emoji, which look the same on every phone. Old phones lack the newest emoji. */
const pictures = import.meta.glob<string>(
  '/node_modules/@lobehub/fluent-emoji-3d/assets/{1f6b6,1f4b3,1f6d2,1f4f2,1faab,1f4e3,1f396-fe0f,1f3c5,1f381,1f3e1,1f9fe,1f4ca,1f501,1f469-200d-1f4bb,2699-fe0f}.webp',
  { eager: true, query: '?url', import: 'default' },
)

const byName = new Map(
  Object.entries(pictures).map(([path, address]) => [path.slice(path.lastIndexOf('/') + 1, -5), address]),
)

/** The address of the sign's picture; undefined for one that isn't packed. */
export function emojiPicture(emoji: string): string | undefined {
  const name = Array.from(emoji, (letter) => letter.codePointAt(0)!.toString(16)).join('-')
  return byName.get(name)
}
