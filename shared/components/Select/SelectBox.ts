import { margin, size, styledWith, styleFunction } from '#design/styleProps';

export const selectLayout = styleFunction({ ...margin.rules, width: size.rules.width });

export const SelectBox = styledWith('div', selectLayout)({ width: '100%' });
