/*
 * Checks which changes to a module's variable `a` count as later ones. Each row is a small module
 * with the name that changedLater should give, or undefined where nothing changes `a` from within
 * a function.
 */
import { parseAst } from 'vite'
import { expect, test } from 'vitest'
import { changedLater } from './changedLater'

// Several rows differ only in scope. A `let a` inside a block ends with that block, so the
// assignment after it reaches the module's name, whereas a `var a` there belongs to the whole
// function and hides it.
test.each([
  ['let a = 1; a = 2', undefined],
  ['let a = 1; const next = () => a++', 'a'],
  ['let a; function set(b) { ({ b, c: [a = 1] } = b) }', 'a'],
  ['let a; function set() { { a = 1 } }', 'a'],
  ['let a; const set = (a) => { a = 1 }', undefined],
  ['let a; function set() { return () => { a = 1 }; var [a] = [] }', undefined],
  ['let a; function set() { { let a } a = 1 }', 'a'],
  ['let a; function set() { { var a } a = 1 }', undefined],
  ['let a; const set = (list) => { for (a of list); }', 'a'],
  ['let a; const set = (list) => { for (const a in list) a = 1 }', undefined],
  ['let a = {}; const set = () => { a.b = 1; a[b] = 1 }', undefined],
  ['let a; try {} catch { const set = () => { try {} catch (a) { a = 1 } } }', undefined],
])('%s', (code, name) => {
  expect(changedLater(parseAst(code), new Set(['a']))).toBe(name)
})
