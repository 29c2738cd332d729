/** The references that the faculty's bursar knows, and the allowance that they open. */
export const references = () => ({
  allowance: 'Faculty account',
  names: {
    operatingUnit: { '118': 'Marine sciences' },
    department: { '204010': 'Coastal ecology' },
    fundType: { '310': 'Guests' },
    source: { '550120': 'Endowment' },
    function: { '401': 'Teaching' },
  } as Record<string, Record<string, string>>,
})
