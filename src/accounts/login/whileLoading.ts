/** Marks a screen as busy while `work` lasts. A second tap meanwhile does nothing. */
export async function whileLoading(state: { loading: boolean }, work: () => Promise<unknown>): Promise<void> {
  if (state.loading) return
  state.loading = true
  try {
    await work()
  } finally {
    state.loading = false
  }
}
