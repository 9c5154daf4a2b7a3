/*
 * Gives the ISO code of the player's language, or an empty text for English.
 */
#include "dialogue/DialogueLocalization.h"

#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"

namespace game {

std::string DialogueLocalization::language() {
    auto& language = Localization::language();
    return language == "English" ? "" : LocalizationHelper::getISO(language);
}

}
