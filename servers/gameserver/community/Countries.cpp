#include "servers/gameserver/community/Countries.h"

#include <string>

#include "servers/gameserver/Profile.h"

// Each country has the name that its own people use, if the game's font has their letters.
static constexpr std::string_view countries =
    "|"
    "ad:Andorra|ae:United Arab Emirates|af:Afghanistan|ag:Antigua & Barbuda|ai:Anguilla|al:Shqipëri|am:Armenia|ao:Angola|"
    "ar:Argentina|as:American Samoa|at:Österreich|au:Australia|aw:Aruba|ax:Åland|az:Azərbaycan|ba:Bosna i Hercegovina|bb:Barbados|"
    "bd:Bangladesh|be:België|bf:Burkina Faso|bg:България|bh:Bahrain|bi:Burundi|bj:Bénin|bl:Saint-Barthélemy|bm:Bermuda|bn:Brunei|"
    "bo:Bolivia|bq:Bonaire|br:Brasil|bs:Bahamas|bt:Bhutan|bw:Botswana|by:Беларусь|bz:Belize|ca:Canada|cd:RD Congo|cf:Centrafrique|"
    "cg:Congo|ch:Schweiz|ci:Côte d'Ivoire|ck:Cook Islands|cl:Chile|cm:Cameroun|cn:中国|co:Colombia|cr:Costa Rica|cu:Cuba|"
    "cv:Cabo Verde|cw:Curaçao|cy:Κύπρος|cz:Česko|de:Deutschland|dj:Djibouti|dk:Danmark|dm:Dominica|do:República Dominicana|"
    "dz:Algeria|ec:Ecuador|ee:Eesti|eg:Egypt|eh:Western Sahara|er:Eritrea|es:España|et:Ethiopia|fi:Suomi|fj:Fiji|"
    "fk:Falkland Islands|fm:Micronesia|fo:Føroyar|fr:France|ga:Gabon|gb:United Kingdom|gd:Grenada|ge:Georgia|gf:Guyane française|"
    "gg:Guernsey|gh:Ghana|gi:Gibraltar|gl:Kalaallit Nunaat|gm:Gambia|gn:Guinée|gp:Guadeloupe|gq:Guinea Ecuatorial|gr:Ελλάδα|"
    "gs:South Georgia|gt:Guatemala|gu:Guam|gw:Guiné-Bissau|gy:Guyana|hk:香港|hn:Honduras|hr:Hrvatska|ht:Haïti|hu:Magyarország|"
    "id:Indonesia|ie:Ireland|il:Israel|im:Isle of Man|in:India|iq:Iraq|ir:Iran|is:Ísland|it:Italia|je:Jersey|jm:Jamaica|jo:Jordan|"
    "jp:日本|ke:Kenya|kg:Кыргызстан|kh:Cambodia|ki:Kiribati|km:Comoros|kn:St Kitts & Nevis|kp:조선|kr:대한민국|kw:Kuwait|"
    "ky:Cayman Islands|kz:Казахстан|la:Laos|lb:Lebanon|lc:St Lucia|li:Liechtenstein|lk:Sri Lanka|lr:Liberia|ls:Lesotho|lt:Lietuva|"
    "lu:Luxembourg|lv:Latvija|ly:Libya|ma:Morocco|mc:Monaco|md:Moldova|me:Crna Gora|mf:Saint-Martin|mg:Madagascar|"
    "mh:Marshall Islands|mk:Северна Македонија|ml:Mali|mm:Myanmar|mn:Монгол|mo:澳門|mp:Northern Mariana Islands|mq:Martinique|"
    "mr:Mauritania|ms:Montserrat|mt:Malta|mu:Mauritius|mv:Maldives|mw:Malawi|mx:México|my:Malaysia|mz:Moçambique|na:Namibia|"
    "nc:Nouvelle-Calédonie|ne:Niger|nf:Norfolk Island|ng:Nigeria|ni:Nicaragua|nl:Nederland|no:Norge|np:Nepal|nr:Nauru|nu:Niue|"
    "nz:New Zealand|om:Oman|pa:Panamá|pe:Perú|pf:Polynésie française|pg:Papua New Guinea|ph:Pilipinas|pk:Pakistan|pl:Polska|"
    "pm:Saint-Pierre-et-Miquelon|pn:Pitcairn Islands|pr:Puerto Rico|ps:Palestine|pt:Portugal|pw:Palau|py:Paraguay|qa:Qatar|"
    "re:La Réunion|ro:România|rs:Србија|ru:Россия|rw:Rwanda|sa:Saudi Arabia|sb:Solomon Islands|sc:Seychelles|sd:Sudan|se:Sverige|"
    "sg:Singapore|sh:St Helena|si:Slovenija|sj:Svalbard og Jan Mayen|sk:Slovensko|sl:Sierra Leone|sm:San Marino|sn:Sénégal|"
    "so:Somalia|sr:Suriname|ss:South Sudan|st:São Tomé e Príncipe|sv:El Salvador|sx:Sint Maarten|sy:Syria|sz:Eswatini|"
    "tc:Turks & Caicos Islands|td:Tchad|tg:Togo|th:Thailand|tj:Тоҷикистон|tk:Tokelau|tl:Timor-Leste|tm:Türkmenistan|tn:Tunisia|"
    "to:Tonga|tr:Türkiye|tt:Trinidad & Tobago|tv:Tuvalu|tw:台灣|tz:Tanzania|ua:Україна|ug:Uganda|us:United States|uy:Uruguay|"
    "uz:O'zbekiston|va:Vaticano|vc:St Vincent|ve:Venezuela|vg:British Virgin Islands|vi:U.S. Virgin Islands|vn:Việt Nam|"
    "vu:Vanuatu|wf:Wallis-et-Futuna|ws:Samoa|xk:Kosovë|ye:Yemen|yt:Mayotte|za:South Africa|zm:Zambia|zw:Zimbabwe|";

std::string_view NameOfCountry(std::string_view code) {
    const size_t entry = code.size() == 2 ? countries.find("|" + std::string(code) + ":") : countries.npos;
    if (entry == countries.npos) return "";
    const size_t name = entry + 4;
    return countries.substr(name, countries.find('|', name) - name);
}

int NumberOfCountry(std::string_view code) {
    return NameOfCountry(code).empty() ? 0 : (code[0] - 'a') * 26 + (code[1] - 'a') + 1;
}

Area CountryOf(const Profile& profile, const Settings& settings) {
    Area country = settings.country;
    if (const std::string& code = profile.services.country; !code.empty()) {
        country.name = NameOfCountry(code);
        country.code = code;
    }
    return country;
}
