import config from '../../app.config';

/** The one host that the app's sandbox build talks to; this server answers in its name. */
export const publicOrigin = `https://${config.extra?.stagingApiHost}`;

export const mediaUrl = (id: string) => `${publicOrigin}/media/${id}`;
