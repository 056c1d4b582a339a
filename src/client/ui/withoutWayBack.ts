import { shell } from '@/client/utils/shell';

/** Holds the user on his page until the answer comes: going back would look like calling a payment off. */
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
