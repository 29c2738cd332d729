import type { Services } from '../foundation/services'

/** Recognises dishes in pictures. */
export class VisionService {
  constructor(private readonly use: Services) {}

  predict(imageData: unknown): Promise<unknown> {
    return this.ask('/vision/predict', imageData)
  }

  predictMultiple(imageData: unknown): Promise<unknown> {
    return this.ask('/vision/predictMultiple', imageData)
  }

  private ask(path: string, imageData: unknown): Promise<unknown> {
    const { build, http } = this.use
    return http.post(build.getServerUrl() + path, { imageData })
  }
}
