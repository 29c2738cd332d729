/** The site's wordings by language: corrections of the app's own texts, and keys that only the backend knows. */
const files = import.meta.glob<Record<string, string>>('../texts/{english,french,urdu}.ts', {
  eager: true,
  import: 'default',
})

const codes: Record<string, string> = { english: 'en', french: 'fr', urdu: 'ur' }

export const texts: Record<string, Record<string, string>> = Object.fromEntries(
  Object.entries(files).map(([file, table]) => [codes[/(\w+)\.ts$/.exec(file)![1]!], table]),
)
