/** The pages' part of the settings that `VITE_BUILD` names. */
export { default as settings } from '#pages'
