/*
 * Edits two settings that Configuration keeps. createFields and the slider's start value show the
 * current state, and save writes it back. The slider works in whole percents while Configuration
 * holds a factor, so the scale is converted in both directions.
 */
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { Optional } from '@/client/widgets/core/parts';
import { createSwitch } from '@/client/widgets/fields/choice/createSwitch';
import { SliderField } from '@/client/widgets/fields/numbers/SliderField';
import { host } from '@/host/HostLibrary';
import { SettingsFormPage } from './SettingsFormPage';

/**
 * Rounding removes floating-point errors: 1.15 * 100 is 114.99999999999999, which becomes 115. The
 * comparison in save relies on this.
 */
const toPercent = (factor: number) => Math.round(factor * 100);

/** Sets which camera scans codes, and the scale of the application. */
export class GeneralSettingsPage extends SettingsFormPage {
  protected override readonly title = 'CONFIGURATION.generalSettingsHeading';
  protected override readonly hint = 'CONFIGURATION.generalHint';
  /**
   * Null in POS mode: the page then has no switch, and save leaves the preference untouched.
   */
  private readonly frontCamera = Configuration.isPosMode()
    ? null
    : createSwitch('CONFIGURATION.preferFrontCamera');
  private readonly size = new SliderField({
    start: toPercent(Configuration.getScaleFactor()),
    minimum: toPercent(host.MIN_SCALE_FACTOR),
    maximum: toPercent(host.MAX_SCALE_FACTOR),
    step: 5,
    suffix: '%',
  });

  protected override createFields(): Optional<Content>[] {
    this.frontCamera?.setValue(Configuration.getSettings().preferFrontCamera);
    this.size.setLabel(message('CONFIGURATION.screenAndFontSize'));
    return [this.frontCamera, this.size];
  }

  protected override save(): void {
    if (this.frontCamera) Configuration.setPreferFrontCamera(this.frontCamera.getValue());
    // For example, with a current factor of 1.15, a slider left at 115 equals toPercent(1.15), and
    // nothing is stored; moved to 120, it stores 1.2.
    const percent = this.size.getNumber().toNumber();
    // Store the scale only if it was changed: otherwise it keeps following the setting of the phone.
    if (percent !== toPercent(Configuration.getScaleFactor())) Configuration.setScaleFactor(percent / 100);
    this.showSaved();
  }
}
