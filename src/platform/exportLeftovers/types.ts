/** Clears what exports left on the device: the last shared PDF, and the files of a killed app. */
export type DeleteExportLeftovers = () => Promise<void>;
