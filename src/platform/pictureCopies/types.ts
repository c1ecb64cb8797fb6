/** Deletes the copies of all pictures that were shown, picked or made smaller on this device. */
export type DeletePictureCopies = () => Promise<void>;
