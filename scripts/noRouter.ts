/** Ionic's page outlet, which the app doesn't use, takes these from `vue-router`. They stand in for the package. */
export const matchedRouteKey = undefined
export const routeLocationKey = undefined
export const useRoute = undefined
