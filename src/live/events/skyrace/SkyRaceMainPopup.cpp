#include "live/events/skyrace/SkyRaceMainPopup.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/skyrace/SkyRaceController.h"

namespace game {

DESCRIBE(SkyRaceMainPopup) {
    d.base<SinglePlayerEventMainPopup>();
    d.field("finishRewardsProvider", &SkyRaceMainPopup::finishRewardsProvider);
    d.field("completedTimerView", &SkyRaceMainPopup::completedTimerView);
    d.field("defaultDescription", &SkyRaceMainPopup::defaultDescription);
    d.field("completedDescription", &SkyRaceMainPopup::completedDescription);
    d.field("playButton", &SkyRaceMainPopup::playButton);
    d.field("completedButton", &SkyRaceMainPopup::completedButton);
}

void SkyRaceMainPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    listen(finishRewardsProvider->rewardActionStartedEvent, {this, &SkyRaceMainPopup::giveChest});
    listen(finishRewardsProvider->rewardActionFinishedEvent, {this, [this] { closePopup(); }});
    bool isOver = singleEvent()->isFinished();
    timerView->node()->setActive(!isOver);
    if (defaultDescription) defaultDescription->setActive(!isOver);
    for (auto& object : {completedTimerView, completedDescription, completedButton})
        object->setActive(isOver);
    playButton->setActive(!isOver && !D::i<SkyRaceController>()->dueReward()); // one thing after the other
}

void SkyRaceMainPopup::onPopupAppeared() {
    SinglePlayerEventMainPopup::onPopupAppeared();
    if (finishRewardsProvider->isRunning()) giveChest();
}

// Nobody leaves before he has it.
void SkyRaceMainPopup::giveChest() { keepBusy(finishRewardsProvider->giveChest()); }

}
