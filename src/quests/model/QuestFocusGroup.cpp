/*
 * Decides between the focus group of the player's profile and that of the build, which serves
 * whenever the first can't be checked or has nothing to play.
 */
#include "quests/model/QuestFocusGroup.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/entities/AbstractGEManager.h"
#include "data/profile/UserProfileController.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestModel.h"

namespace game {

int QuestFocusGroup::id() {
    int ofBuild = CustomBuildSettings::instance()->defaultFocusGroupId;
    auto profile =
        UserProfileController::instance() ? UserProfileController::instance()->userProfile() : nullptr;
    auto manager = D::i<AbstractGEManager>();
    if (!profile || !manager) return ofBuild;
    int ofPlayer = profile->focusGroup().questsFocusGroup;
    auto& groups = DialogueDatabaseController::instance()->masterDatabase()->focusGroups;
    auto group = std::ranges::find(groups, ofPlayer, &parlivo::FocusGroup::id);
    // The group must be in the database, override quests and be named by at least one quest model.
    // With 7 in the profile and no quest of group 7, the result is the build's group.
    bool isPlayed = group != groups.end() && group->overrideQuests &&
                    std::ranges::any_of(manager->getModelManager()->getModels<QuestModel>(),
                                        [&](auto& quest) { return quest->hasFocusGroup(ofPlayer); });
    return isPlayed ? ofPlayer : ofBuild;
}

}
