/*
 * Listens to quest changes and, at the first one that shows a quest in building or past it,
 * withdraws the profile's permission to change the quest focus group and saves the profile.
 */
#include "telemetry/analytics/FocusGroupChangeDisabler.h"

#include "core/eventbus/GameEvents.h"
#include "data/profile/UserProfileController.h"
#include "dialogue/Events.h"

namespace game {

DESCRIBE(FocusGroupChangeDisabler) { d.base<Scriptlet>(); }

void FocusGroupChangeDisabler::onStart() {
    subscribe<QuestStateChanged>({this, &FocusGroupChangeDisabler::onQuest});
}

void FocusGroupChangeDisabler::onQuest(const QuestStateChanged& quest) {
    using enum QuestState;
    bool isPaid = quest.questState == BuildingInProcess || quest.questState == Success ||
                  quest.questState == ReadyToBeAbandoned || quest.questState == Abandoned;
    auto controller = UserProfileController::instance();
    // Once the permission is gone this returns early, so later quest changes don't save the
    // profile again.
    if (!isPaid || !controller || !controller->userProfile()->questFocusGroupChangeAllowed()) return;
    controller->userProfile()->setQuestFocusGroupChangeAllowed(false);
    controller->userProfile()->saveUserProfile();
}

}
