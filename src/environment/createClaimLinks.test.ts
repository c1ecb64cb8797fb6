/*
 * Checks which texts count as claim or gift links, and for which environment, against parsers
 * bound to two made-up hosts. Near misses matter as much as hits: each refused link differs from a
 * good one in a detail or two. The deep link, install and printed forms follow, each with its own
 * strictness, and last the routes built from targets.
 */
import {
  createClaimLinks,
  publicClaimRoute,
  validWelcomeGiftTarget,
  welcomeGiftRoute,
} from './createClaimLinks';

const links = createClaimLinks({ production: 'api.example', staging: 'staging.example' });
/**
 * Mixed letter case shows that ids come back as written. The 4 of 4678 and the 9 of 9abc are the
 * UUID's version and variant digits, which some cases below spoil.
 */
const id = '0Ab1c2d3-e4f5-4678-9abc-def012345678';

// These pass because URL parsing evens them out: scheme and host become lower case, port 443 reads
// as an empty port, and a bare "?" or "#" as an empty query or fragment. The single slash at the
// end is cut by the parser itself.
test.each([
  ['as written', `https://api.example/c/${id}`, 'production'],
  ['with a slash at its end', `https://api.example/c/${id}/`, 'production'],
  ['with an empty query', `https://staging.example/c/${id}?`, 'staging'],
  ['with an empty fragment', `https://staging.example/c/${id}#`, 'staging'],
  ['in capitals, on the usual port', `HTTPS://API.Example:443/c/${id}`, 'production'],
])('a claim link %s', (_, link, environment) => {
  expect(links.parsePublicClaimLink(link)).toEqual({ campaignId: id, environment });
  expect(links.parseWelcomeGiftLink(link)).toBeNull();
  expect(links.parseWelcomeGiftLink(link.replace('/c/', '/g/'))).toEqual({
    merchantId: id,
    environment,
  });
});

// Only one slash is cut from the end, so "//" leaves an empty extra segment and fails. The last
// two texts are no absolute URLs: parsing them throws, which counts as null.
test.each([
  `http://api.example/c/${id}`,
  `https://api.example:8443/c/${id}`,
  `https://api.example.evil/c/${id}`,
  `https://me@api.example/c/${id}`,
  `https://:word@api.example/c/${id}`,
  `https://api.example/c/${id}//`,
  `https://api.example/c/${id}/x`,
  `https://api.example/x/c/${id}`,
  `https://api.example/C/${id}`,
  `https://api.example/c/${id}?a=1`,
  `https://api.example/c/${id}#a`,
  `https://api.example/c/${id.replace('-4678', '-0678')}`,
  `https://api.example/c/${id.replace('-4678', '-9678')}`,
  `https://api.example/c/${id.replace('-9abc', '-cabc')}`,
  'https://api.example/c/',
  '/c/',
  '',
])('%s is no claim link', (link) => {
  expect(links.parsePublicClaimLink(link)).toBeNull();
  expect(links.parseWelcomeGiftLink(link.replace('/c/', '/g/'))).toBeNull();
});

// With two slashes the page name is parsed as the host, with three as the path; host and path are
// joined before the comparison, so both fit.
test.each([
  `pexor://public-claim?campaignId=${id}&environment=staging`,
  `pexor://public-claim/?environment=staging&campaignId=${id}`,
  `pexor:///public-claim?campaignId=${id}&environment=staging`,
  `https://staging.example/c/${id}`,
])('%s opens the claim', (link) => {
  expect(links.parsePublicClaimDeepLink(link)).toEqual({ campaignId: id, environment: 'staging' });
});

// The sorted parameter names must read exactly "campaignId,environment", so a missing, additional
// or repeated one fails. "%3Fa" is decoded to "?a" and spoils the id.
test.each([
  `pexor://public-claim?campaignId=${id}`,
  `pexor://public-claim?campaignId=${id}&environment=moon`,
  `pexor://public-claim?campaignId=${id}&environment=staging&more=1`,
  `pexor://public-claim?campaignId=${id}&campaignId=${id}&environment=staging`,
  `pexor://public-claim?campaignId=${id}&environment=staging#x`,
  `pexor://public-claim?campaignId=${id}%3Fa&environment=staging`,
  `pexor://public-claims?campaignId=${id}&environment=staging`,
  `other://public-claim?campaignId=${id}&environment=staging`,
  'pexor://ledger?post=1',
])('%s opens no claim', (link) => {
  expect(links.parsePublicClaimDeepLink(link)).toBeNull();
});

test('an installation may carry one claim link', () => {
  const claim = `tavrin_claim=${encodeURIComponent(`https://api.example/c/${id}`)}`;
  const target = { campaignId: id, environment: 'production' };
  expect(links.parseInstallClaim(`utm_source=shop&${claim}`)).toEqual(target);
  // Two claims are refused even when they are equal.
  expect(links.parseInstallClaim(`${claim}&${claim}`)).toBeNull();
  expect(links.parseInstallClaim('utm_source=shop')).toBeNull();
});

test('routes keep the letter case of ids', () => {
  expect(publicClaimRoute({ campaignId: id, environment: 'staging' })).toBe(
    `/public-claim?campaignId=${id}&environment=staging`,
  );
  const gift = validWelcomeGiftTarget(id, 'production');
  expect(gift && welcomeGiftRoute(gift)).toBe(`/g/${id}?environment=production`);
  expect(validWelcomeGiftTarget([id, id], 'production')).toBeNull();
});

const printedId = id.toLowerCase();
/**
 * Thirty-six dashes are no UUID, yet they fit the printed form, which asks only for 36 characters
 * out of 0-9, a-f and "-".
 */
const noId = '-'.repeat(36);

// Stricter than the other parser on capitals and a slash at the end, laxer on the id. The spaces
// around the second link vanish in URL parsing.
test.each([
  [`https://api.example/c/${printedId}`, { campaignId: printedId, environment: 'production' }],
  [` https://staging.example:443/c/${noId} `, { campaignId: noId, environment: 'staging' }],
  [`https://api.example/c/${id}`, null],
  [`https://api.example/c/${printedId}/`, null],
  [`https://api.example/c/${printedId}?a=1`, null],
  [`https://api.example:8443/c/${printedId}`, null],
  [`https://elsewhere.example/c/${printedId}`, null],
])('the printed link %s leads to %j', (link, target) => {
  expect(links.parsePrintedClaimLink(link)).toEqual(target);
});
