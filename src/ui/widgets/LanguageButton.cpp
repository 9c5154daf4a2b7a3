/*
 * A click sets the language and then refreshes the marks of the whole group, so that the mark of
 * the language before goes out.
 */
#include "ui/widgets/LanguageButton.h"

#include "core/i18n/Localization.h"
#include "engine/ui/Button.h"

namespace game {

DESCRIBE(LanguageButton) {
    d.base<Scriptlet>();
    d.field("language", &LanguageButton::language);
    d.field("mark", &LanguageButton::mark);
}

void LanguageButton::onStart() {
    node()->get<Button>()->onClick.add({this, &LanguageButton::choose});
    show();
}

void LanguageButton::choose() {
    Localization::setLanguage(language);
    // The buttons of one choice must stand below the same parent to be found here.
    for (auto& other : node()->parent()->allInChildren<LanguageButton>()) other->show();
}

void LanguageButton::show() { mark->setActive(Localization::language() == language); }

}
