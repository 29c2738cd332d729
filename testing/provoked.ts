import { onTestFinished, vi } from 'vitest'

/** Keeps an error that this test provokes out of the console. Whatever else goes wrong still shows there. */
export function provoked(error: RegExp): void {
  const tell = console.error
  const spy = vi.spyOn(console, 'error').mockImplementation((thrown: unknown, ...more: unknown[]) => {
    if (!error.test(String(thrown))) tell(thrown, ...more)
  })
  onTestFinished(() => spy.mockRestore())
}
