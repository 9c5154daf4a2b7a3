/*
 * Decides whether the player stands right at one level, and notes on the device that the popup was
 * opened. onPopupOpen writes the key that checkCondition looks for first.
 */
#include "lobby/spare/HintAfterLvlCondition.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/device/Prefs.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"

namespace game {

DESCRIBE(HintAfterLvlCondition) {
    d.base<PopupConditionAction>();
    d.field("lvlNumber", &HintAfterLvlCondition::lvlNumber);
    d.field("playerPrefsKey", &HintAfterLvlCondition::playerPrefsKey);
}
DESCRIBE(WebGLHintAfterLvlCondition) { d.base<HintAfterLvlCondition>(); }

bool HintAfterLvlCondition::checkCondition() {
    // Text that is no number becomes 0, and the popup stays closed.
    int number = Text::parse<int>(lvlNumber).value_or(0);
    if (Prefs::has(playerPrefsKey) || number < 1) return false;
    auto models = D::i<AbstractGEManager>()->getModelManager();
    auto isWon = [&](int level) {
        auto lvl = models->getModel<LvlModel>(std::to_string(level));
        // A level without a model counts as not won.
        return lvl && lvl->lvlUD()->isComplete();
    };
    // For 5, levels 1 to 4 must be won and 5 not. For 1 the loop doesn't run.
    for (int level = 1; level < number; ++level)
        if (!isWon(level)) return false;
    return !isWon(number);
}

void HintAfterLvlCondition::onPopupOpen(const Ref<Popup>& popup) {
    Prefs::setInt(playerPrefsKey, 1);
    Prefs::save();
    PopupConditionAction::onPopupOpen(popup);
}

}
