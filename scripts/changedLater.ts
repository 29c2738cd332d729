import { Visitor, type ESTree } from 'vite'

type Scope = Set<string>

/** The first of a module's own names that one of its functions changes, so that it may have another value later. */
export function changedLater(program: ESTree.Program, names: ReadonlySet<string>): string | undefined {
  const changes: { name: string; scopes: readonly Scope[] }[] = []
  let scopes: readonly Scope[] = []
  const declare = (pattern: unknown) => {
    for (const name of namesIn(pattern)) scopes[0]?.add(name)
  }
  const change = (target: unknown) => {
    if (scopes.length) for (const name of namesIn(target)) changes.push({ name, scopes })
  }
  const enter = (node: ESTree.Function | ESTree.ArrowFunctionExpression) => {
    if (node.type === 'FunctionDeclaration') declare(node.id)
    scopes = [new Set(), ...scopes]
    declare(node.params)
    if (node.type === 'FunctionExpression') declare(node.id)
  }
  const leave = () => (scopes = scopes.slice(1))
  new Visitor({
    FunctionDeclaration: enter,
    'FunctionDeclaration:exit': leave,
    FunctionExpression: enter,
    'FunctionExpression:exit': leave,
    ArrowFunctionExpression: enter,
    'ArrowFunctionExpression:exit': leave,
    VariableDeclarator: ({ id }) => declare(id),
    ClassDeclaration: ({ id }) => declare(id),
    CatchClause: ({ param }) => declare(param),
    AssignmentExpression: ({ left }) => change(left),
    UpdateExpression: ({ argument }) => change(argument),
  }).visit(program)
  return changes.find(({ name, scopes: around }) => names.has(name) && !around.some((each) => each.has(name)))
    ?.name
}

/** Of `a`, of `[a, { b: c = 1 }]`, and none of `a.b`. */
function namesIn(node: unknown): string[] {
  if (Array.isArray(node)) return node.flatMap(namesIn)
  const { type, name, left, elements, properties, value, argument } = (node ?? {}) as Record<string, unknown>
  if (type === 'Identifier') return [name as string]
  if (type === 'Property') return namesIn(value)
  return [left, elements, properties, argument].flatMap((part) => (part ? namesIn(part) : []))
}
