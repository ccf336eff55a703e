import { screen } from '#engine';
import { IconButton } from '#ui';

/** The lobby's chat button. The lobby listens to its clicks. */
export default screen('HomeChatOpenBtn', () => (
  <IconButton icon="icon-chat" caption="聊天" round left={16} bottom={14} />
));
