import { isolateDirection } from '#common/isolateDirection';
import { LabelButtonWithIcon } from '#design/Label';
import { makeLabelTag } from '#design/makeLabelTag';
import { styledWith } from '#design/styleProps';
import type { Label } from '#gen/varnek/lib/orvane/v1/label';

/** Sets the size of all labels inside with a single rule, because a list has thousands of them. */
export const LabelsContainer = styledWith('div')({
  display: 'flex',
  flexWrap: 'wrap',
  '& > *': {
    height: 20,
    maxWidth: '100%',
    lineHeight: '20px',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
  },
});

interface ResourceLabelProps {
  label: Label;
  onClick(label: Label): void;
}

/** A label of a resource; a click on it narrows the list to the resources that have it, too. */
export function ResourceLabel({ label, onClick }: ResourceLabelProps) {
  const tag = makeLabelTag({ name: isolateDirection(label.name), value: isolateDirection(label.value) });
  return (
    <LabelButtonWithIcon kind="secondary" withHoverState title={tag} onClick={() => onClick(label)}>
      {tag}
    </LabelButtonWithIcon>
  );
}
