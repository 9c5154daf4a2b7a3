/*
 * Shows the buttons of the known languages and stores the language whenever the texts are
 * localized anew.
 */
#include "social/settings/ChangeLanguagePopup.h"

#include "core/i18n/Localization.h"
#include "lobby/variants/LocalizationSelector.h"
#include "ui/widgets/LanguageButton.h"

namespace game {

DESCRIBE(ChangeLanguagePopup) {
    d.base<VexelUIPopup>();
    d.field("languages", &ChangeLanguagePopup::languages);
}

void ChangeLanguagePopup::onCreate() {
    VexelUIPopup::onCreate();
    // Hidden buttons are visited too, so one that is off in the blueprint is turned on when its
    // language is known.
    for (auto& button : languages->allInChildren<LanguageButton>(Inactive::Include))
        button->node()->setActive(std::ranges::count(Localization::knownLanguages(), button->language));
    listen(Localization::onLocalize, {this, &ChangeLanguagePopup::remember});
}

void ChangeLanguagePopup::remember() { LocalizationSelector::remember(Localization::language()); }

}
