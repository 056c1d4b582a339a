import type { AbstractWidget, Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock, createPart, type Optional, type Part } from '@/client/widgets/core/parts';

// Each block of the form has a style that names its content. A wizard orders the blocks by these styles.

export function getBlockStyle(name: string): string {
  return `o-${name.replace(/\s/g, '')}`;
}

export function markAsBlock(field: AbstractWidget, name: string): void {
  field.addStyleName(getBlockStyle(name), 'inputWrapper-noForm');
}

export function createSection(name: string, ...contents: readonly Optional<Content>[]): HTMLElement {
  return createBlock(`registrationSection o-${name}`, ...contents);
}

export function createHeading(title: string, description?: Part): HTMLElement {
  return createBlock(
    'registrationHeading',
    element('h2', 'formTitle', title),
    createPart('description', description),
  );
}
