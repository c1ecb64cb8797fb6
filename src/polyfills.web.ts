// Browsers have what the phone's script engine lacks.
export {};
