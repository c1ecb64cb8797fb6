import { httpsHost } from './httpsHost';

test.each([
  ['https://media.example/a.png', 'media.example'],
  ['HTTPS://Media.Example?a', 'media.example'],
  ['https://media.example:443/a.png', 'media.example'],
  ['https://media.example:#a', 'media.example'],
  ['https://evil.media.example/', 'evil.media.example'],
  ['http://media.example/a.png', null],
  ['https://media.example@evil.example/', null],
  ['https://media.example:443@evil.example/', null],
  ['https://evil.example\\@media.example/', null],
  ['https://media.example\\.evil.example/', null],
  ['https://media.exa\tmple/', null],
  [' https://media.example/', null],
  ['https:///a.png', null],
  ['', null],
  [42, null],
])('%j names the host %j', (url, host) => expect(httpsHost(url)).toBe(host));
