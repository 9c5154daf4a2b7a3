#include "live/events/framework/SinglePlayerEventWithSubTargets.h"

#include "core/registry/ComponentProvider.h"
#include "lobby/panels/PopupRewardObject.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SinglePlayerEventWithSubTargets) {
    d.base<RuxaBaseSinglePlayerEvent>();
    d.field("subRewards", &SinglePlayerEventWithSubTargets::subRewards);
}

bool SinglePlayerEventWithSubTargets::isReadyToActivate() const {
    return !subRewards.empty() && RuxaBaseSinglePlayerEvent::isReadyToActivate();
}

std::vector<std::string> SinglePlayerEventWithSubTargets::whyIsNotReadyLog() const {
    auto reasons = RuxaBaseSinglePlayerEvent::whyIsNotReadyLog();
    for (auto& reward : subRewards)
        if (!reward.product()) reasons.push_back("Product " + reward.productName + " doesn't exist.");
    return reasons;
}

bool SinglePlayerEventWithSubTargets::startNewEvent() {
    setIntUserDataValue(lastRewardedKey, -1);
    return RuxaBaseSinglePlayerEvent::startNewEvent();
}

std::vector<std::string> SinglePlayerEventWithSubTargets::runPrefs() const {
    auto prefs = RuxaBaseSinglePlayerEvent::runPrefs();
    prefs.push_back(key(lastRewardedKey));
    return prefs;
}

// The game may have ended between the last reward and the end of the run.
void SinglePlayerEventWithSubTargets::onReallyActivated() {
    RuxaBaseSinglePlayerEvent::onReallyActivated();
    if (isReallyActivated() && !isFinished() && lastRewardedLevel() == maxProgress()) onAllWon();
}

// A product that was taken out while the game runs comes back with a later start.
const RewardSettings* SinglePlayerEventWithSubTargets::dueReward() const {
    auto reward = nextReward();
    return reward && reward->product() ? reward : nullptr;
}

bool SinglePlayerEventWithSubTargets::deactivate() {
    if (isFinished() && nextReward() && !dueReward()) return false;
    return RuxaBaseSinglePlayerEvent::deactivate();
}

const RewardSettings* SinglePlayerEventWithSubTargets::nextReward() const {
    int paid = lastRewardedLevel(), reached = levelsProgress();
    for (auto& reward : subRewards)
        if (reward.levelProgress > paid && reward.levelProgress <= reached) return &reward;
    return nullptr;
}

bool SinglePlayerEventWithSubTargets::receiveCurrentReward() {
    auto reward = dueReward();
    if (!reward) return false;
    Claim claim{.mark = rewardMark(reward->levelProgress),
                .together = progressChanges(levelsProgress(), {{lastRewardedKey, reward->levelProgress}})};
    if (!Claims::pay(*reward->product(), claim)) return false;
    if (reward->levelProgress == maxProgress() && !isFinished()) onAllWon();
    return true;
}

void SinglePlayerEventWithSubTargets::showCurrentReward(const Ref<SceneNode>& blueprint, Action<> onHidden) {
    auto screen = D::i<IPopupParentProvider>();
    if (!needToReward() || !blueprint || !screen || !screen->popupParent()) return onHidden();
    auto reward = PopupRewardObject::create(blueprint, screen->popupParent(), dueReward()->product());
    if (receiveCurrentReward()) return reward->show(std::move(onHidden));
    destroy(reward->node());
    onHidden();
}

UDModifications SinglePlayerEventWithSubTargets::whatItGave() const {
    UDModifications all;
    for (auto& reward : subRewards)
        if (auto product = reward.levelProgress <= lastRewardedLevel() ? reward.product() : nullptr)
            std::ranges::copy(product->applicableModifications(), std::back_inserter(all));
    return all;
}

void SinglePlayerEventWithSubTargets::showProgress(Action<> done) {
    if (!needToReward()) return doNonRewardAction(std::move(done));
    payWhatIsDue(std::move(done));
}

void SinglePlayerEventWithSubTargets::payWhatIsDue(Action<> done) {
    auto reward = dueReward();
    if (!reward) return done();
    openRewardPopup({this, [this, done, mark = reward->levelProgress] {
                         if (lastRewardedLevel() < mark) receiveCurrentReward(); // its window couldn't open
                         if (lastRewardedLevel() < mark) return done();          // nor could it be paid
                         payWhatIsDue(done);
                     }});
}

void SinglePlayerEventWithSubTargets::payUnseen() {
    while (receiveCurrentReward()) {
    }
}

void SinglePlayerEventWithSubTargets::openRewardPopup(Action<> onClosed) {
    openEventPopup(winEventPopupName, std::move(onClosed));
}

void SinglePlayerEventWithSubTargets::debugSetProgress(int progress) {
    setIntUserDataValue(lastRewardedKey, progress);
    setLevelsProgress(progress);
}

}
