/** Lets this process, and the browsers that it starts, live at noon: everything is open, and no order is for tomorrow. */
const toNoon = 12 - new Date().getUTCHours()
process.env.TZ = `Etc/GMT${toNoon > 0 ? '-' : '+'}${Math.abs(toNoon)}`
