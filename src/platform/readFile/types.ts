/** The whole content of a file on this device, as the camera or the album gave its address. */
export type ReadFile = (uri: string) => Promise<Uint8Array<ArrayBuffer>>;
