type Values = Record<string, string | number | undefined | null>;

const given = (values: Values) =>
  Object.entries(values).flatMap(([name, value]) =>
    value === undefined || value === null || value === '' ? [] : [[name, String(value)] as const],
  );

const append = (path: string, query: string) => (query ? `${path}?${query}` : path);

/** A path with its query; parameters without a value are left out. */
export const withQuery = (path: string, values: Values) =>
  append(
    path,
    given(values)
      .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
      .join('&'),
  );

/** The same as a form writes it: a space becomes "+". */
export const withFormQuery = (path: string, values: Values) =>
  append(
    path,
    given(values)
      .map(([name, value]) => `${name}=${encodeURIComponent(value).replaceAll('%20', '+')}`)
      .join('&'),
  );
