import { expect, test } from 'vitest'
import { defineComponent } from 'vue'
import { scriptedDialogs } from './dialogs'

const RatingSheet = defineComponent({
  props: { minimum: { type: Number, required: true } },
  emits: { close: (_minimum?: number) => true },
})

test('a window says what it takes and answers: a misspelt prop or a wrong answer does not compile', async () => {
  const { windows, answers, opened } = scriptedDialogs()
  answers.push(4)
  const minimum: number | undefined = await windows.open(RatingSheet, { minimum: 3 }).answer
  expect(minimum).toBe(4)
  // @ts-expect-error
  windows.open(RatingSheet, { minimun: 3 })
  // @ts-expect-error
  const text: string | undefined = await windows.open(RatingSheet, { minimum: 3 }).answer
  expect([text, opened.length]).toEqual([undefined, 3])
})
