/*
 * Opens the feedback popup once per device. checkCondition lets the item through unconditionally,
 * so execute asks shouldBeShowed itself and finishes at once when there is nothing to show;
 * otherwise the closing or abort of the popup finishes it.
 */
#include "lobby/scenarios/RatingFeedbackScenario.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "dialogue/IQuestLog.h"
#include "engine/device/Prefs.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RatingFeedbackScenario) {
    d.base<AbstractScenarioItem>();
    d.field("lvlShowFrom", &RatingFeedbackScenario::lvlShowFrom);
    d.field("questShowFrom", &RatingFeedbackScenario::questShowFrom);
}

bool RatingFeedbackScenario::shouldBeShowed() const {
    auto parameters = D::i<GameParameters>();
    if (Prefs::getInt(feedbackShowed) == 1 || CustomBuildSettings::instance()->supportAddress.empty() ||
        !parameters || !parameters->data()["RatingFeedback"].getBool("IsFeedbackRequired"))
        return false;
    auto quests = D::i<IQuestLog>();
    // Either is enough: with the default of 25, a player at level 25 is asked even without a quest
    // log.
    return (quests && quests->getQuestState(questShowFrom) == QuestState::Abandoned) ||
           Player::level() >= lvlShowFrom;
}

void RatingFeedbackScenario::execute() {
    if (!shouldBeShowed()) return finishExecute();
    // Stored before the popup opens, so even an aborted opening isn't tried again.
    Prefs::setInt(feedbackShowed, 1);
    Prefs::save();
    D::i<IPopupManager>()->openPopup(feedbackPopup,
                                     {.closed = {this, &RatingFeedbackScenario::finishExecute},
                                      .aborted = {this, &RatingFeedbackScenario::finishExecute}});
}

}
