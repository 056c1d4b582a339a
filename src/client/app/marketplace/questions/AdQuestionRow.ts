/*
 * Turns a question into a list row with the advertisement's picture and name, the asking user, the
 * text and the day; a missing advertisement merely leaves image and title undefined.
 */
import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { ListRow } from '@/client/widgets/lists/ListRow';
import type { AdQuestion } from '@/rest/model/marketplace/Advertisement';

export class AdQuestionRow extends ListRow {
  constructor(question: AdQuestion) {
    super({
      picture: { image: question.advertisement?.image, icon: Icon.NO_IMAGE },
      hasBigPicture: true,
      title: question.advertisement?.name,
      sub: formatter().formatDisplayName(question.user),
      description: question.question,
      caption: formatDay(question.questionDate),
    });
  }
}
