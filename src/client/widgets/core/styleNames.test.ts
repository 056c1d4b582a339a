import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, it } from 'vitest';

/** Ad blockers hide none of these, and themes may select on them. The element of `AdRow` has another name. */
const KNOWN = new Set(
  `adAddressInfoPanel adAutoCompleteField adBrowser adCategories adCategoriesBreadcrumb adCategoriesList
  adCategoryRow adDataList adDescription adDetailsPage adForm adInterestForm adInterestRow adInterestsListPage
  adInterestsSimpleList adMainPicture adMap adMapSearchPage adPicture adPictureCount adPrice adPriceFields adPurchase
  adQuestion adQuestionDataList adQuestionDetailsPage adQuestionRow adQuestionSearchFiltersPanel adQuestions
  adQuestionsPanel adRow adSearchFiltersPanel advertisementSearchPage`.split(/\s+/),
);

/** Texts of the code that look like style names. */
const NO_STYLES = /^(adInterests|adQuestion(Answered|Created)|adSearch|adType|adValues?|advertisement)$/;

function findStyleNames(folder: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).flatMap((file) => {
    if (!/\.(less|ts)$/.test(file) || file.endsWith('.test.ts')) return [];
    const text = readFileSync(join(folder, file), 'utf8');
    if (file.endsWith('.less')) return text.match(/(?<=\.)\w+/g) ?? [];
    // A widget's element is named after its class.
    const classes = text.match(/(?<=^(?:export )?(?:abstract )?class )\w+/gm) ?? [];
    const texts = text.match(/(?<=')[\w -]+(?=')/g) ?? [];
    return [
      ...classes.map((name) => name.charAt(0).toLowerCase() + name.slice(1)),
      ...texts.join(' ').split(' '),
    ];
  });
}

it('gives new elements no name under which ad blockers hide advertisements', () => {
  const names = findStyleNames('src/client').filter((name) => /^(ad[A-Z]|advert)/.test(name));
  expect(names).toContain('adBrowser');
  expect(names.filter((name) => !KNOWN.has(name) && !NO_STYLES.test(name))).toEqual([]);
});
