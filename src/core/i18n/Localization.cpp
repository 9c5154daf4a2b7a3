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
    std::string wanted = Prefs::getText(languagePref, names.at(Device::language()));
    state.column = state.table.indexOf(wanted);
    if (state.column < 0) {
        if (Prefs::has(languagePref)) DebugConsole::Log("Language not found: " + wanted, LogType::Warning);
        state.column = 0;
    }
    state.language = languages[state.column];
}

void readSimple(std::string_view text) {
    for (const std::string& line : Text::split(text, "\n")) {
        size_t at = line.find('=');
        if (line.starts_with("//") || at == line.npos) continue;
        state.simple[Text::trim(line.substr(0, at))] =
            Text::replace(Text::trim(line.substr(at + 1)), "\\n", "\n");
    }
}

void load() {
    if (std::exchange(state.isLoaded, true)) return;
    auto asset = Assets::load<FileAsset>(state.fileName);
    if (asset && state.table.Load(asset->text())) return chooseLanguage();
    state.language = Prefs::getText(languagePref, "English");
    if (auto simple = Assets::load<FileAsset>(state.language))
        readSimple(simple->text());
    else
        DebugConsole::Log("No localization data present", LogType::Error);
}

}

void Localization::Reset() {
    state = {};
    onLocalize.clear();
}

void Localization::SetLocalizationFileName(const std::string& name) {
    if (std::exchange(state.fileName, name) != name) state.isLoaded = false;
}

const std::string& Localization::language() {
    load();
    return state.language;
}

void Localization::SetLanguage(const std::string& name) {
    load();
    int column = state.table.indexOf(name);
    if (column < 0) return DebugConsole::Log("Language not found: " + name, LogType::Warning);
    if (state.language == name) return;
    state.language = name;
    state.column = column;
    Prefs::setText(languagePref, name);
    Prefs::save();
    onLocalize.raise();
}

const std::vector<std::string>& Localization::knownLanguages() {
    load();
    return state.table.languages();
}

std::string Localization::Get(const std::string& key) {
    load();
    if (auto replaced = state.replacements.find(key); replaced != state.replacements.end())
        return replaced->second;
    if (auto* text = state.table.find(key, state.column)) return *text;
    auto simple = state.simple.find(key);
    return simple == state.simple.end() ? key : simple->second;
}

bool Localization::Exists(const std::string& key) {
    load();
    return state.table.find(key, state.column) || state.simple.contains(key);
}

void Localization::ReplaceKey(const std::string& key, const std::string& value) {
    if (value.empty())
        state.replacements.erase(key);
    else
        state.replacements[key] = value;
}
void Localization::ClearReplacements() { state.replacements.clear(); }

void Localization::Load(const Ref<FileAsset>& asset) {
    if (!asset) return;
    state.isLoaded = true;
    state.table.Clear();
    state.simple.clear();
    state.language = asset->name;
    readSimple(asset->text());
    onLocalize.raise();
}
void Localization::Set(const std::string& key, const std::string& value) { state.simple[key] = value; }

bool Localization::LoadCSV(const Ref<FileAsset>& asset, bool merge) {
    if (!asset) return false;
    if (merge) load();
    state.isLoaded = true;
    bool isTable = merge ? state.table.Merge(asset->text()) : state.table.Load(asset->text());
    if (!isTable) return false;
    chooseLanguage();
    onLocalize.raise();
    return true;
}

}
