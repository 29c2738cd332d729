import { showFreedompayButton } from '../shared/freedompayButton'

/** The app can't close the phone's own browser. */
showFreedompayButton({ name: 'google pay', hearsFrame: true, done: () => window.close() })
