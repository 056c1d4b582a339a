import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import type { FileStore, StoredContent } from '../../bank/FileStore';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { plainText, type Reply } from '../../http/Reply';
import { permit, unprocessable } from '../../http/refusals';
import { invalid } from '../../http/Validation';

export const MAX_PROFILE_IMAGES = 5;

/** Anything that has pictures, such as a member or an advertisement. The first picture is the main one. */
export interface Album {
  images: StoredContent[];
}

/** Features register their albums here, so that a deleted picture is removed from them. */
export class Albums {
  readonly sources: (() => Iterable<Album>)[];

  constructor(bank: Bank) {
    this.sources = [() => bank.members.all];
  }

  remove(image: StoredContent): void {
    for (const album of this.sources.flatMap((list) => [...list()])) {
      album.images = album.images.filter((other) => other !== image);
    }
  }
}

/** How the files of each accepted format begin. */
const SIGNATURES = ['\xff\xd8\xff', '\x89PNG', 'GIF8'];

/** Stores an uploaded picture. Refuses files that aren't pictures, whatever their type says. */
export async function receiveImage({ bank, request }: Context, owner?: Member): Promise<StoredContent> {
  const file = (await request.form()).fields.get('image');
  if (!(file instanceof File)) throw unprocessable('missingParameter');
  const start = Buffer.from(await file.slice(0, 4).arrayBuffer()).toString('latin1');
  if (!SIGNATURES.some((signature) => start.startsWith(signature))) {
    throw invalid(null, 'The file is not a PNG, JPEG or GIF image.');
  }
  return bank.images.upload(file, owner);
}

/** Adds an uploaded picture to an album, and returns the response. */
export async function addToAlbum(context: Context, album: Album, owner: Member, max: number): Promise<Reply> {
  if (album.images.length >= max) throw unprocessable('maxItems', { maxItems: max });
  const image = await receiveImage(context, owner);
  album.images.push(image);
  return plainText(image.id, 201);
}

/** Sorts the pictures in the order of `ids`. Those that `ids` doesn't contain follow at the end. */
export function reorderAlbum(album: Album, ids: readonly string[] = []): void {
  const named = ids.map((id) => {
    const image = album.images.find((own) => own.id === id);
    if (!image) throw invalid('ids', 'One of the images does not belong here.');
    return image;
  });
  album.images = [...new Set([...named, ...album.images])];
}

/** A file that a guest uploaded is open to anybody who knows its id. */
export function getOwn(store: FileStore, id: string, { session }: Context): StoredContent {
  const file = store.get(id);
  permit(file.isOfGuest || (session !== null && mayActFor(session.member, file.owner ?? null)));
  return file;
}

/** Makes a member the owner of the temporary pictures that a form refers to. */
export function adoptImages(
  context: Context,
  ids: readonly string[] | undefined,
  owner: Member,
): StoredContent[] {
  const images = (ids ?? []).map((id) => getOwn(context.bank.images, id, context));
  return images.map((image) => Object.assign(image, { owner, isOfGuest: false }));
}
