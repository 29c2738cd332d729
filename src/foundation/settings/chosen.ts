/** The settings of the build that `VITE_BUILD` names when the app is built: its folder lies beside `demonstration`. */
export { default as buildSettings } from '#build'
