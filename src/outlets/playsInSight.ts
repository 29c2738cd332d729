import type { Directive } from 'vue'

/** The part of a video that has to show before it plays. */
const IN_SIGHT = 0.6

const observers = new WeakMap<HTMLVideoElement, IntersectionObserver>()

/** `v-plays-in-sight="address"` on a video: it is loaded when people first see it, and rests while they don't. */
export const vPlaysInSight: Directive<HTMLVideoElement, string> = {
  mounted(video, { value }) {
    const observer = new IntersectionObserver(
      (entries) => {
        if (!entries.at(-1)?.isIntersecting) video.pause()
        else {
          // Without a time, some phones show nothing before the video plays.
          if (!video.src) video.src = `${value}#t=0.01`
          // Phones that save power refuse to play. The picture stays.
          video.play().catch(() => {})
        }
      },
      { threshold: IN_SIGHT },
    )
    observer.observe(video)
    observers.set(video, observer)
  },
  beforeUnmount(video) {
    observers.get(video)?.disconnect()
  },
}
