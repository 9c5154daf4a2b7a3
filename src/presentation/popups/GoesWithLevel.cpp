/*
 * Puts a watcher on the popup's node that asks each frame whether its level is over, and then
 * closes the popup.
 */
#include "presentation/popups/GoesWithLevel.h"

#include "level/session/ILevelTime.h"

namespace game {

DESCRIBE(GoesWithLevel) { d.base<Scriptlet>(); }

void GoesWithLevel::bind(Popup& popup, std::shared_ptr<LvlModel> level) {
    popup.node()->add<GoesWithLevel>()->level_ = std::move(level);
}

void GoesWithLevel::onFrame() {
    if (!level_ || !ILevelTime::isOver(*level_)) return;
    // Forgotten first, so that later frames don't close it again.
    level_ = nullptr;
    node()->get<Popup>()->closePopup();
}

}
