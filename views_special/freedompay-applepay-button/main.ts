import { showFreedompayButton } from '../shared/freedompayButton'

showFreedompayButton({ name: 'apple pay', hearsFrame: false })
