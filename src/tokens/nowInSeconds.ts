/** The clock that Token times (`expiryTime`, `unlockTime`) are written in. */
export const nowInSeconds = () => Math.floor(Date.now() / 1000);
