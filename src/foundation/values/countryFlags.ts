/** The backend's country ids with the countries' ISO codes. */
const countries = `
  11 US  12 CA  13 CN  14 SA  15 BH  16 MY  17 GB  18 FJ  19 ID  20 IQ  21 IN  22 AE  23 KW  24 TN
  25 MO  26 PK  27 OM  28 PH  29 QA  30 AX  31 AD  32 AS  33 AU  34 AT  35 BE  38 IO  40 VG  41 CX
  42 CC  43 CK  44 CY  45 DK  46 EC  47 EE  48 FO  49 FI  50 FR  51 GF  53 DE  54 GR  55 GL  56 GP
  57 GU  58 GG  60 VA  61 HK  63 IM  64 IT  65 JP  66 JE  67 KI  68 LV  69 LI  70 LT  71 LU  72 MT
  73 MH  74 MQ  75 YT  76 MX  77 FM  78 MC  79 ME  80 NR  81 NL  82 NZ  83 NU  84 NF  85 MP  86 NO
  87 PW  88 PN  89 PT  90 XK  91 RE  92 RU  93 BL  94 MF  95 PM  96 SM  97 SG  98 SK  99 SI  100 ZA
  101 GS  102 KR  103 ES  104 SJ  105 SE  106 TL  107 TK  108 TR  109 TC  110 TV  111 ZW  112 CH
  113 SV  114 TH  115 KH  116 BR  117 IL  118 CO  119 CL  120 CZ  121 IE  122 PL  124 VN  125 CD
  126 AR`

/** Flags are written with one letter symbol for each letter of the country's code. */
function flagOf(code: string): string {
  return String.fromCodePoint(...Array.from(code, (letter) => letter.charCodeAt(0) + 0x1f1a5))
}

const flags: Readonly<Record<number, string>> = Object.fromEntries([
  ...Array.from(countries.matchAll(/(\d+) (\w\w)/g), ([, id, code = '']) => [id, flagOf(code)]),
  // A country of the backend without a flag.
  [36, ''],
])

/** The flag of each country id, to decorate lists of countries. */
export function getCountryFlagsMap(): Readonly<Record<number, string>> {
  return flags
}
