/** What a sheet of places answers when somebody wants to go to an address that isn't saved yet. */
export const ADD_ADDRESS = 'z_add_address'
