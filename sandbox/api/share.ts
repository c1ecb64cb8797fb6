/*
 * Turns a kind and an id into a small HTML page that names the shared thing and links to it in the
 * app. The route picks a lookup from a table by kind, and the lookup returns a name and a link.
 * The id is URL-encoded inside the lookup, while HTML escaping is left to the route.
 */
import { escapeHtml, htmlPage } from '../http/messages';
import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { accountByReference } from '../world/people';
import { forAnybody } from './call';

type Shared = { name: string | undefined; link: string };

const kinds: Record<string, (world: World, id: string) => Shared> = {
  merchant: (world, id) => ({
    name: world.merchants.get(id)?.name,
    link: `merchant-detail?id=${encodeURIComponent(id)}`,
  }),
  token: (world, id) => ({
    name: world.tokens.get(id.toLowerCase())?.name,
    link: `card-detail?address=${encodeURIComponent(id)}`,
  }),
  profile: (world, id) => ({
    name: accountByReference(world, id)?.nickname,
    link: `ledger-profile?userId=${encodeURIComponent(id)}`,
  }),
  post: (world, id) => {
    const post = world.posts.get(id.toLowerCase());
    // Either missing record leaves author undefined, and the && below passes that on, so the route
    // answers 404 instead of naming an undefined author.
    const author = post && world.accounts.get(post.userId)?.nickname;
    return { name: author && `A post by ${author}`, link: `ledger?post=${encodeURIComponent(id)}` };
  },
};

/** The page behind a shared code, for people who open it in a browser. */
export const share = forAnybody({
  'GET /share/:kind/:id': ({ world }, kind, id) => {
    const { name, link } = kinds[kind]?.(world, id) ?? refuse(404, 'Not found');
    const title = escapeHtml(name ?? refuse(404, 'Not found'));
    return htmlPage(
      title,
      `<h1>${title}</h1><a href="pexor://${escapeHtml(link)}">Open in tavrin</a>`,
    );
  },
});
