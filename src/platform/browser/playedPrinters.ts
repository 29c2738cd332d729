import type { BluetoothAbility } from '../platform'

/** A receipt printer and a label printer. */
const printers = [
  { id: '00:01:90:AE:93:17', name: 'TM-m30II_093170', address: '00:01:90:AE:93:17', class: 1664 },
  { id: '5C:F3:70:8B:2A:44', name: 'QL-820NWB4521', address: '5C:F3:70:8B:2A:44', class: 1664 },
]

/** The printers with which a played phone is paired. `page`: what they print shows there. */
export const playedPrinters = (page: string): BluetoothAbility => ({
  available: true,
  paired: async () => printers,
  connect: async (address) => ({
    async write(bytes) {
      const { name } = printers.find((printer) => printer.address === address)!
      const { ok } = await fetch(`${page}?name=${encodeURIComponent(name)}`, { method: 'POST', body: bytes })
      if (!ok) throw new Error('No paper')
    },
    close: async () => {},
  }),
})
