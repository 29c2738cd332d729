/** Rejects when the value takes longer. */
export function within<Value>(milliseconds: number, value: Promise<Value>): Promise<Value> {
  return Promise.race([
    value,
    new Promise<never>((_resolve, reject) => setTimeout(() => reject(new Error('Too late')), milliseconds)),
  ])
}
