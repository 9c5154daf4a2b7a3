/*
 * Builds a container for each stop and plays the boat's way from the progress shown last to the
 * present one. objectiveInit lays out the stops, onStart shows the old progress, and
 * onPopupAppeared runs updatePopup, which leads through the lesson to sail. Taps go from
 * onRewardClicked to takeReward or showBlob. Popups that a taken gift brings wait in next_ until
 * openNext opens them. The longer steps run under keepBusy, during which taps on gifts are
 * ignored.
 */
#include "live/events/battlepass/BattlePassEventMainPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Awaited.h"
#include "lobby/panels/PopupRewardObject.h"
#include "ui/sound/AudioManager.h"

namespace game {

static constexpr double sailingTime = 1.2; // seconds from a stop to the next

DESCRIBE(BattlePassEventMainPopup) {
    using P = BattlePassEventMainPopup;
    d.base<SinglePlayerEventMainPopup>();
    d.field("stageContainerTemplate", &P::stageContainerTemplate);
    d.field("focusUpdateController", &P::focusUpdateController);
    d.field("tweenStep", &P::tweenStep);
    d.field("goldTicketObjects", &P::goldTicketObjects);
    d.field("blob", &P::blob);
    d.field("rewardBlueprint", &P::rewardBlueprint);
    d.field("hintController", &P::hintController);
    d.field("ticketPopupName", &P::ticketPopupName).tag("names", "popups");
    d.field("infoPopupName", &P::infoPopupName).tag("names", "popups");
    d.field("newAvatarPopupName", &P::newAvatarPopupName).tag("names", "popups");
    d.call("OnTicketClick", &P::buyTicket);
}

void BattlePassEventMainPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    event_ = singleEvent().as<RuxaBattlePassEvent>();
    if (!event_) return;
    // One more than the stages: with 30 of them there are containers 0 to 30, where 0 is the
    // harbour. Each one's place in rewardContainers_ equals its index, which sail, takeReward and
    // showBlob rely on.
    for (int i = 0; i <= event_->stagesCount(); ++i) {
        auto node = instantiate(stageContainerTemplate->node(), stageContainerTemplate->node()->parent());
        auto container = node->get<BattlePassPopupRewardViewContainer>();
        container->init(event_, i);
        container->rewardClicked.add({this, &BattlePassEventMainPopup::onRewardClicked});
        rewardContainers_.push_back(container);
        node->setActive(true);
        place(container);
    }
    if (hintController) hintController->setup(event_);
    listen(event_->goldenTicketBought, {this, &BattlePassEventMainPopup::updateAll});
    listen(event_->popupShouldBeClosedEvent, {this, &BattlePassEventMainPopup::closeSoon});
    updateAll();
    focusOn(event_->currentStageIndex(), 0);
}

void BattlePassEventMainPopup::onStart() {
    SinglePlayerEventMainPopup::onStart();
    // The old progress, not the present one, so that sail has a way to show.
    if (event_) showMiles(event_->lastShowedProgress());
}

void BattlePassEventMainPopup::place(const Ref<BattlePassPopupRewardViewContainer>& container) {
    // With a tweenStep of 200, container 0 stands at -100 and container 3 at -700.
    container->node()->get<UiRect>()->setAnchoredPosition(
        {0, -tweenStep * (float(container->index()) + 0.5f)});
}

void BattlePassEventMainPopup::focusOn(int stage, double seconds) {
    // Of 12 stages, stage 3 gives 0.25 and so a focus of 0.75; stage 0 gives 1 and the last one 0.
    // No stages count as 0, which avoids the division by zero.
    float share = event_->stagesCount() ? float(stage) / float(event_->stagesCount()) : 0;
    focusUpdateController->updateFocus({0, 1 - share}, seconds);
}

void BattlePassEventMainPopup::updateAll() {
    goldTicketObjects.setStatus(event_->isGoldStatus());
    // Comes after setStatus, which may switch the offers on again.
    if (!event_->isWorthSailing())
        for (auto& offer : goldTicketObjects.offObjects) offer->setActive(false);
    for (auto& container : rewardContainers_) container->updateContainer();
}

float BattlePassEventMainPopup::boatAt(int miles) const {
    // Stage 2 with 30 of 120 miles gives 2.25. maxProgress must not be 0 here.
    return float(event_->currentStageIndex()) + float(miles) / float(event_->maxProgress());
}

void BattlePassEventMainPopup::showMiles(int miles) {
    bool isThere = event_->isAllStagesCompleted();
    pbController->setMaxValue(event_->maxProgress());
    pbController->setCurrentAbsoluteValue(isThere ? 1 : miles);
    progressLabel->text = isThere ? Localization::get("completed")
                                  : Text::toText(miles) + "/" + Text::toText(event_->maxProgress());
    showBoat(boatAt(miles), 0);
}

void BattlePassEventMainPopup::onPopupAppeared() {
    SinglePlayerEventMainPopup::onPopupAppeared();
    if (event_) keepBusy(updatePopup());
}

// After the window of the ticket, or the one of a gift.
void BattlePassEventMainPopup::onResume(PopupState previous) {
    SinglePlayerEventMainPopup::onResume(previous);
    if (event_) updateAll();
}

// The lesson ends with the harbour's gift.
Steplet BattlePassEventMainPopup::updatePopup() {
    // If popups were waiting, they come first, and both lesson and sailing are left out this time.
    if (openNext()) co_return;
    if (!event_->isTutorCompleted() && hintController) {
        if (event_->isRewardReceived(0, false)) // after an earlier lesson was left
            event_->setTutorialShowedValue(BattlePassEvent::tutorName, true);
        hintController->run();
        while (hintController->isTutorialRunned()) co_yield nullptr;
        // The lesson may have scrolled the chart, so one that was left leads back to the present
        // stage.
        if (hintController->isLeft()) focusOn(event_->currentStageIndex(), sailingTime);
        // The free gift of stop 0 is taken without a tap, and the boat sails only after takeReward
        // has ended.
        if (event_->isTutorCompleted() && event_->rewardCanBeReceived(0, false))
            co_yield takeReward(0, false);
    }
    co_yield sail();
    if (event_->isFinished()) closeSoon();
}

// Where no IUILocker is registered, an empty Lock is returned and the callers go on as usual.
static Lock lockScreen() { return D::i<IUILocker>() ? D::i<IUILocker>()->lockGui() : Lock(); }

Steplet BattlePassEventMainPopup::sail() {
    // The lock is a local of the steplet, so it lasts through each co_yield until sail ends.
    Lock screen = lockScreen();
    int shown = event_->lastShowedProgress();
    // With 20 miles shown, a levelsProgress of 130 and a maxProgress of 100, the bar fills from 20
    // to 100, the stage is completed, and the next pass begins at 0 with what the event counts by
    // then. Several stages can pass in one go. The loop ends only if completeStage moves the event
    // on.
    while (!event_->isAllStagesCompleted()) {
        int now = std::min(event_->levelsProgress(), event_->maxProgress());
        if (now > shown) {
            pbController->animateInAbsoluteValues(shown, now);
            progressLabel->text = Text::toText(now) + "/" + Text::toText(event_->maxProgress());
            showBoat(boatAt(now), pbController->animationTime);
            co_yield RealSeconds{pbController->animationTime};
        }
        if (!event_->needToCompleteStage()) break;
        AudioManager::instance()->soundController().play("voyage_stop");
        event_->completeStage();
        shown = 0;
        // Looked up after completeStage, so that the index is that of the stop just reached. The
        // additional container gives the last stop a place too.
        auto& stop = rewardContainers_[size_t(event_->currentStageIndex())];
        stop->updateContainer();
        Tween::scale(stop->stop->parent(), 1, 0.4).from(1.3f).ease(Ease::OutBack).realTime();
        focusOn(event_->currentStageIndex(), sailingTime);
        showBoat(boatAt(0), sailingTime);
        co_yield RealSeconds{sailingTime};
        showMiles(0);
    }
    // The next opening starts from this value, in onStart as well as here.
    event_->setLastShowedProgress(event_->levelsProgress());
    showMiles(event_->levelsProgress());
}

void BattlePassEventMainPopup::onRewardClicked(int index, bool isGold) {
    // While a gift is being taken or the boat sails, a tap must not start a second steplet.
    if (isBusy()) return;
    blob->hide();
    // A gift that was already taken matches neither case, so a tap on it just hides the blob.
    if (event_->rewardCanBeReceived(index, isGold))
        keepBusy(takeReward(index, isGold));
    else if (!event_->isRewardReceived(index, isGold))
        showBlob(index, isGold);
}

Steplet BattlePassEventMainPopup::takeReward(int index, bool isGold) {
    Lock screen = lockScreen();
    auto& container = rewardContainers_[size_t(index)];
    auto& view = container->viewOf(isGold);
    // Made before the event pays out, while the view still has the product to show. If
    // receiveReward refuses, the picture is destroyed and nothing else has changed.
    auto reward = PopupRewardObject::create(rewardBlueprint, node(), view->product());
    if (!event_->receiveReward(index, isGold)) {
        destroy(reward->node());
        co_return;
    }
    container->updateContainer();
    bool isFace = !isGold && index == event_->avatarLevel() && event_->isNewFace();
    // The order matters: openNext opens the names as they were added, so the new avatar comes
    // before the end of the event.
    if (isFace) next_.push_back(newAvatarPopupName);
    if (event_->isAllRewardsReceived()) next_.push_back(event_->loseEventPopupName);
    if (event_->isAllRewardsReceived() || event_->isFinished()) closeSoon(); // nothing more to come here for
    Awaited<> end;
    reward->show(end, SceneNode::create("Place", node()));
    // Resumes when the reward object reports its end, so the queued popups do not cover the gift.
    co_yield end;
    openNext();
}

bool BattlePassEventMainPopup::openNext() {
    // next_ is emptied before the first popup opens, so a call that comes back here meanwhile
    // cannot open the same names twice.
    auto names = std::exchange(next_, {});
    for (auto& name : names) openCustomPopupByName(name);
    return !names.empty();
}

// Who is to come to the island can be looked at.
void BattlePassEventMainPopup::showBlob(int index, bool isGold) {
    auto product = rewardContainers_[size_t(index)]->viewOf(isGold)->product();
    bool isAlive = isGold && index == event_->isoAliveLevel(),
         isThing = isGold && index == event_->isoObjectLevel();
    bool isFace = !isGold && index == event_->avatarLevel();
    // The first match wins. An isoAliveName of "Fox" on the gold side of its level gives
    // "battlePassFoxBlobText"; the same index on the free side falls through to the avatar or the
    // plain text.
    std::string key = isAlive   ? "battlePass" + event_->isoAliveName() + "BlobText"
                      : isThing ? "battlePass" + event_->isoObjectName() + "BlobText"
                      : isFace  ? "battlePassAvatarBlobText"
                      : isGold  ? "battlePassGoldBlobText"
                                : "battlePassBlobText";
    Action<> action, look = {this, [this] {
                                 closePopup();
                                 event_->showIsoAlivePreview();
                             }};
    // The look comes first, even without the ticket. For other gold gifts the action sells the
    // ticket, if it is missing and the voyage is still worth it; in the remaining cases the action
    // stays empty.
    if (isAlive)
        action = look;
    else if (isGold && !event_->isGoldStatus() && event_->isWorthSailing())
        action = {this, &BattlePassEventMainPopup::buyTicket};
    blob->node()->setPosition(rewardContainers_[size_t(index)]->node()->position());
    blob->init(Text::format(Localization::get(key), index), product->modifications(),
               Localization::get(isAlive ? "bp_look" : "more_info"), action);
}

}
