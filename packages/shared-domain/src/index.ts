export * from './vocabulary';
export * from './passwordPolicy';
export * from './matrixAccountError';
export * from './qr/payloads';
export * from './qr/decodeErc681';
export * from './qr/decodeQrContent';
export * from './qr/writeQr';
