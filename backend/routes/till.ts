import { body, signedIn, type Family } from '../family'

/** Answers of tills to the codes that customers show there. */
const till: Family = (app, site) => {
  const answerTo = (code: string) => `customerEposCodes/${code}`

  app.get('/trade/getCustomerEposCode', async (c) => {
    const { id, building } = signedIn(c).customer
    const answer = await site.cloud.get(answerTo(`${id}_${building}`))
    return c.json({ success: answer !== null, ...answer })
  })
  /** Empties the answer, once the app has it. */
  app.post('/trade/setCustomerEposCode', async (c) => {
    const { customerUuid = '' } = await body<{ customerUuid: string }>(c)
    signedIn(c)
    await site.cloud.remove(answerTo(customerUuid))
    return c.json({ success: true })
  })
}

export default till
