/*
 * Shows a list of entities as a row of names, which react to taps if a handler is given. The
 * constructor and `setValue` both go through `setEntities`, which stores the list and replaces all
 * links by new ones. Null shows nothing, and `getValue` returns it as null, not as an empty list.
 */
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import type { Entity } from '@/rest/model/common/Entity';
import { firstPresent, split } from '@/utils/MobileUtils';

export interface EntityLinkOptions<E> {
  /** Without it, the names aren't links. */
  readonly onTap?: (entity: E) => void;
  /** The text of a link; by default the name. */
  readonly getText?: (entity: E) => string;
  /** An additional style name for every link. */
  readonly styleName?: string;
}

/** The names of entities. With `onTap`, each name is a link. */
export class EntityLinkField<E extends Entity> extends Field<readonly E[]> {
  private entities: readonly E[] | null = null;

  constructor(
    entities: readonly E[] | null,
    private readonly options: EntityLinkOptions<E> = {},
  ) {
    super();
    this.initWidget(element('div', 'entityLinks'));
    this.setEntities(entities);
  }

  setEntities(entities: readonly E[] | null): void {
    // Stored before the links are created, because `createLink` reads the number of entities from
    // this member.
    this.entities = entities;
    this.element.replaceChildren(...(entities ?? []).map((entity) => this.createLink(entity)));
  }

  override getValue(): readonly E[] | null {
    return this.entities;
  }

  override setValue(entities: readonly E[] | null): void {
    this.setEntities(entities);
  }

  private createLink(entity: E): HTMLElement {
    const { onTap, getText = getName, styleName } = this.options;
    const link = element('div', 'labelFieldNormal', getText(entity));
    if (onTap) {
      link.classList.add('anchor');
      ComponentEventHelper.addTapHandler(link, () => onTap(entity));
    }
    // Set only from two entities on; a single name goes without it.
    link.classList.toggle('anchor-multiple', (this.entities?.length ?? 0) > 1);
    // `classList.add` rejects a name that contains a space, so several style names have to be
    // split first.
    link.classList.add(...split(styleName, ' '));
    return link;
  }
}

/**
 * The name has priority, then the display text, and the id is the last resort.
 */
function getName({ name, display, id }: Entity): string {
  return firstPresent(name, display, id);
}
