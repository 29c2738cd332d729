/** The site's pictures by name, each with its file in the picture package. */
export const pictures = {
  apple: '1f34e',
  avocado: '1f951',
  baguette: '1f956',
  banana: '1f34c',
  bento: '1f371',
  burger: '1f354',
  burrito: '1f32f',
  cake: '1f370',
  celery: '1f96c',
  cheese: '1f9c0',
  chocolate: '1f36b',
  coffee: '2615',
  cookie: '1f36a',
  /** Invitations ask for the cup by this name. */
  coffeecup: '2615',
  croissant: '1f950',
  cupcake: '1f9c1',
  curry: '1f35b',
  default: '1f37d-fe0f',
  doughnut: '1f369',
  dumplings: '1f95f',
  egg: '1f95a',
  factory: '1f3ed',
  falafel: '1f9c6',
  ferry: '26f4-fe0f',
  /** Picture for what somebody ordered before. */
  favourites: '1f9e1',
  fish: '1f41f',
  fries: '1f35f',
  glass: '1f377',
  hall: '1f3db-fe0f',
  juice: '1f9c3',
  /** The edition's placeholder asks for the plate by this name. */
  larkspur: '1f37d-fe0f',
  lemonade: '1f964',
  lupin: '1f33c',
  milk: '1f95b',
  mustard: '1f32d',
  noodles: '1f35c',
  nuts: '1f330',
  office: '1f3e2',
  orange: '1f34a',
  oyster: '1f9aa',
  pancakes: '1f95e',
  pasta: '1f35d',
  peanuts: '1f95c',
  pizza: '1f355',
  /** Picture for what many people order. */
  popular: '1f31f',
  porridge: '1f963',
  pretzel: '1f968',
  prawn: '1f990',
  rice: '1f35a',
  salad: '1f957',
  sandwich: '1f96a',
  seeds: '1f331',
  soup: '1f372',
  stirFry: '1f961',
  strawberry: '1f353',
  sushi: '1f363',
  taco: '1f32e',
  tea: '1f375',
  wheat: '1f33e',
} as const

/**
 * Derived from the keys of pictures, so a new entry there is accepted here at once, and a removed
 * or renamed one makes the compiler reject each scene, marker or site that still uses it. It
 * covers the names, not the file codes: coffee and coffeecup are two separate names although both
 * stand for 2615, as are default and larkspur. The keys of letters are not part of it, so a scene
 * or marker can't show one of those.
 */
export type PictureName = keyof typeof pictures

/** Letters for allergens that no picture shows: a misleading one would be dangerous. */
export const letters = { soya: 'So', mustardSeeds: 'Mu', sulphites: 'SO₂' } as const

/** Scenes for outlets and buildings: three pictures side by side on a pastel panel. */
export const scenes = {
  badgeBar: { panel: '#fff1cc', shows: ['baguette', 'coffee', 'seeds'] },
  boardroomCatering: { panel: '#e9e6fa', shows: ['sandwich', 'cake', 'orange'] },
  cornerCoffee: { panel: '#fff1cc', shows: ['croissant', 'coffee', 'cupcake'] },
  crewGalley: { panel: '#fbe3ec', shows: ['sandwich', 'pasta', 'glass'] },
  deckSix: { panel: '#ddf0f5', shows: ['office', 'soup', 'baguette'] },
  earlyTable: { panel: '#fff1cc', shows: ['porridge', 'egg', 'tea'] },
  facultyKitchen: { panel: '#e9e6fa', shows: ['hall', 'soup', 'tea'] },
  fultonCounter: { panel: '#fff1cc', shows: ['baguette', 'sandwich', 'coffee'] },
  fultonRow: { panel: '#ddf0f5', shows: ['office', 'factory', 'hall'] },
  gelatoHatch: { panel: '#fbe3ec', shows: ['strawberry', 'cookie', 'milk'] },
  greenKitchen: { panel: '#e2f3e6', shows: ['sandwich', 'salad', 'apple'] },
  hafenkantine: { panel: '#ddf0f5', shows: ['pretzel', 'soup', 'mustard'] },
  harbourGrill: { panel: '#ffe7dc', shows: ['fries', 'burger', 'taco'] },
  harbourHouse: { panel: '#ddf0f5', shows: ['ferry', 'office', 'seeds'] },
  kestrelStudios: { panel: '#fbe3ec', shows: ['hall', 'office', 'factory'] },
  larder: { panel: '#e2f3e6', shows: ['pasta', 'pancakes', 'banana'] },
  lighthouseQuay: { panel: '#fff1cc', shows: ['ferry', 'hall', 'oyster'] },
  lindenwerft: { panel: '#ffe7dc', shows: ['ferry', 'factory', 'seeds'] },
  lockerLarder: { panel: '#e2f3e6', shows: ['soup', 'bento', 'seeds'] },
  longTable: { panel: '#ffe7dc', shows: ['dumplings', 'default', 'soup'] },
  longshore: { panel: '#e9e6fa', shows: ['office', 'hall', 'ferry'] },
  loomRoom: { panel: '#fff1cc', shows: ['glass', 'fish', 'chocolate'] },
  mallardShelf: { panel: '#fff1cc', shows: ['baguette', 'banana', 'lemonade'] },
  mallardWorks: { panel: '#e2f3e6', shows: ['factory', 'seeds', 'office'] },
  millLane: { panel: '#e9e6fa', shows: ['seeds', 'factory', 'office'] },
  pantry: { panel: '#e2f3e6', shows: ['sandwich', 'lemonade', 'apple'] },
  pedalPantry: { panel: '#fff1cc', shows: ['baguette', 'bento', 'dumplings'] },
  reedCafe: { panel: '#ddf0f5', shows: ['croissant', 'coffee', 'cake'] },
  roverSnacks: { panel: '#ddf0f5', shows: ['seeds', 'cookie', 'baguette'] },
  rushHour: { panel: '#ffe7dc', shows: ['stirFry', 'dumplings', 'seeds'] },
  noodleBar: { panel: '#fbe3ec', shows: ['sushi', 'noodles', 'bento'] },
  testKitchen: { panel: '#ddf0f5', shows: ['default', 'avocado', 'cheese'] },
  signalBox: { panel: '#ffe7dc', shows: ['coffee', 'sandwich', 'cake'] },
  signalYard: { panel: '#e9e6fa', shows: ['factory', 'hall', 'office'] },
  tidewaterYard: { panel: '#e2f3e6', shows: ['factory', 'ferry', 'hall'] },
  wagenschuur: { panel: '#fff1cc', shows: ['salad', 'soup', 'cheese'] },
  wagenwerf: { panel: '#ddf0f5', shows: ['hall', 'factory', 'office'] },
  walkInPantry: { panel: '#e2f3e6', shows: ['banana', 'baguette', 'milk'] },
  warmHatch: { panel: '#ffe7dc', shows: ['coffee', 'dumplings', 'soup'] },
  weaversTable: { panel: '#e9e6fa', shows: ['pancakes', 'curry', 'orange'] },
  weirKitchen: { panel: '#e2f3e6', shows: ['rice', 'soup', 'egg'] },
} as const satisfies Record<
  string,
  { panel: string; shows: readonly [PictureName, PictureName, PictureName] }
>

/** Signs on the map: a drop that holds a picture, or a plain dot. */
export const markers: Record<string, { colour: string; shows?: PictureName }> = {
  wrenfold: { colour: '#c73a1d', shows: 'default' },
  'current-location': { colour: '#1f5fa8' },
  deliverymarker: { colour: '#17734a', shows: 'bento' },
  Kiwi_Robot_1: { colour: '#292750', shows: 'burrito' },
}

/**
 * The file name comes from the key itself and not from the code stored beside it:
 * picture('coffee') gives coffee.webp, and picture('coffeecup') gives coffeecup.webp, though both
 * entries hold the same code. Allergens drawn as letters go the same way, so soya becomes
 * soya.webp rather than So.webp. Since both tables share this one form, a key that stood in both
 * would yield a single file name for two images; mustard and mustardSeeds are kept apart by their
 * spelling. Nothing is looked up here, so only the type limits which names can be passed.
 */
export const picture = (name: PictureName | keyof typeof letters) => `${name}.webp`
/**
 * Scenes end in .svg where single pictures end in .webp, so a scene and a picture could share a
 * key without sharing a file name. Capitals are kept as they are in the key: scene('harbourHouse')
 * gives harbourHouse.svg. Both image fields that pictured fills come from here, as does the image
 * of each building in providerSites, so the ending has to change here to change for all of them.
 * Renaming a key of scenes changes the file name that goes out in those records.
 */
export const scene = (name: keyof typeof scenes) => `${name}.svg`

/** The pictures of an outlet with this scene, as its record names them. */
export const pictured = (name: keyof typeof scenes) => ({
  primaryImageFilename: scene(name),
  secondaryImageFilename: scene(name),
})
