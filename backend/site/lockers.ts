/** Doors by station, and the places whose doors are reserved for a part of the day. */
export const lockers = () => ({
  doors: { 'P-1': 6, 'P-2': 0 } as Record<string, number>,
  redspot: {
    62: {
      time_slots: [
        { id: 1, start_time: '07:00:00', end_time: '12:00:00' },
        { id: 2, start_time: '12:00:00', end_time: '18:00:00' },
        { id: 3, start_time: '18:00:00', end_time: '02:00:00' },
      ],
      locker_locations: [
        { id: 42, location_code: 'Crane 3', doors: 4 },
        { id: 43, location_code: 'Net loft', doors: 1 },
      ],
    },
  } as Record<
    number,
    {
      time_slots: { id: number; start_time: string; end_time: string }[]
      locker_locations: { id: number; location_code: string; doors: number }[]
    }
  >,
})
