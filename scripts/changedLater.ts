/*
 * Finds out whether a module's functions assign to its own variables. One walk over the syntax
 * tree keeps a stack of scopes, adds names to them as they are declared, and notes assignments
 * made inside functions together with the scopes around them. Only after the walk is each noted
 * name looked up, and the first that belongs to the module and to no scope around it is the
 * answer.
 */
import { Visitor, type ESTree } from 'vite'

interface Scope {
  names: Set<string>
  isFunction: boolean
}

/**
 * The first of a module's own names that one of its functions changes, so that it may have another value later. Whether
 * a name was declared with `const` tells nothing: bundling turns all of them into `var`.
 */
export function changedLater(program: ESTree.Program, names: ReadonlySet<string>): string | undefined {
  // Judged after the walk, because a declaration may follow the assignment: in `a = 1; var [a] =
  // []` the name turns out to be local only at the end.
  const changes: { name: string; scopes: readonly Scope[] }[] = []
  // Innermost first. Entering and leaving make new arrays, so a noted change keeps its own list,
  // but the sets of names are shared and still take in later declarations.
  let scopes: readonly Scope[] = []
  const enter = (isFunction = false) => void (scopes = [{ names: new Set(), isFunction }, ...scopes])
  const leave = () => void (scopes = scopes.slice(1))
  // Outside any scope there is nothing to add to. The module's own names come in through the
  // parameter instead.
  const declare = (pattern: unknown, scope = scopes[0]) => {
    for (const name of namesIn(pattern)) scope?.names.add(name)
  }
  const change = (target: unknown) => {
    // Code outside functions runs while the module loads, so `let a = 1; a = 2` isn't a later
    // change.
    if (scopes.some(({ isFunction }) => isFunction))
      for (const name of namesIn(target)) changes.push({ name, scopes })
  }
  const enterFunction = ({ type, id, params }: ESTree.Function | ESTree.ArrowFunctionExpression) => {
    // The name of a declaration belongs to the scope around the function, so it is added before
    // entering. The name of a function expression is known only inside it, so that is added after.
    if (type === 'FunctionDeclaration') declare(id)
    enter(true)
    declare(params)
    if (type === 'FunctionExpression') declare(id)
  }
  const enterLoop = ({ left }: ESTree.ForInStatement | ESTree.ForOfStatement) => {
    enter()
    // In `for (a of list)` this is an assignment to `a`. In `for (const a of list)` it is a
    // declaration, in which namesIn finds nothing.
    change(left)
  }

  new Visitor({
    FunctionDeclaration: enterFunction,
    'FunctionDeclaration:exit': leave,
    FunctionExpression: enterFunction,
    'FunctionExpression:exit': leave,
    ArrowFunctionExpression: enterFunction,
    'ArrowFunctionExpression:exit': leave,
    BlockStatement: () => enter(),
    'BlockStatement:exit': leave,
    SwitchStatement: () => enter(),
    'SwitchStatement:exit': leave,
    ForStatement: () => enter(),
    'ForStatement:exit': leave,
    ForInStatement: enterLoop,
    'ForInStatement:exit': leave,
    ForOfStatement: enterLoop,
    'ForOfStatement:exit': leave,
    CatchClause({ param }) {
      enter()
      declare(param)
    },
    'CatchClause:exit': leave,
    VariableDeclaration({ kind, declarations }) {
      // Within a function, `var` skips the blocks and goes to the nearest function's scope, while
      // `let` and `const` stay in the innermost one.
      const scope = kind === 'var' ? scopes.find(({ isFunction }) => isFunction) : scopes[0]
      for (const { id } of declarations) declare(id, scope)
    },
    ClassDeclaration: ({ id }) => declare(id),
    AssignmentExpression: ({ left }) => change(left),
    UpdateExpression: ({ argument }) => change(argument),
  }).visit(program)

  const isOwn = (name: string, around: readonly Scope[]) => around.some((scope) => scope.names.has(name))
  return changes.find(({ name, scopes: around }) => names.has(name) && !isOwn(name, around))?.name
}

/** Of `a`, of `[a, { b: c = 1 }]`, and none of `a.b`. */
function namesIn(node: unknown): string[] {
  if (Array.isArray(node)) return node.flatMap(namesIn)
  const { type, name, left, elements, properties, value, argument } = (node ?? {}) as Record<string, unknown>
  if (type === 'Identifier') return [name as string]
  // The key of a property is no variable: `{ b: c = 1 }` gives `c`, by way of the left side of its
  // default.
  if (type === 'Property') return namesIn(value)
  // A member such as `a.b` has none of these parts, so changing a property doesn't count as
  // changing `a`.
  return [left, elements, properties, argument].flatMap((part) => (part ? namesIn(part) : []))
}
