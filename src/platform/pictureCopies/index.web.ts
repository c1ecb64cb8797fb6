import type { DeletePictureCopies } from './types';

export const deletePictureCopies: DeletePictureCopies = async () => {}; // the browser keeps its own house
