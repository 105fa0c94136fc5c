/*
 * Supplies the constant data by which numbers and dates are written in each language, and the
 * plural rules that go with it. FindFormatTable() hands out a reference into one static array, so
 * the result stays valid for the whole run and nobody has to free it. Each entry points to one of
 * the small functions above the array, which turn a whole number into the name of a plural form.
 * HasPluralForms() needs no table: it judges a placeholder's format by the text before its first
 * equals sign.
 */
#include "base/FormatTable.h"

#include <algorithm>

namespace Corvane {
namespace {

// Takes more than one byte in UTF-8, so group can't be handled as a single char.
constexpr std::string_view narrow = "\u202f";  // a narrow no-break space

// The Unicode rules have a further form for whole millions in Spanish, French, Italian and Portuguese, which the game
// never needs, and for 0 in Arabic, whose words are the same as those of "other".
constexpr std::string_view OneOrOther(std::uint64_t number) {
    // Only exactly 1 is singular: 0 and 21 both give "other".
    return number == 1 ? "one" : "other";
}

// Unlike OneOrOther(), this counts 0 as singular, so 0 and 1 give "one" and 2 gives "other".
constexpr std::string_view UpToOneOrOther(std::uint64_t number) {
    return number <= 1 ? "one" : "other";
}

// The words don't change with the number here, but the entry still needs a function to point to.
constexpr std::string_view AlwaysOther(std::uint64_t) {
    return "other";
}

constexpr std::string_view RussianForm(std::uint64_t number) {
    // Only the last two digits matter: 112 has ones 2 and tens 1, just like 12.
    const std::uint64_t ones = number % 10, tens = number / 10 % 10;
    // The teens must be caught before the last digit is looked at: 11 is "many", though 21 is
    // "one". 20 and 25 are "many" too, and 23 falls through to "few".
    if (tens == 1 || ones == 0 || ones > 4) return "many";
    return ones == 1 ? "one" : "few";
}

// 1 and 2 count only as whole numbers, so they are tested before the remainder is taken. 101
// leaves 1 and gives "other", 103 gives "few" and 111 gives "many".
constexpr std::string_view ArabicForm(std::uint64_t number) {
    if (number == 1) return "one";
    if (number == 2) return "two";
    const std::uint64_t rest = number % 100;
    return rest > 10 ? "many" : rest > 2 ? "few" : "other";
}

constexpr std::string_view HebrewForm(std::uint64_t number) {
    return number == 1 ? "one" : number == 2 ? "two" : "other";
}

// clang-format off
constexpr FormatTable tables[] = {
    {"en", ",", ".", "M/d/yyyy", "dddd, MMMM d, yyyy", "h:mm tt", "AM", "PM",
     {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"},
     {"January", "February", "March", "April", "May", "June", "July", "August", "September", "October", "November",
      "December"}, OneOrOther},
    {"de", ".", ",", "dd.MM.yyyy", "dddd, d. MMMM yyyy", "HH:mm", "", "",
     {"Sonntag", "Montag", "Dienstag", "Mittwoch", "Donnerstag", "Freitag", "Samstag"},
     {"Januar", "Februar", "März", "April", "Mai", "Juni", "Juli", "August", "September", "Oktober", "November",
      "Dezember"}, OneOrOther},
    {"fr", narrow, ",", "dd/MM/yyyy", "dddd d MMMM yyyy", "HH:mm", "", "",
     {"dimanche", "lundi", "mardi", "mercredi", "jeudi", "vendredi", "samedi"},
     {"janvier", "février", "mars", "avril", "mai", "juin", "juillet", "août", "septembre", "octobre", "novembre",
      "décembre"}, UpToOneOrOther},
    {"es", ".", ",", "d/M/yyyy", "dddd, d 'de' MMMM 'de' yyyy", "H:mm", "", "",
     {"domingo", "lunes", "martes", "miércoles", "jueves", "viernes", "sábado"},
     {"enero", "febrero", "marzo", "abril", "mayo", "junio", "julio", "agosto", "septiembre", "octubre", "noviembre",
      "diciembre"}, OneOrOther},
    {"ru", narrow, ",", "dd.MM.yyyy", "d MMMM yyyy 'г.'", "HH:mm", "", "",
     {"воскресенье", "понедельник", "вторник", "среда", "четверг", "пятница", "суббота"},
     {"января", "февраля", "марта", "апреля", "мая", "июня", "июля", "августа", "сентября", "октября", "ноября",
      "декабря"}, RussianForm},
    {"it", ".", ",", "dd/MM/yyyy", "dddd d MMMM yyyy", "HH:mm", "", "",
     {"domenica", "lunedì", "martedì", "mercoledì", "giovedì", "venerdì", "sabato"},
     {"gennaio", "febbraio", "marzo", "aprile", "maggio", "giugno", "luglio", "agosto", "settembre", "ottobre",
      "novembre", "dicembre"}, OneOrOther},
    {"pt", ".", ",", "dd/MM/yyyy", "dddd, d 'de' MMMM 'de' yyyy", "HH:mm", "", "",
     {"domingo", "segunda-feira", "terça-feira", "quarta-feira", "quinta-feira", "sexta-feira", "sábado"},
     {"janeiro", "fevereiro", "março", "abril", "maio", "junho", "julho", "agosto", "setembro", "outubro", "novembro",
      "dezembro"}, UpToOneOrOther},
    {"tr", ".", ",", "d.MM.yyyy", "d MMMM yyyy dddd", "HH:mm", "", "",
     {"Pazar", "Pazartesi", "Salı", "Çarşamba", "Perşembe", "Cuma", "Cumartesi"},
     {"Ocak", "Şubat", "Mart", "Nisan", "Mayıs", "Haziran", "Temmuz", "Ağustos", "Eylül", "Ekim", "Kasım", "Aralık"},
     OneOrOther},
    {"ja", ",", ".", "yyyy/MM/dd", "yyyy年M月d日 dddd", "H:mm", "", "",
     {"日曜日", "月曜日", "火曜日", "水曜日", "木曜日", "金曜日", "土曜日"},
     {}, AlwaysOther},
    {"ko", ",", ".", "yyyy. M. d.", "yyyy년 M월 d일 dddd", "tt h:mm", "오전", "오후",
     {"일요일", "월요일", "화요일", "수요일", "목요일", "금요일", "토요일"},
     {}, AlwaysOther},
    {"ar", ",", ".", "d/M/yyyy", "dddd، d MMMM yyyy", "h:mm tt", "ص", "م",
     {"الأحد", "الاثنين", "الثلاثاء", "الأربعاء", "الخميس", "الجمعة", "السبت"},
     {"يناير", "فبراير", "مارس", "أبريل", "مايو", "يونيو", "يوليو", "أغسطس", "سبتمبر", "أكتوبر", "نوفمبر", "ديسمبر"},
     ArabicForm},
    {"he", ",", ".", "d.M.yyyy", "dddd, d בMMMM yyyy", "H:mm", "", "",
     {"יום ראשון", "יום שני", "יום שלישי", "יום רביעי", "יום חמישי", "יום שישי", "יום שבת"},
     {"ינואר", "פברואר", "מרץ", "אפריל", "מאי", "יוני", "יולי", "אוגוסט", "ספטמבר", "אוקטובר", "נובמבר", "דצמבר"},
     HebrewForm},
};
// clang-format on

}  // namespace

// The comparison is exact: "DE" or "de-AT" doesn't find "de" and gets the first entry.
const FormatTable& FindFormatTable(std::string_view language) {
    for (const FormatTable& table : tables)
        if (table.language == language) return table;
    // English has to stay the first entry, because it is the fallback by position and not by name.
    return tables[0];
}

bool HasPluralForms(std::string_view format) {
    constexpr std::string_view names[] = {"zero", "one", "two", "few", "many", "other"};
    // In "one=# battle|other=# battles" the sign is found at 3, which leaves "one" to look up.
    // Only this first name is checked. "N0" has no equals sign, and a format that starts with one
    // has an empty name, so both give false.
    const std::size_t equals = format.find('=');
    return equals != format.npos && std::ranges::find(names, format.substr(0, equals)) != std::end(names);
}

}  // namespace Corvane
