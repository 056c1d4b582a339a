/*
 * Builds pieces of voucher pages: a coloured status, a header with picture and title, a details
 * box with its rows, and a form for custom fields. The functions share no state, and each returns
 * what it built, so the caller decides where it goes. The exception is the custom field form,
 * which is bound to the caller's panel and registered with the page's inputs.
 */
import { Icon } from '@/client/model/Icon';
import { VoucherStatusEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { createBlock, createPart, type Optional, type Part } from '@/client/widgets/core/parts';
import { createStatus, type StatusTone } from '@/client/widgets/display/status/createStatus';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { DetailsBox, type DetailsRow } from '@/client/widgets/forms/DetailsBox';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import { ThumbnailHolder } from '@/client/widgets/images/ThumbnailHolder';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { VoucherStatusEnum } from '@/rest/model/enums';

// Parts of vouchers that several pages show.

const TONES: Readonly<Record<VoucherStatusEnum, StatusTone>> = {
  activationExpired: 'canceled',
  blocked: 'canceled',
  canceled: 'canceled',
  expired: 'canceled',
  inactive: 'neutral',
  open: 'accepted',
  pending: 'waiting',
  redeemed: 'neutral',
};

export function createVoucherStatus(status: VoucherStatusEnum | undefined): HTMLElement | null {
  // An undefined status passes on an undefined tone rather than looking one up in the table.
  return createStatus(VoucherStatusEnumTranslationHandler.translate(status), status && TONES[status]);
}

/** The picture at the address, or else the icon, above the title. */
export function createVoucherHeader(
  address: string | undefined,
  title: string | null | undefined,
  icon: Icon = Icon.VOUCHERS,
): HTMLElement {
  const picture = new ThumbnailHolder();
  picture.addStyleName('barcodePicture', 'barcodeColor');
  // An empty address counts as none, so it shows the icon too.
  if (address) {
    picture.addStyleName('barcodePicture-image');
    picture.loadImage(address);
  } else {
    picture.setIcon(icon, true);
  }
  return createBlock('customHeaderContainer voucherHeader', picture, createPart('barcodeTitle', title));
}

export function createInformationBox(header: Optional<HTMLElement> = null): DetailsBox {
  const box = new DetailsBox({ title: message('VOUCHERS.voucherInformation') });
  // The header isn't added to the box here. It only decides whether the box gets the style, so the
  // caller still has to place it.
  return header ? box.addFormStyle('smallSpace') : box;
}

export function row(label: PlainKey, value: Part): DetailsRow {
  return [message(label), value];
}

/** Adds the fields to the panel. Returns null if there are no fields. */
export function addCustomFields(
  inputs: PageInputs,
  panel: FormPanel,
  fields: readonly CustomField[] | undefined,
): CustomFieldForm | null {
  // An undefined list and an empty one both end here, before any form is created or registered.
  if (!fields?.length) return null;
  const form = inputs.registerForm(new CustomFieldForm(panel));
  form.setFields(fields);
  return form;
}
