/*
 * Lets the user choose among the allowed languages and applies the choice. createFields selects
 * the current language, and save reads the selection and either writes it to the server or changes
 * the locale in Configuration, depending on the actor.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { LocalizationApi } from '@/rest/api/common/LocalizationApi';
import type { Language } from '@/rest/model/common/MobileData';
import { SettingsFormPage } from './SettingsFormPage';

/** The language of a user is stored on the server, the language of a guest on the phone. */
export class ChangeLanguagePage extends SettingsFormPage {
  protected override readonly title = 'CONFIGURATION.changeLanguageHeading';
  protected override readonly hint = 'CONFIGURATION.changeLanguageHint';
  /**
   * Must be declared before the field below, whose initializer reads it. Without data the list is
   * empty, and there is nothing to choose.
   */
  private readonly languages = Configuration.getData()?.allowedLocales ?? [];
  private readonly language = new RadioButtonGroupField<Language>('language', {
    label: message('CONFIGURATION.language'),
    options: this.languages,
    resolver: optionResolver((language) => formatter().formatLanguage(language)),
  });

  protected override createFields(): Content[] {
    const locale = Configuration.getData()?.locale;
    // If the current locale isn't among the allowed ones, nothing is selected, and save returns
    // early until the user chooses.
    this.language.setValue(this.languages.find(({ code }) => code === locale) ?? null);
    return [this.language];
  }

  protected override async save(): Promise<void> {
    const locale = this.language.getValue()?.code;
    if (!locale) return;
    Configuration.languageChanged = true;
    if (Actor.current.kind === 'member') {
      // The write is awaited because the reload must come after it: otherwise it could still fetch
      // the old locale. If the write fails, there is no reload.
      await this.write(LocalizationApi.saveLocalizationSettings, { localizationSettings: { locale } });
      this.navigation.reloadGeneralData();
    } else {
      Configuration.changeLocale(locale);
    }
  }
}
