import { splitByKeywords } from '#shared/libs/splitByKeywords';

interface HighlightProps {
  text: string;
  /** Matched literally and in any letter case. */
  keywords: readonly string[];
}

/** A text with the parts marked that match what the user searches for. Its direction of writing is its own. */
export function Highlight({ text, keywords }: HighlightProps) {
  const parts = splitByKeywords(text, keywords).map(({ start, end, isMatch }) => {
    const part = text.slice(start, end);
    return isMatch ? <mark key={start}>{part}</mark> : part;
  });
  return <bdi>{parts}</bdi>;
}
