/*
 * Finds out whether there is a camera, asks for its use, and shows its picture in a video element
 * while codes are read from it. Asking and reading both get the picture from `open`, and its
 * tracks must be stopped by `close`, or the camera stays on.
 */
import type { CameraAbility } from '../platform'
import { permissionOf, refusalOf } from './permission'

/** Browsers hand out the camera over a secure connection only. */
export function browserCamera(): CameraAbility {
  const open = () => navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })

  return {
    async isAvailable() {
      // Without a secure connection `mediaDevices` is missing, which counts as no camera.
      const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? []
      return devices.some(({ kind }) => kind === 'videoinput')
    },

    permission: () => permissionOf('camera'),

    async requestPermission() {
      try {
        // The picture is opened only to make the browser ask.
        close(await open())
        return 'GRANTED_WHEN_IN_USE'
      } catch (error) {
        if ((error as DOMException).name !== 'NotAllowedError') throw error
        return refusalOf('camera')
      }
    },

    readCodes(view, tell, failed) {
      let stopReading = () => {}
      let over = false

      async function start(): Promise<void> {
        const [picture, { readCodes }] = await Promise.all([open(), import('./codeReader')])
        // Stopped while still opening: `stopReading` did nothing then, so the picture is closed
        // here.
        if (over) {
          close(picture)
          return
        }
        view.srcObject = picture
        const stop = readCodes(view, tell)
        stopReading = () => {
          stop()
          close(picture)
        }
        await view.play()
      }

      start().catch((error: unknown) => over || failed(error))
      return () => {
        over = true
        stopReading()
      }
    },
  }
}

const close = (picture: MediaStream) => picture.getTracks().forEach((track) => track.stop())
