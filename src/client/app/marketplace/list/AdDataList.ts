import { Icon } from '@/client/model/Icon';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { shell } from '@/client/utils/shell';
import { element } from '@/client/widgets/core/element';
import { opens } from '@/client/widgets/core/opens';
import { present } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import type { Call, ResultPage } from '@/rest/ask';
import type { Currency } from '@/rest/model/banking/Currency';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import { FavoriteHeart } from '../FavoriteHeart';
import { sanitizeHtml } from '../sanitizeHtml';

/** Advertisements, each of which opens its page. */
export class AdDataList<Query extends object> extends QueryDataList<Query, AdResult> {
  constructor(search: Call<Query, ResultPage<AdResult>>, query: NoInfer<Query>, rows: AdRowOptions) {
    super({
      search,
      query,
      createRow: (ad) => new AdRow(ad, rows),
      onTap: opens('VIEW_AD', ({ id }) => ({ id })),
    });
    this.addStyleName('marketplace', 'extendedInfo');
    this.setDependentStyle('noSpace');
  }
}

const DESCRIPTION_LENGTH = 80;
const TAGS = ['b', 'i', 'u', 'strike'];

interface AdRowOptions {
  /** Whether the row shows the publisher; otherwise it shows the day of publication. */
  readonly showsPublisher: boolean;
  readonly offersHeart: boolean;
  readonly currencies: readonly Currency[] | undefined;
}

export class AdRow extends ListRow {
  constructor(ad: AdResult, { showsPublisher, offersHeart, currencies }: AdRowOptions) {
    const format = formatter();
    const currency = EntityHelper.findByKey(currencies, ad.currency);
    const prices = ad.currency ? present([ad.promotionalPrice, ad.price]) : [];
    const [price, oldPrice] = prices.map((amount) => formatMoney(currency, amount));
    super({
      picture: { image: ad.image, icon: Icon.NO_IMAGE },
      hasBigPicture: true,
      title: ad.name,
      sub: showsPublisher
        ? format.formatDisplayName(ad.user ?? ad.owner)
        : formatDay(ad.publicationPeriod?.begin),
      description: createExcerpt(ad.description),
      figure: price && element('span', 'infoBoxLabelNormalRight rowInfoAmount price', price),
      caption: oldPrice && element('s', 'infoBoxLabelNormalRight rowInfoAmount oldPrice', oldPrice),
    });
    // Ad blockers hide all that is called `adRow`.
    this.element.classList.replace('adRow', 'marketRow');
    if (offersHeart && FavoriteHeart.isOfferedFor(ad)) this.element.append(createHeart(ad).element);
  }
}

/** In a list a failed request shows no notice: it's enough that the heart changes back. */
function createHeart(ad: AdResult): FavoriteHeart {
  const save = async (isFavorite: boolean) => {
    shell().navigation.markKeptPagesForUpdate();
    await FavoriteHeart.getOperation(isFavorite)({ ad: ad.id ?? '' });
    Object.assign(ad, { favoriteForViewer: isFavorite });
  };
  return new FavoriteHeart(ad, ad.favoriteForViewer === true, save, () => {});
}

/** The beginning of a description, as a single paragraph. */
function createExcerpt(description: string | undefined): HTMLElement | null {
  // A space before each paragraph, so that the words of two paragraphs don't run together.
  const html = sanitizeHtml(
    description?.replace(/<\/?(?:p|div|li|br|h[\dr]|t[dh]|d[dt]|pre|blockquote)\b/gi, ' $&'),
    TAGS,
  );
  if (!html) return null;
  const excerpt = new ContentHTML(html).element;
  for (const styled of excerpt.querySelectorAll('[style]')) styled.removeAttribute('style');
  const texts = textsOf(excerpt);
  for (const text of texts) text.data = text.data.replace(/\s+/g, ' ');
  let room = findEnd(texts.map(({ data }) => data).join(''));
  for (const text of texts) {
    const { length, data } = text;
    if (length > room) text.data = room < 0 ? '' : `${data.slice(0, room).trimEnd()}…`;
    room -= length;
  }
  return excerpt;
}

function textsOf(parent: Node): Text[] {
  return [...parent.childNodes].flatMap((node) => (node instanceof Text ? [node] : textsOf(node)));
}

/** Where to cut a text that is too long: between two words, unless the last one is very long. */
function findEnd(text: string): number {
  const { length } = [...text].slice(0, DESCRIPTION_LENGTH).join('');
  if (length === text.length) return length;
  const end = text.lastIndexOf(' ', length);
  return end > length / 2 ? end : length;
}
