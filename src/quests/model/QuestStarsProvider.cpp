/*
 * Finds the price of a quest in three steps: the game parameters first, then the quest's entry for
 * the player's focus group, last its baseRequiredStars.
 */
#include "quests/model/QuestStarsProvider.h"

#include "core/log/DebugConsole.h"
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
    // 0 is a valid price; a negative number stands for none and leads on to the next source.
    if (int stars = prices.getInt(quest.name(), -1); stars >= 0) return stars;
    // insert().second is true only for a new name, so the log gets one line per quest.
    if (prices.hasKey(quest.name()) && unreadable_.insert(quest.name()).second)
        DebugConsole::log("The price of " + quest.name() + " is no number of stars", LogType::Error);
    auto profile =
        UserProfileController::instance() ? UserProfileController::instance()->userProfile() : nullptr;
    if (!profile) return quest.baseRequiredStars;
    auto group = std::ranges::find(quest.focusGroups, profile->focusGroup().questStarsFocusGroup,
                                   &QuestNodeFGInfo::fgId);
    // A negative value in the group counts as not set: stars of -1 with a base of 3 give 3, stars
    // of 0 give 0.
    return group != quest.focusGroups.end() && group->stars >= 0 ? group->stars : quest.baseRequiredStars;
}

}
