/*
 * Registers the HTTP handlers through which pictures and files are uploaded, viewed, ordered and
 * deleted. Reading goes straight to the bank's image store, while changes to a member's pictures
 * pass through the album helpers. The two temp routes answer with status 201 and the new id as
 * plain text, and that id is what the other routes take to find the stored item again.
 */
import { FilesApi } from '@/rest/api/common/FilesApi';
import { ImagesApi } from '@/rest/api/common/ImagesApi';
import type { Feature } from '../../Feature';
import { download, inline, plainText } from '../../http/Reply';
import { FOR_GUESTS } from '../../http/Routes';
import { Albums, addToAlbum, getOwn, MAX_PROFILE_IMAGES, receiveImage, reorderAlbum } from './albums';

/** Pictures and stored files. Guests upload, too, when they register. */
export const media: Feature = (bank, routes) => {
  const { images, files } = bank;
  const albums = bank.use(Albums);

  routes.raw('GET /images/content/{id}', ({ id }) => inline(images.get(id)), { access: 'anyone' });
  routes.on(ImagesApi.viewImage, ({ id }) => images.get(id).view, FOR_GUESTS);
  routes.raw(
    'POST /images/temp',
    async (_, context) => plainText((await receiveImage(context, context.session?.member)).id, 201),
    FOR_GUESTS,
  );
  routes.on(
    ImagesApi.deleteImage,
    ({ id }, context) => {
      // getOwn runs before either removal, so a refusal there leaves both the album and the store
      // as they were.
      albums.remove(getOwn(images, id, context));
      images.remove(id);
    },
    FOR_GUESTS,
  );

  routes.on(ImagesApi.listUserImages, (query, { user }) => user(query.user).images.map(({ view }) => view));
  routes.raw('POST /{user}/images', ({ user }, context) => {
    const member = context.editable(user);
    return addToAlbum(context, member, member, MAX_PROFILE_IMAGES);
  });
  routes.on(ImagesApi.reorderProfileImages, ({ user, ids }, { editable }) =>
    reorderAlbum(editable(user), ids),
  );

  routes.raw(
    'GET /files/{id}/content',
    ({ id }, context) => download(getOwn(files, id, context)),
    FOR_GUESTS,
  );
  routes.raw(
    'POST /files/temp',
    async (_, { request, session }) => {
      const { file } = await request.form();
      // Without a session the member is undefined, so a guest's file is uploaded with no member
      // attached.
      return plainText((await files.upload(file, session?.member)).id, 201);
    },
    FOR_GUESTS,
  );
  routes.on(
    FilesApi.deleteRawFile,
    ({ id }, context) => files.remove(getOwn(files, id, context).id),
    FOR_GUESTS,
  );
};
