/*
 * Puts a picture and a name side by side in one block, and takes taps on the whole block if a
 * handler is given.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { createBlock, createPart } from '@/client/widgets/core/parts';
import type { Party } from '@/client/widgets/display/DetailsHead';
import { createPicture } from './createPicture';

/** The picture of a person or a thing, with the name beside it. */
export class ImagePanel extends AbstractWidget {
  constructor({ picture, name, onTap }: Party) {
    super();
    const holder = createPicture(picture, 'listPicture', 'iconBoxIcon', 'userColor');
    this.initWidget(createBlock('', holder, createPart('name', name)));
    // Without a handler the panel gets no tap handling, so it stays plain content.
    if (onTap) ComponentEventHelper.addTapHandler(this, onTap);
  }
}
