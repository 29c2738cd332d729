/** The path from the app's folder on. What lies above it differs from phone to phone, and would tell equal errors apart. */
export function fromAppFolder(path: string): string {
  const start = path.indexOf('/www/')
  return start < 0 ? path : path.slice(start)
}
