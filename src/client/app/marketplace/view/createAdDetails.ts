/*
 * Turns an advertisement into a box of labelled rows, followed by the description as a note. The
 * rows are added in the order in which they are shown, and a row whose condition fails is passed
 * as a falsy value. Stock, quantities and delivery appear for webshop advertisements only.
 * Addresses and delivery methods are links: a tap builds a second, smaller details box and opens
 * it in a popup.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { getMaxDeliveryTime } from '@/client/utils/compatibility/marketplace';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import { createLines } from '@/client/widgets/core/createLines';
import type { Optional } from '@/client/widgets/core/parts';
import { createBlock, createPart } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { createStatus } from '@/client/widgets/display/status/createStatus';
import { EntityLinkField } from '@/client/widgets/fields/text/EntityLinkField';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import type { DetailsRow } from '@/client/widgets/forms/DetailsBox';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { ClosablePopup } from '@/client/widgets/popups/ClosablePopup';
import { AdKind, DeliveryMethodChargeTypeEnum, DeliveryMethodTypeEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { AdDeliveryMethod, Advertisement } from '@/rest/model/marketplace/Advertisement';
import type { Address } from '@/rest/model/users/Address';
import { isBlank } from '@/utils/MobileUtils';
import { createAdStatus } from '../createAdStatus';
import { describeDeliveryTimes } from '../describeDeliveryTimes';
import { sanitizeHtml } from '../sanitizeHtml';

/**
 * Passed to sanitizeHtml along with the description. The result is shown as markup through
 * ContentHTML, so a longer list widens what a description can bring onto the page.
 */
const DESCRIPTION_TAGS = 'br blockquote p div font ul ol li b i u strike img a'.split(' ');

/** All details of an advertisement, which are shown below its name. */
export function createAdDetails(ad: Advertisement): DetailsBox {
  const format = formatter();
  // Missing lists count as empty, so the length checks below need no guards.
  const { categories = [], adAddresses = [], promotionalPeriodActive: isPromoted } = ad;
  const owner = CompatibilityHelper.getAdOwner(ad);

  // During a promotion both prices are shown: the promotional one as 'adPrice', and the regular
  // one as 'oldPrice'. Otherwise there is only the regular price, and it takes the style 'adPrice'
  // itself.
  const createPrice = (member: 'price' | 'promotionalPrice', styleName: string) =>
    createPart(styleName, formatMoney(ad.currency, ad[member]));
  // Stays null for a blank description, so that no empty block is added as the note.
  const description = isBlank(ad.description) ? null : sanitizeHtml(ad.description, DESCRIPTION_TAGS);
  const comments = ad.lastAuthorizationComments ?? '';
  // The custom values belong between the general rows and those of the product, which is why
  // addRows is called twice. The status is shown to the owner alone, while the publisher row only
  // needs an owner to be known.
  return new DetailsBox()
    .addFormStyle('mediumSpace')
    .addRows(
      [
        message(categories.length > 1 ? 'MARKETPLACE.categories' : 'MARKETPLACE.category'),
        format.formatNames(categories),
      ],
      LoggedUser.isCurrentUser(owner?.id) && [message('MARKETPLACE.adStatus'), createAdStatus(ad.status)],
      isPromoted && [message('MARKETPLACE.promotionalPrice'), createPrice('promotionalPrice', 'adPrice')],
      [message('MARKETPLACE.price'), createPrice('price', isPromoted ? 'oldPrice' : 'adPrice')],
      owner && [message('MARKETPLACE.publisher'), new ProfileLink(owner)],
      [message('MARKETPLACE.beginDate'), formatDay(ad.publicationPeriod?.begin)],
      [message('MARKETPLACE.endDate'), formatDay(ad.publicationPeriod?.end)],
      isPromoted && [
        message('MARKETPLACE.promotionalPeriod'),
        [formatDay(ad.promotionalPeriod?.begin), formatDay(ad.promotionalPeriod?.end)]
          .filter(Boolean)
          .join(' - '),
      ],
    )
    .addCustomValues(ad.customValues)
    .addRows(
      ...(ad.kind === AdKind.WEBSHOP ? getProductRows(ad) : []),
      adAddresses.length > 0 && [
        message(adAddresses.length > 1 ? 'MARKETPLACE.addresses' : 'MARKETPLACE.address'),
        new EntityLinkField(adAddresses, {
          onTap: (address) => showInPopup(address, createAddressNote(address)),
        }),
      ],
      !isBlank(comments) && [message('MARKETPLACE.authorizationNotes'), createLines(comments)],
    )
    .addNote(description && createBlock('adDescription', new ContentHTML(description)));
}

/**
 * The rows that only a webshop advertisement has. The quantities are read by the name of their
 * member and formatted with two decimals if the advertisement allows decimal quantities, otherwise
 * with none.
 */
function getProductRows(ad: Advertisement): Optional<DetailsRow>[] {
  const { deliveryMethods = [] } = ad;
  const formatQuantity = (member: 'stockQuantity' | 'minAllowedInCart' | 'maxAllowedInCart') =>
    formatter().formatNumber(JsonHelper.getBigDecimal(ad, member), ad.allowDecimal ? 2 : 0);
  // The sign of a zero stock is 0 and that of a missing one is undefined; both give false, and the
  // row then says that the product is out of stock. A stock of 3 has the sign 1 and is shown as a
  // number. With unlimited stock the row is left out and this value isn't used.
  const isInStock = Boolean(JsonHelper.getBigDecimal(ad, 'stockQuantity')?.signum());
  return [
    !ad.unlimitedStock && [
      message('MARKETPLACE.stockQuantity'),
      isInStock
        ? formatQuantity('stockQuantity')
        : createStatus(message('MARKETPLACE.outOfStock'), 'canceled'),
    ],
    [message('MARKETPLACE.minAllowedInCart'), formatQuantity('minAllowedInCart')],
    [message('MARKETPLACE.maxAllowedInCart'), formatQuantity('maxAllowedInCart')],
    deliveryMethods.length > 0 && [
      message(deliveryMethods.length > 1 ? 'MARKETPLACE.deliveryMethods' : 'MARKETPLACE.deliveryMethod'),
      new EntityLinkField(deliveryMethods, {
        onTap: (method) => showInPopup(method, getDeliveryMethodForm(method, ad)),
      }),
    ],
    [message('MARKETPLACE.productNumber'), ad.productNumber],
  ];
}

/**
 * The charge is an amount in the currency of the advertisement, so that is passed along with the
 * method. A price is shown only for a fixed charge, and a pickup address only if the method is a
 * pickup and has an address.
 */
function getDeliveryMethodForm(method: AdDeliveryMethod, { currency }: Advertisement): DetailsBox {
  const format = formatter();
  return new DetailsBox()
    .addFormStyle('mediumSpace')
    .addRows(
      ...describeDeliveryTimes(method.minDeliveryTime, getMaxDeliveryTime(method)),
      method.chargeType === DeliveryMethodChargeTypeEnum.FIXED && [
        message('MARKETPLACE.price'),
        formatMoney(currency, method.chargeAmount),
      ],
      method.deliveryType === DeliveryMethodTypeEnum.PICKUP &&
        method.address && [
          message('MARKETPLACE.pickupAddress'),
          createLines(format.formatAddressSummary(method.address)),
        ],
    )
    .addNote(method.description);
}

/**
 * A note is enough, as it needs no label: the title of the popup already names the address.
 */
function createAddressNote(address: Address): DetailsBox {
  return new DetailsBox().addNote(createLines(formatter().formatAddressSummary(address)));
}

/**
 * Reads nothing but the name, which addresses and delivery methods have in common, so that both
 * kinds of link can share it. The box has to be complete when it is passed in.
 */
function showInPopup({ name = '' }: AdDeliveryMethod | Address, details: DetailsBox): void {
  details.showTitle(name);
  new ClosablePopup(details, name).setVisible(true);
}
