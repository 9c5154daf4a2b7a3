/*
 * Opens a popup for a row of the quest log and remembers in the device's preferences that it has
 * done so. It acts when init is handed a row.
 */
#include "quests/spare/RuxaQuestLogHint.h"

#include "core/registry/ComponentProvider.h"
#include "engine/device/Prefs.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RuxaQuestLogHint) {
    d.base<Scriptlet>();
    d.field("playerPrefsKey", &RuxaQuestLogHint::playerPrefsKey);
    d.field("popupResource", &RuxaQuestLogHint::popupResource).tag("names", "popups");
    d.field("LocalizationKey", &RuxaQuestLogHint::localizationKey).tag("names", "texts");
    d.field("FirstQuestObject", &RuxaQuestLogHint::firstQuestObject);
}

void RuxaQuestLogHint::init(Ref<QuestTemplateExtended> entry) {
    firstQuestObject = entry;
    // Without a row nothing is stored, so the lesson is kept for a later call.
    if (Prefs::has(playerPrefsKey) || !entry) return;
    Prefs::setInt(playerPrefsKey, 1);
    Prefs::save();
    PopupArguments arguments{entry->node(), localizationKey, entry->abandonButton->node()};
    // The arguments are captured by copy, because the callback may run after init has returned.
    D::i<IPopupManager>()->openPopup(
        popupResource, {.opened = [arguments](const Ref<Popup>& popup) { popup->objectiveInit(arguments); }});
}

}
