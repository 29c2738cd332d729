/** Stands in for `vue-router`, from which Ionic's page outlet takes these. The app doesn't use that outlet. */
export const matchedRouteKey = undefined
export const routeLocationKey = undefined
export const useRoute = undefined
