/*
 * Checks how a form orders fields and rows, which icon action can be changed later, and how a
 * panel of actions detects its buttons. Each test starts with a new form.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Icon } from '@/client/model/Icon';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { element } from '@/client/widgets/core/element';
import { Decimal } from '@/utils/Decimal';
import { FormPanel } from './FormPanel';

let form: FormPanel;

beforeEach(() => {
  Object.assign(globalThis, { keys: {}, log: vi.fn() });
  form = new FormPanel();
});

const getParts = () =>
  [...(form.element.querySelector('.formContent')?.children ?? [])].map((part) => part.textContent);

it('collects all rows in one box, at the position of the first row', () => {
  form.add(element('div', '', 'field'));
  expect(form.addTextRow('blank', '  ')).toBeNull();
  expect(form.addFormattedRow('none', null)).toBeNull();
  expect(getParts()).toEqual(['field']);
  // This first row creates the box after "field". Row "b" joins that box although "last" was added
  // in between, and the title at position 0 goes above row "a".
  form.addFormattedRow('a', Decimal.parse('1.5'));
  form.add(element('div', '', 'last'));
  form.addTextRow('b', '<i>');
  form.addTitle('first', 'left', 0);
  expect(getParts()).toEqual(['field', 'firsta1,50b<i>', 'last']);
  expect(form.getInfoBoxSize()).toBe(3);

  // Emptying the box hides it but keeps its place, whereas clear() also forgets the box, so that
  // row "c" creates a new one after "new".
  form.clearInfoBox();
  expect([form.getInfoBoxSize(), form.element.querySelector('.infoBox')?.hasAttribute('hidden')]).toEqual([
    0,
    true,
  ]);
  form.clear();
  form.add(element('div', '', 'new'));
  form.addTextRow('c', '3');
  expect(getParts()).toEqual(['new', 'c3']);
});

it('changes the picture of the last icon action only', () => {
  const action = vi.fn();
  const rows = ['a', 'b'].map((label) =>
    form.addWidgetRowWithAction(label, element('div'), Icon.ADD, action),
  );
  // The form remembers one icon action, and row "b" has taken the place of row "a".
  form.setIconActionIcon(Icon.REMOVE);
  const buttons = rows.map((row) => row.querySelector('button'));
  expect(buttons.map((button) => button?.textContent)).toEqual([Icon.ADD, Icon.REMOVE]);
  buttons[0]?.click();
  expect(action).toHaveBeenCalledOnce();
});

it('reports whether it contains a button', () => {
  const panel = new ActionPanel();
  panel.add(null);
  panel.add(element('div'));
  expect(panel.hasActions()).toBe(false);
  panel.add(new ActionButton({ text: 'Go' }));
  expect(panel.hasActions()).toBe(true);
  panel.clear();
  expect(panel.hasActions()).toBe(false);
});
