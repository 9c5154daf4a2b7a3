/*
 * Chooses a popup's name by the level: the goals for an ordinary one, the other popup without a
 * level or for one of the chest season. make registers the object under its interface for others
 * to find.
 */
#include "presentation/popups/InGamePopupNameProvider.h"

#include "core/registry/ComponentProvider.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/LevelTargetsPopup.h"

namespace game {

DESCRIBE(InGamePopupNameProvider) { d.implements<IStartService>().creates<IStartService>(); }

void InGamePopupNameProvider::make() {
    ComponentProvider::registerComponent<IInGamePopupNameProvider>(shared_from_this());
}

std::string InGamePopupNameProvider::getName(PopupProviderType type) const {
    auto levels = RuxaLevelManager::instance();
    // Without a level manager this counts as having no level.
    return getName(type, levels ? levels->getLastAvailableLevel() : nullptr);
}

std::string InGamePopupNameProvider::getName(PopupProviderType,
                                             const std::shared_ptr<LvlModel>& level) const {
    auto episode = level ? level->episode() : nullptr;
    // A level without an episode or a season is no chest, so its goals are shown.
    bool isChest = episode && episode->season() && episode->season()->id == chestSeasonId;
    return level && !isChest ? LevelTargetsPopup::blueprintName : "ChestPopups/StayWIthUsPopup";
}

}
