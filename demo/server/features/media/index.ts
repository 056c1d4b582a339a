import type { Feature } from '../../Feature';
import { download, inline, plainText } from '../../http/Reply';

/** Pictures and stored files. */
export const media: Feature = ({ images, files }, routes) => {
  routes.raw('GET /images/content/{id}', ({ id }) => inline(images.get(id)), { access: 'anyone' });
  routes.raw('GET /files/{id}/content', ({ id }) => download(files.get(id)), { access: 'guests' });
  routes.raw('POST /marketplace/{ad}/images', async (_, { request, member }) => {
    const { file } = await request.form();
    return plainText((await files.upload(file, member)).id, 201);
  });
};
