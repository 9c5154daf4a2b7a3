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
    listen(finishRewardsProvider->rewardActionStartedEvent, {this, &SkyRaceMainPopup::onRewardActionStarted});
    listen(finishRewardsProvider->rewardActionFinishedEvent,
           {this, &SkyRaceMainPopup::onRewardActionFinished});
    bool isOver = singleEvent()->isFinished();
    timerView->node()->setActive(!isOver);
    if (defaultDescription) defaultDescription->setActive(!isOver);
    for (auto& object : {completedTimerView, completedDescription, completedButton})
        object->setActive(isOver);
    playButton->setActive(!isOver && !D::i<SkyRaceController>()->dueReward()); // one thing after the other
}

void SkyRaceMainPopup::onCloseButton() {
    if (!isChestOpening_) SinglePlayerEventMainPopup::onCloseButton();
}

void SkyRaceMainPopup::onRewardActionFinished() {
    isChestOpening_ = false;
    closePopup();
}

}
