import { splitByKeywords } from '#shared/libs/splitByKeywords';

interface HighlightProps {
  text: string;
  /** Matched literally and in any letter case. */
  keywords: readonly string[];
}

/** A text with the parts marked that match what the user searches for. */
export function Highlight({ text, keywords }: HighlightProps) {
  return splitByKeywords(text, keywords).map(({ start, end, isMatch }) => {
    const part = text.slice(start, end);
    return isMatch ? <mark key={start}>{part}</mark> : part;
  });
}
