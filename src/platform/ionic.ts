import { initialize } from '@ionic/core/components'
import './ionic.css'
import { wantsLessMotion } from './motion'

/** Import Ionic's parts from here alone, so that they find these settings. The first screen does without them. */
initialize({
  mode: 'ios',
  hardwareBackButton: false,
  animated: !wantsLessMotion(),
})

export { createAnimation } from '@ionic/core/components'

export {
  actionSheetController,
  alertController,
  IonMenu,
  IonPicker,
  IonPickerColumn,
  IonPickerColumnOption,
  IonReorder,
  IonReorderGroup,
  modalController,
  toastController,
} from '@ionic/vue'
