/*
 * Draws the shared invitation, with a headline, a few words and two buttons that call back into
 * the popup passed as `prompt`.
 */
import { Label, Sprite } from '#engine';
import { FeatureFrame, PushButton, Showpiece, text } from '#ui';

interface GuidePromptProps {
  headline: string;
  words: string;
  /**
   * Any object with these two methods will do, which lets two unrelated popup classes share the
   * look. The frame has no close button, so each method has to close its popup itself.
   */
  prompt: { onGoClick(): void; onSkip(): void };
}

/** The look of both invitations to the storm. */
export const GuidePrompt = ({ headline, words, prompt }: GuidePromptProps) => (
  <FeatureFrame look="ember" title="弹头风暴" width={860} height={480} closable={false}>
    <Showpiece picture="chest-gold-open" size={210} x={-230} y={-10} />
    <Sprite picture="warhead4" width={120} height={120} x={-330} y={100} rotation={100} />
    <Sprite picture="cardHF" width={96} height={96} x={-130} y={-96} rotation={12} />
    <Label {...text.gold} size={38} string={headline} x={160} y={104} fit={440} />
    <Label {...text.body} size={26} string={words} wrap={430} x={160} y={8} />
    <PushButton text="跳过" look="plain" width={160} x={36} y={-140} click={() => prompt.onSkip()} />
    <PushButton text="立即前往" width={230} height={84} x={256} y={-140} click={() => prompt.onGoClick()} />
  </FeatureFrame>
);
