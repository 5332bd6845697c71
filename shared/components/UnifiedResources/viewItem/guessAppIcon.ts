import { iconNames, isResourceIconName, type ResourceIconName } from '#design/ResourceIcon';
import type { ResourceApp } from './sharedResource';

type NamedApp = Pick<ResourceApp, 'name' | 'friendlyName' | 'labels' | 'awsConsole' | 'subKind'>;

/** With this label an administrator chooses the icon. */
const ICON_LABEL = 'varnek.icon';

/**
 * Finds the logo that fits an application's names. It goes through some three hundred logos: call it once for each
 * application.
 */
export function guessAppIcon({
  name,
  friendlyName,
  labels,
  awsConsole,
  subKind,
}: NamedApp): ResourceIconName {
  const chosen = labels.find((label) => label.name === ICON_LABEL)?.value;
  if (chosen === 'default') return 'application';
  if (chosen && isResourceIconName(chosen)) return chosen;

  const names = [normalize(name), normalize(friendlyName)];
  const contains = (word: string) => names.some((text) => text.includes(word));

  if (awsConsole) {
    const isQuickSight = contains('quick') && (contains('sight') || contains('suite'));
    return isQuickSight ? 'awsquicksight' : 'awsidentityandaccessmanagementiam';
  }
  if (subKind === 'aws_ic_account') return 'awsaccount';

  const exact = names.find(isResourceIconName);
  if (exact) return exact;

  const vendor = vendors.find(({ keyword }) => contains(keyword));
  if (vendor) return vendor.products.find(([word]) => contains(word))?.[1] ?? vendor.keyword;
  if (contains('gcp')) return 'googlecloud';
  if (contains('azure')) return 'azure';
  return iconNames.find(contains) ?? 'application';
}

/** Leaves out what people add in brackets, unless there is nothing else. */
function normalize(name: string): string {
  const withoutNotes = name.replace(/\[[^\]]*\]/g, '') || name;
  return (withoutNotes.replace(/\([^)]*\)/g, '') || withoutNotes).replace(/[-\s]/g, '').toLocaleLowerCase();
}

interface Vendor {
  keyword: ResourceIconName;
  /** The order matters: some words contain others. */
  products: [word: string, icon: ResourceIconName][];
}

const vendors: Vendor[] = [
  {
    keyword: 'adobe',
    products: [
      ['creative', 'adobecreativecloud'],
      ['marketo', 'adobemarketo'],
    ],
  },
  {
    keyword: 'atlassian',
    products: [
      ['bitbucket', 'atlassianbitbucket'],
      ['jiraservice', 'atlassianjiraservice'],
      ['status', 'atlassianstatus'],
    ],
  },
  {
    keyword: 'google',
    products: [
      ['analytic', 'googleanalytics'],
      ['calendar', 'googlecalendar'],
      ['cloud', 'googlecloud'],
      ['drive', 'googledrive'],
      ['gemini', 'gemini'],
      ['tag', 'googletag'],
      ['voice', 'googlevoice'],
    ],
  },
  {
    keyword: 'microsoft',
    products: [
      ['active', 'microsoftactivedirectory'],
      ['ads', 'microsoftadvertising'],
      ['advertising', 'microsoftadvertising'],
      ['ad', 'microsoftactivedirectory'],
      ['code', 'microsoftvisualstudiocode'],
      ['excel', 'microsoftexcel'],
      ['drive', 'microsoftonedrive'],
      ['note', 'microsoftonenote'],
      ['outlook', 'microsoftoutlook'],
      ['powerpoint', 'microsoftpowerpoint'],
      ['team', 'microsoftteams'],
      ['word', 'microsoftword'],
    ],
  },
];
