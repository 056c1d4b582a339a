import { Icon } from '@/client/model/Icon';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { whileShown } from '@/client/widgets/core/whileShown';
import { CaptchaApi, type CaptchaResponse } from '@/rest/api/access/CaptchaApi';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { isBlank } from '@/utils/MobileUtils';
import { CodeField } from '../inputs/CodeField';

/** A picture whose characters the user types. The server deletes the picture once the field leaves the document. */
export class CaptchaField extends CodeField<CaptchaResponse> {
  private readonly image = element('img');
  private readonly turn = new Turn();
  private challenge: string | null = null;

  constructor(private readonly group: string | null = null) {
    super('captcha', message('USERS.enterCaptcha'));
    this.image.alt = message('USERS.enterCaptcha');
    this.image.hidden = true;
    const picture = createBlock('inputWrapper captchaImage', this.image);
    const renew = new ActionButton({
      icon: Icon.CODE,
      key: 'USERS.newCaptcha',
      isSecondary: true,
      onTap: () => {
        shell().notices.hideNotice();
        this.requestNewCaptcha();
      },
    });
    renew.setNoIconStyle();
    renew.addStyleName('inputButton-topSpace');
    this.element.append(picture, this.box.element, renew.element);
    whileShown(this.element, () => {
      if (this.challenge === null && !this.turn.isRunning) this.requestNewCaptcha();
      return () => this.giveUp();
    });
  }

  override getValue(): CaptchaResponse {
    return { response: this.box.getText(), challenge: this.challenge };
  }

  override setValue(): void {
    throw new Error('Use newCaptcha() instead');
  }

  /** The server accepts no further answer to a picture that has expired. It doesn't tell that from a wrong answer. */
  override setError(isWrong: boolean): void {
    super.setError(isWrong);
    if (isWrong && !isBlank(this.box.getText())) this.requestNewCaptcha();
  }

  /** Replaces the current captcha. The field requests the first one itself, once it is shown. */
  requestNewCaptcha(): void {
    this.box.setText(null);
    const request = { group: this.group, previousChallenge: this.challenge };
    void this.turn
      .renew()
      .load(CaptchaApi.newCaptcha, request, { progress: this.challenge !== null })
      .then((challenge) => this.show(challenge));
  }

  private show(challenge: string | null): void {
    this.challenge = challenge;
    this.image.hidden = challenge === null;
    if (challenge === null) return;
    this.image.src = ContentHelper.getCaptchaUrl(challenge, this.group);
    ScriptBridge.refreshScroll(false);
  }

  private giveUp(): void {
    this.turn.renew();
    // Once answered, the challenge may be on its way with the form, which the server would refuse if this request came
    // first. It expires later, as it does if this request fails.
    if (this.challenge !== null && isBlank(this.box.getText())) {
      CaptchaApi.deleteCaptcha({ id: this.challenge }).catch(() => {});
    }
    this.show(null);
  }
}
