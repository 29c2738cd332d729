/** Adds an outside script to the page; resolves when it has run. The content policy must name its host. */
export function loadScript(address: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script')
    script.src = address
    script.addEventListener('load', () => resolve())
    script.addEventListener('error', () => {
      script.remove()
      reject(new Error(`No script at ${address}`))
    })
    document.head.append(script)
  })
}
