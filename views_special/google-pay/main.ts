import { showFreedompayButton } from '../shared/freedompayButton'

showFreedompayButton({ name: 'google pay', hearsFrame: true })
