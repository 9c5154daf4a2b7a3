#include "live/events/skyrace/SkyRaceFinishRewardsProvider.h"

#include "engine/base/Awaited.h"
#include "live/events/skyrace/SkyRaceBaseUserViewController.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SkyRaceFinishRewardsProvider) {
    d.base<Scriptlet>();
    d.field("defaultDescription", &SkyRaceFinishRewardsProvider::defaultDescription);
    d.field("placesWinDescriptions", &SkyRaceFinishRewardsProvider::placesWinDescriptions);
    d.field("animator", &SkyRaceFinishRewardsProvider::animator);
    d.field("aboveChestsPlaceText", &SkyRaceFinishRewardsProvider::aboveChestsPlaceText);
    d.field("chestsButtons", &SkyRaceFinishRewardsProvider::chestsButtons);
    d.field("mainReceiveRewardButton", &SkyRaceFinishRewardsProvider::mainReceiveRewardButton);
    d.field("delayBeforeChestsShow", &SkyRaceFinishRewardsProvider::delayBeforeChestsShow);
    d.field("delayBeforeFakePopup", &SkyRaceFinishRewardsProvider::delayBeforeFakePopup);
    d.field("fakeRewardPopup", &SkyRaceFinishRewardsProvider::fakeRewardPopup);
}

void SkyRaceFinishRewardsProvider::initUserView(const Ref<SkyRaceController>& controller,
                                                const Ref<SkyRaceBaseUserViewController>& row) {
    if (isRunning_) return;
    if (row_)
        row_->requireRewardActionEvent.remove({this, &SkyRaceFinishRewardsProvider::onRequireRewardAction});
    controller_ = controller;
    row_ = row;
    place_ = row->curPlace();
    listen(row_->requireRewardActionEvent, {this, &SkyRaceFinishRewardsProvider::onRequireRewardAction});
    if (defaultDescription) defaultDescription->setActive(false);
    updatePlacesObjects(placesWinDescriptions, place_);
    aboveChestsPlaceText->text = Text::format("# {0}", place_ + 1);
    aboveChestsPlaceText->node()->setActive(true);
}

void SkyRaceFinishRewardsProvider::updatePlacesObjects(const std::vector<Ref<SceneNode>>& objects,
                                                       int place) {
    for (int i = 0; i < int(objects.size()); ++i) objects[size_t(i)]->setActive(i == place);
}

void SkyRaceFinishRewardsProvider::onRequireRewardAction() {
    row_->requireRewardActionEvent.remove({this, &SkyRaceFinishRewardsProvider::onRequireRewardAction});
    isRunning_ = true;
    rewardActionStartedEvent.raise();
}

Steplet SkyRaceFinishRewardsProvider::giveChest() {
    if (!fakeRewardPopup->node()->isActive()) co_yield openChest();
    while (true) co_yield nullptr;
}

Steplet SkyRaceFinishRewardsProvider::openChest() {
    aboveChestsPlaceText->node()->setActive(true);
    animator->setTrigger("start");
    co_yield RealSeconds{double(delayBeforeChestsShow)};
    animator->setTrigger(Text::format("Idle{0}", place_));
    Awaited<> touch;
    for (auto& button : {chestsButtons[size_t(place_)], mainReceiveRewardButton}) button->onClick.add(touch);
    co_yield touch;
    aboveChestsPlaceText->node()->setActive(false);
    animator->setTrigger(Text::format("Open{0}", place_));
    AudioManager::instance()->soundController().play("packOpens");
    co_yield RealSeconds{double(delayBeforeFakePopup)};
    listen(fakeRewardPopup->closeButtonClickEvent,
           {this, &SkyRaceFinishRewardsProvider::onFakePopupCloseClick});
    fakeRewardPopup->setupFakePopup(controller_->rewardsController->getRewardByPlaceIndx(place_), place_,
                                    controller_->rewardClaim());
}

void SkyRaceFinishRewardsProvider::onFakePopupCloseClick() {
    fakeRewardPopup->closeButtonClickEvent.remove(
        {this, &SkyRaceFinishRewardsProvider::onFakePopupCloseClick});
    controller_->onRewardActionFinished();
    rewardActionFinishedEvent.raise();
}

}
