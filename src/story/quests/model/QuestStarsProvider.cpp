/*
 * Finds the price of a quest in stars. The game parameters come first, then the focus group of the
 * player, then the base price of the quest itself.
 */
#include "story/quests/model/QuestStarsProvider.h"

#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"

namespace game {

DESCRIBE(QuestStarsProvider) { d.implements<IStartService>().creates<IStartService>(); }

void QuestStarsProvider::make() {
    ComponentProvider::registerComponent<IQuestStarsProvider>(shared_from_this());
}

int QuestStarsProvider::requiredStars(const QuestModel& quest) const {
    auto parameters = D::i<GameParameters>();
    auto prices = parameters ? parameters->data()[questStarsKey] : GameParametersCollection();
    // A missing price reads as -1 and falls through, while 0 is a price: a quest listed with 0
    // costs nothing even if its group says 2.
    if (int stars = prices.getInt(quest.name(), -1); stars >= 0) return stars;
    auto profile =
        UserProfileController::instance() ? UserProfileController::instance()->userProfile() : nullptr;
    if (!profile) return quest.baseRequiredStars;
    auto group = std::ranges::find(quest.focusGroups, profile->focusGroup().questStarsFocusGroup,
                                   &QuestNodeFGInfo::fgId);
    // A negative number in the group means that it has no price of its own, which leaves the base.
    return group != quest.focusGroups.end() && group->stars >= 0 ? group->stars : quest.baseRequiredStars;
}

}
