/*
 * Holds the current texts in one static state and answers look-ups by key. get() asks the
 * replacements, then the table in the current column, then the simple texts, and at last gives
 * back the key. Look-ups call loadTexts() first, which tries to load once and picks the language.
 * A new language or newly loaded texts raise onLocalize after the state is complete, since
 * listeners read from it; set() and the replacements don't raise it.
 */
#include "core/i18n/Localization.h"

#include "core/i18n/StringTable.h"
#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"

namespace game {

namespace {

constexpr const char* languagePref = "Language";

struct State {
    std::string fileName = "Localization";
    bool isLoaded = false;
    StringTable table;
    std::map<std::string, std::string> simple, replacements;
    std::string language;
    int column = 0;
    std::set<std::string> missed; // the log has them
} state;

// The stored language, or else that of the device, or else the first of the table.
void chooseLanguage() {
    static const std::map<Language, std::string> names{
        {Language::English, "English"}, {Language::French, "French"},   {Language::German, "German"},
        {Language::Italian, "Italian"}, {Language::Russian, "Russian"}, {Language::Portuguese, "Portuguese"},
        {Language::Spanish, "Spanish"},
    };
    auto& languages = state.table.languages();
    if (languages.empty()) return;
    // names.at() runs even when a language is stored, and throws for one that the map lacks, so
    // each value that Device::language() can give needs an entry.
    std::string wanted = Prefs::getText(languagePref, names.at(Device::language()));
    state.column = state.table.indexOf(wanted);
    if (state.column < 0) {
        // A device language that the table lacks gets no warning. With English and Russian in the
        // table, French gives -1, and so column 0 and English.
        if (Prefs::has(languagePref)) DebugConsole::log("Language not found: " + wanted, LogType::Warning);
        state.column = 0;
    }
    state.language = languages[state.column];
}

void readSimple(std::string_view text) {
    for (const std::string& line : Text::split(text, "\n")) {
        // The first = divides, so "a = b=c" gives "a" the text "b=c".
        size_t at = line.find('=');
        if (line.starts_with("//") || at == line.npos) continue;
        state.simple[Text::trim(line.substr(0, at))] =
            Text::replace(Text::trim(line.substr(at + 1)), "\\n", "\n");
    }
}

void loadTexts() {
    // Marked before the attempt, so that a failed load isn't repeated at each look-up.
    if (std::exchange(state.isLoaded, true)) return;
    auto asset = Assets::load<FileAsset>(state.fileName);
    if (asset && state.table.load(asset->text())) return chooseLanguage();
    state.language = Prefs::getText(languagePref, "English");
    if (auto simple = Assets::load<FileAsset>(state.language))
        readSimple(simple->text());
    else
        DebugConsole::log("No localization data present", LogType::Error);
}

}

void Localization::reset() {
    state = {};
    onLocalize.clear();
}

void Localization::setLocalizationFileName(const std::string& name) {
    if (std::exchange(state.fileName, name) != name) state.isLoaded = false;
}

const std::string& Localization::language() {
    loadTexts();
    return state.language;
}

void Localization::setLanguage(const std::string& name) {
    loadTexts();
    int column = state.table.indexOf(name);
    if (column < 0) return DebugConsole::log("Language not found: " + name, LogType::Warning);
    if (state.language == name) return;
    state.language = name;
    state.column = column;
    Prefs::setText(languagePref, name);
    Prefs::save();
    onLocalize.raise();
}

const std::vector<std::string>& Localization::knownLanguages() {
    loadTexts();
    return state.table.languages();
}

std::string Localization::get(const std::string& key) {
    loadTexts();
    if (auto replaced = state.replacements.find(key); replaced != state.replacements.end())
        return replaced->second;
    if (auto* text = state.table.find(key, state.column)) return *text;
    if (auto simple = state.simple.find(key); simple != state.simple.end()) return simple->second;
    if (!key.empty() && !state.table.languages().empty() && state.missed.insert(key).second)
        engine::Log::warning("there is no text " + key); // also without --debug
    return key;
}

std::string Localization::get(const std::string& key, int amount) {
    auto forms = Text::split(get(key), ";");
    if (forms.size() == 2) return forms[amount == 1 ? 0 : 1];
    // Any other number of parts is taken for an ordinary text and stays whole.
    if (forms.size() != 3) return get(key);
    int last = amount % 10;
    bool isTeen = amount % 100 / 10 == 1;
    // The first form is for 1, 21 and 101, the second for 2 to 4 and 22, the third for 0 and 5 to
    // 20. For 112, last is 2, but 112 % 100 / 10 is 1, so isTeen wins and the third is taken.
    return forms[isTeen || last == 0 || last > 4 ? 2 : last == 1 ? 0 : 1];
}

bool Localization::exists(const std::string& key) {
    loadTexts();
    // Replacements don't count: a key that only they know is missing here, though get() answers
    // it.
    return state.table.find(key, state.column) || state.simple.contains(key);
}

void Localization::replaceKey(const std::string& key, const std::string& value) {
    if (value.empty())
        state.replacements.erase(key);
    else
        state.replacements[key] = value;
}
void Localization::clearReplacements() { state.replacements.clear(); }

void Localization::load(const Ref<FileAsset>& asset) {
    if (!asset) return;
    // Keeps a later look-up from loading the main table over these texts.
    state.isLoaded = true;
    state.table.clear();
    state.simple.clear();
    state.language = asset->name;
    readSimple(asset->text());
    onLocalize.raise();
}
void Localization::set(const std::string& key, const std::string& value) { state.simple[key] = value; }

bool Localization::loadCSV(const Ref<FileAsset>& asset, bool merge) {
    if (!asset) return false;
    // Once isLoaded is set, look-ups no longer read the main table, so it must be there before
    // another is laid over it.
    if (merge) loadTexts();
    state.isLoaded = true;
    bool isTable = merge ? state.table.merge(asset->text()) : state.table.load(asset->text());
    if (!isTable) return false;
    // Columns may have moved or the wanted language may have come, so the column is chosen anew.
    chooseLanguage();
    onLocalize.raise();
    return true;
}

}
