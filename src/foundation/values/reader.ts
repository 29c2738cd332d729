/**
 * Reads what the backend sends, which may be anything. Behind it a list is a list and a text a text: nobody has to
 * doubt them again.
 */
export interface Reader<Value> {
  /** Mends the value in place. Undefined: it can't be read. `miss` is told of each part that had to be left out. */
  read(value: unknown, miss?: () => void): Value | undefined
  /** What stands in for a field that must be there. Without it, a record that lacks the field can't be read. */
  nothing?(): Value
}

export const aText: Required<Reader<string>> = {
  read: (value) => {
    if (typeof value === 'string') return value
    return typeof value === 'number' || typeof value === 'boolean' ? String(value) : undefined
  },
  nothing: () => '',
}

/** A name, a code or an address as programs write them, unlike the text of a reply that was cut off. */
export const aWord: Required<Reader<string>> = {
  ...aText,
  read: (value) => {
    const word = aText.read(value)
    return word && /^[\w.:/%~-]+$/.test(word) ? word : undefined
  },
}

export const aNumber: Reader<number> = {
  read: (value) => {
    const known = typeof value === 'string' && value.trim() ? Number(value) : value
    return typeof known === 'number' && Number.isFinite(known) ? known : undefined
  },
}

/** An amount that is 0 where it is missing. */
export const anAmount: Required<Reader<number>> = { ...aNumber, nothing: () => 0 }

/** A number of things that are gone through one by one: a larger one stands for no limit, and would take for ever. */
export const atMost = (most: number): Reader<number> => ({
  read: (value) => {
    const known = aNumber.read(value)
    return known === undefined ? undefined : Math.min(known, most)
  },
})

/** Names something: 0 names nothing. */
export const anId: Reader<number> = { read: (value) => aNumber.read(value) || undefined }

/** Milliseconds since the epoch, as far as dates reach. */
export const aTime: Reader<number> = {
  read: (value) => {
    const time = aNumber.read(value) ?? NaN
    return isNaN(new Date(time).getTime()) ? undefined : time
  },
}

export const aFlag: Reader<boolean> = {
  read: (value) => {
    if (typeof value === 'boolean') return value
    return value === 'true' || value === 'false' ? value === 'true' : undefined
  },
}

/** A value of any form: whoever uses it looks at it first. */
export const anything: Reader<unknown> = { read: (value) => value ?? undefined }

/** An entry that can't be read is left out: the others stay. A list of nothing else can't be read itself. */
export function listOf<Entry>(entry: Reader<Entry>): Required<Reader<Entry[]>> {
  return {
    read(values, miss) {
      if (!Array.isArray(values)) return undefined
      const entries: Entry[] = []
      for (const value of values as unknown[]) {
        const known = entry.read(value, miss)
        if (known !== undefined) entries.push(known)
        else if (value !== null) miss?.()
      }
      return entries.length || !values.length ? entries : undefined
    },
    nothing: () => [],
  }
}

/** What is only empty because nothing in it could be read is no answer, though its outer form is right. */
export const unlessLost = <Value>(
  reader: Reader<Value>,
  isEmpty: (value: Value) => boolean,
): Reader<Value> => ({
  read(value, miss) {
    let isWhole = true
    const known = reader.read(value, () => {
      isWhole = false
      miss?.()
    })
    return isWhole || known === undefined || !isEmpty(known) ? known : undefined
  },
})

/** Where the backend has nothing to say, it may send an empty reply. */
export const orNothing = <Value>(reader: Required<Reader<Value>>): Reader<Value> => ({
  ...reader,
  read: (value, miss) => (isEmpty(value) ? reader.nothing() : reader.read(value, miss)),
})

export const listOrNothing = <Entry>(entry: Reader<Entry>) => orNothing(listOf(entry))

/** Entries by names that are data themselves. */
export function tableOf<Entry>(entry: Reader<Entry>): Reader<Record<string, Entry>> {
  return {
    read(value, miss) {
      if (!isRecord(value)) return undefined
      const entries = Object.entries(value).flatMap(([name, part]) => {
        const known = entry.read(part, miss)
        return known === undefined ? [] : [[name, known] as const]
      })
      return Object.fromEntries(entries)
    },
    nothing: () => ({}),
  }
}

/** Entries by ids. A record that tells of an error has other names. */
export function byId<Entry>(entry: Reader<Entry>): Reader<Record<string, Entry>> {
  const table = tableOf(entry)
  const isId = (name: string) => /^-?\d+$/.test(name)
  return {
    ...table,
    read: (value, miss) =>
      isRecord(value) && Object.keys(value).every(isId) ? table.read(value, miss) : undefined,
  }
}

/**
 * `readers` names the fields that must be looked at, with a `?` where the type lets them be missing: there, one that
 * can't be read counts as missing. The compiler asks for every text and every list. The others stay as they came. A
 * record that has other fields only tells of something else, such as an error, and can't be read.
 */
export function recordOf<Fields extends object>(readers: Readers<Fields>): Reader<Fields> {
  const fields = Object.entries(readers as Record<string, Reader<unknown>>).map(([name, reader]) => ({
    name: name.replace('?', ''),
    optional: name.endsWith('?'),
    reader,
  }))
  return {
    read(value, miss) {
      if (!isRecord(value)) return undefined
      const isOther = fields.length > 0 && !fields.some(({ name }) => name in value)
      if (isOther && Object.keys(value).length) return undefined
      for (const { name, optional, reader } of fields) {
        const sent = value[name]
        if (sent === undefined && optional) continue
        const read = reader.read(sent, miss)
        if (read === undefined && sent !== null && sent !== undefined) miss?.()
        const known = read ?? (optional ? undefined : reader.nothing?.())
        if (known === undefined && !optional) return undefined
        // A field left behind as undefined would hide the default over which the record is laid.
        if (known === undefined) delete value[name]
        else if (known !== sent) value[name] = known
      }
      return value as Fields
    },
  }
}

/** One reader for several fields. */
export const each = <Value, Name extends string>(reader: Reader<Value>, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, reader])) as Record<Name, Reader<Value>>

const isEmpty = (value: unknown) => value === '' || (isRecord(value) && !Object.keys(value).length)

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

type Readers<Fields> = {
  readonly [
    Key in keyof Fields & string as IsBreakable<Fields[Key]> extends true ? NameOf<Fields, Key> : never
  ]: Reader<Wide<NonNullable<Fields[Key]>>>
} & {
  readonly [
    Key in keyof Fields & string as IsBreakable<Fields[Key]> extends true ? never : NameOf<Fields, Key>
  ]?: Reader<Wide<NonNullable<Fields[Key]>>>
}

type IsBreakable<Value> = NonNullable<Value> extends string | readonly unknown[] ? true : false

type NameOf<Fields, Key extends keyof Fields & string> = undefined extends Fields[Key]
  ? `${Key}?`
  : null extends Fields[Key]
    ? `${Key}?`
    : Key

/** Where only a few texts or numbers are known, others are read too. */
type Wide<Value> = Value extends string
  ? string
  : Value extends number
    ? number
    : Value extends readonly (infer Entry)[]
      ? Wide<Entry>[]
      : Value
