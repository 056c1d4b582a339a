import { shell } from '@/client/utils/shell';

/** Disables the back buttons until the promise settles: going back would look like cancelling. */
export async function withoutWayBack<T>(answer: Promise<T>): Promise<T> {
  const { navigation } = shell();
  const { backAction } = navigation;
  const stay = () => {};
  navigation.setBackAction(stay);
  try {
    return await answer;
  } finally {
    if (navigation.backAction === stay) navigation.setBackAction(backAction);
  }
}
