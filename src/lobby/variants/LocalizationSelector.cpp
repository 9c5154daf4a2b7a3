/*
 * Settles the language when the scriptlet is created. The system language, or the stored number
 * with the device's as fallback, is written back to the prefs and turned into a name. That name is
 * tried first, then the default's, then the first known language; with none known nothing is set.
 */
#include "lobby/variants/LocalizationSelector.h"

#include "core/i18n/Localization.h"
#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(LocalizationSelector) {
    d.base<Scriptlet>();
    d.field("_defaultLanguage", &LocalizationSelector::defaultLanguage);
    d.field("_useSystemLanguage", &LocalizationSelector::useSystemLanguage);
}

namespace {

std::string nameOf(Language language) {
    auto& type = Type::of<Language>();
    auto found = std::ranges::find(type.values(), int64_t(language));
    return found == type.values().end() ? "" : type.valueNames()[found - type.values().begin()];
}

}

// Stores the number behind the name for the next onCreate; the current texts stay as they are. An
// unknown name changes nothing.
void LocalizationSelector::remember(const std::string& language) {
    auto& type = Type::of<Language>();
    auto found = std::ranges::find(type.valueNames(), language);
    if (found == type.valueNames().end()) return;
    Prefs::setInt(prefsKey, int(type.values()[size_t(found - type.valueNames().begin())]));
    Prefs::save();
}

void LocalizationSelector::onCreate() {
    auto language =
        useSystemLanguage ? Device::language() : Language(Prefs::getInt(prefsKey, int(Device::language())));
    Prefs::setInt(prefsKey, int(language));
    Prefs::save();

    auto& known = Localization::knownLanguages();
    for (Language wanted : {language, defaultLanguage})
        if (auto found = std::ranges::find(known, nameOf(wanted)); found != known.end())
            return Localization::setLanguage(*found);
    if (!known.empty()) Localization::setLanguage(known[0]);
}

}
