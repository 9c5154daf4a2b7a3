/*
 * Builds on Localization's look-ups and on a fixed table of language names and codes, which is
 * searched in both directions. Nothing is kept between calls.
 */
#include "core/i18n/LocalizationHelper.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

namespace {

// Servers and files know Japanese and Korean by jp and kr.
constexpr std::pair<std::string_view, std::string_view> codes[] = {
    {"Afrikaans", "af"},  {"Arabic", "ar"},     {"Basque", "eu"},    {"Belarusian", "be"},
    {"Bulgarian", "bg"},  {"Catalan", "ca"},    {"Chinese", "zh"},   {"Czech", "cs"},
    {"Danish", "da"},     {"Dutch", "nl"},      {"English", "en"},   {"Estonian", "et"},
    {"Faroese", "fo"},    {"Finnish", "fi"},    {"French", "fr"},    {"German", "de"},
    {"Greek", "el"},      {"Hebrew", "he"},     {"Hungarian", "hu"}, {"Icelandic", "is"},
    {"Indonesian", "id"}, {"Italian", "it"},    {"Japanese", "jp"},  {"Korean", "kr"},
    {"Latvian", "lv"},    {"Lithuanian", "lt"}, {"Norwegian", "no"}, {"Polish", "pl"},
    {"Portuguese", "pt"}, {"Romanian", "ro"},   {"Russian", "ru"},   {"SerboCroatian", "sr"},
    {"Slovak", "sk"},     {"Slovenian", "sl"},  {"Spanish", "es"},   {"Swedish", "sv"},
    {"Thai", "th"},       {"Turkish", "tr"},    {"Ukrainian", "uk"}, {"Vietnamese", "vi"},
};

}

std::vector<std::string> LocalizationHelper::getVariations(const std::string& key) {
    std::vector<std::string> variations;
    // Counting ends at the first gap: with hint1, hint2 and hint4 the result has two texts. Keys
    // are looked up in lower case, so they must be stored that way. A replacement can change a
    // wording but not add one, since exists() ignores replacements.
    for (int n = 1;; ++n) {
        std::string name = Text::lower(key) + std::to_string(n);
        if (!Localization::exists(name)) return variations;
        variations.push_back(Localization::get(name));
    }
}

std::string LocalizationHelper::getISO(std::string_view language) {
    // The name must match exactly, with its capital letter.
    auto found = std::ranges::find(codes, language, &std::pair<std::string_view, std::string_view>::first);
    return found == std::end(codes) ? "" : std::string(found->second);
}

std::string LocalizationHelper::getLanguage(std::string_view code) {
    // Codes shorter than two letters are no error, just unknown. "pt-BR" is found as "pt"; "DE"
    // isn't found, as letter case counts.
    auto found =
        std::ranges::find(codes, code.substr(0, 2), &std::pair<std::string_view, std::string_view>::second);
    return found == std::end(codes) ? "English" : std::string(found->first);
}

std::string LocalizationHelper::getDay(DateTime date) {
    constexpr const char* months[] = {"January", "February", "March",     "April",   "May",      "June",
                                      "July",    "August",   "September", "October", "November", "December"};
    // Rounds down to the whole day, also before 1970, without regard to a time zone.
    std::chrono::year_month_day day(std::chrono::floor<std::chrono::days>(date));
    // July 14 leads to months[6], so the text "July_date" is looked up and formatted with 14.
    return Text::format(Localization::get(std::string(months[unsigned(day.month()) - 1]) + "_date"),
                        unsigned(day.day()));
}

}
