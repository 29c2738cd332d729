/** The English texts that no screen names. The build moves them here from `english.json`. */
const rest: Readonly<Record<string, string>> = {}

export default rest
