/**
 * Types build variables on `import.meta.env`; each may be undefined.
 */
interface ImportMetaEnv {
  readonly VITE_MAP_KEY?: string
  readonly VITE_STORAGE_KEY?: string
  readonly VITE_STORAGE_OLD_NONCE?: string
}
