/** The address of a picture that comes with the app. It starts at the app's root, since a screen's address may be deeper. */
export function packaged(file: string): string {
  return `${import.meta.env.BASE_URL}img/${file}`
}
