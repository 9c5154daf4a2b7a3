/*
 * Runs a list of things to do one after the other: levelsProgress() is the index of the current
 * one, and countKey in progress_ holds how much of it is done. Starting and loading both go
 * through takeSettings(), which builds the targets and rewards from the settings kept in the run.
 * collectLevel() and loseLevel() change the count and nextStage() moves on. Rewards are paid apart
 * from that, as one sum, by payWhatIsDue() and dueRewards().
 */
#include "live/events/cascade/CascadeSinglePlayerEvent.h"

#include "core/i18n/Localization.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Log.h"
#include "live/events/framework/SummedGoods.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(CascadeSinglePlayerEvent) {
    d.base<SinglePlayerEventWithSubTargets>();
    d.field("eventNameOnPopups", &CascadeSinglePlayerEvent::eventNameOnPopups);
    d.field("eventLocalizationKeyOnPopups", &CascadeSinglePlayerEvent::eventLocalizationKeyOnPopups);
    d.field("oneTime", &CascadeSinglePlayerEvent::oneTime);
    d.field("baseOneTimeEventName", &CascadeSinglePlayerEvent::baseOneTimeEventName);
    d.field("cascadeTutorPopup", &CascadeSinglePlayerEvent::cascadeTutorPopup).tag("names", "popups");
}

std::vector<TargetSettings> CascadeSinglePlayerEvent::readSettings(const JSONNode& settings) {
    std::vector<TargetSettings> targets;
    // The size before each insertion becomes the stage, so stages count from 0 in the order of the
    // settings. A BadValue from a faulty entry passes through to the caller.
    for (auto& one : settings.childs()) targets.emplace_back(int(targets.size()), one);
    return targets;
}

std::vector<std::string> CascadeSinglePlayerEvent::whyIsNotReadyLog() const {
    auto reasons = SinglePlayerEventWithSubTargets::whyIsNotReadyLog();
    if (levelsProgress() >= 0) return reasons; // a run that has begun goes on
    // deactivate() stores 1 under this key; the default of -1 stands for a list that has not ended
    // yet.
    if (oneTime && getIntUserDataValue(completedKey, -1) > 0)
        reasons.push_back("Ивент уже запускался у этого юзера");
    if (!baseOneTimeEventName.empty() &&
        D::i<IPersistentPrefs>()->getInt(baseOneTimeEventName + completedKey, -1) < 0)
        reasons.push_back("Дефолтный ивент не пройден");
    constexpr int longest = 7 * TimeUtils::daySeconds; // of an interval
    int64_t until = StoredMoment::unixTime(name() + doNotActivateUntilKey, longest);
    if (until > TimeUtils::getUnixTimeStamp())
        reasons.push_back("Этот эвент уже пройден в этом интервале (до " +
                          TimeUtils::dateTimeToMySQLString(TimeUtils::unixTimeStamp2DateTime(until)) + ")");
    return reasons;
}

// Reads the settings on trial before a run begins. An empty list, a thing with nothing to do or an
// unknown product ends in false instead of an exception. isBroken_ keeps it to one log entry for
// each object, and is mutable because the method is const.
bool CascadeSinglePlayerEvent::isReadyToActivate() const {
    try {
        auto targets = readSettings(runParameters().toJson("settings"));
        if (targets.empty()) throw Error("there is nothing on it");
        for (auto& target : targets)
            if (!RewardSettings{0, target.reward}.product())
                throw Error("there is no product " + target.reward);
        return RuxaBaseSinglePlayerEvent::isReadyToActivate();
    } catch (const std::exception& e) {
        if (!std::exchange(isBroken_, true)) Log::exception(e, name() + " can't begin");
        return false;
    }
}

bool CascadeSinglePlayerEvent::startNewEvent() {
    if (!SinglePlayerEventWithSubTargets::startNewEvent()) return false;
    progress_.add(countKey, JSONNode("0"));
    // The end is kept in the run, so that deactivate() can read it back from there.
    progress_.add(intervalEndKey, JSONNode(toText(endDateTime())));
    setIntUserDataValue(tutorKey, -1);
    // Without this reset the popup would take things of the new list as stamped, up to the number
    // left by the old one.
    setIntUserDataValue(stampedKey, 0);
    newScores = 0;
    return takeSettings();
}

bool CascadeSinglePlayerEvent::loadEventProgress() {
    // The base has to load progress_ before takeSettings() reads it, and the order of the
    // condition ensures that.
    if (!SinglePlayerEventWithSubTargets::loadEventProgress() || !takeSettings()) return false;
    // The shared count is looked up under the key of the current stage, "count2" for stage 2, so
    // what was gathered for another thing can't be taken for this one.
    int count = sharedAmount(countOf(storedLevels(run())), stageProgress());
    progress_.add(countKey, JSONNode(Text::toText(count)));
    return true;
}

std::vector<std::string> CascadeSinglePlayerEvent::runPrefs() const {
    auto prefs = SinglePlayerEventWithSubTargets::runPrefs();
    for (auto* suffix : {tutorKey, stampedKey}) prefs.push_back(key(suffix));
    return prefs;
}

// Each thing on the list has a count of its own.
std::string CascadeSinglePlayerEvent::countOf(int stage) { return countKey + Text::toText(stage); }

SharedRun::Amounts CascadeSinglePlayerEvent::amounts(int levelsProgress) const {
    auto amounts = SinglePlayerEventWithSubTargets::amounts(levelsProgress);
    // The argument only chooses the key; the value is the count stored at the moment.
    amounts[countOf(levelsProgress)] = stageProgress();
    return amounts;
}

bool CascadeSinglePlayerEvent::takeSettings() {
    targetSettings_ = readSettings(progress_["settings"]);
    subRewards.clear();
    // Stages count from 0 but reward levels from 1, because a reward is due once its thing is
    // done: that of stage 0 at levelsProgress() 1. An empty list or a missing product gives false
    // below, and then the run neither starts nor loads.
    for (auto& target : targetSettings_) subRewards.push_back({target.stage + 1, target.reward});
    return !subRewards.empty() &&
           std::ranges::all_of(subRewards, [](auto& reward) { return bool(reward.product()); });
}

int CascadeSinglePlayerEvent::ownDuration() const { return progress_["duration"].asInt(); }

// Gives null past the end, as when all is done. The pointer leads into targetSettings_ and must
// not be kept over another takeSettings().
const TargetSettings* CascadeSinglePlayerEvent::targets(int stage) const {
    size_t index = size_t(stage < 0 ? levelsProgress() : stage);
    return index < targetSettings_.size() ? &targetSettings_[index] : nullptr;
}

std::string CascadeSinglePlayerEvent::stageTargets() const {
    auto* target = targets();
    return target ? target->stageTarget.value_or("") : "";
}

int CascadeSinglePlayerEvent::stageProgress() const { return progress_[countKey].asInt(); }

void CascadeSinglePlayerEvent::setStageProgress(int progress) {
    progress_.add(countKey, JSONNode(Text::toText(progress)));
    saveEventProgress();
    // Raised last, so listeners find the new count in place.
    stageProgressChanged.raise();
}

bool CascadeSinglePlayerEvent::stageCompleted() const {
    auto* target = targets();
    return target && stageProgress() >= target->totalCount;
}

// What is too much counts for the next thing, if that is the same.
void CascadeSinglePlayerEvent::nextStage() {
    auto* done = targets();
    int surplus = stageProgress() - done->totalCount;
    setLevelsProgress(levelsProgress() + 1);
    auto* next = targets();
    setStageProgress(next && next->stageTarget == done->stageTarget && next->type == done->type ? surplus
                                                                                                : 0);
}

std::shared_ptr<ProductModel> CascadeSinglePlayerEvent::finalReward() const {
    return subRewards.empty() ? nullptr : subRewards.back().product();
}

void CascadeSinglePlayerEvent::collectLevel(const std::map<std::string, int>& bursts) {
    auto* target = targets();
    if (!target || isFinished()) return;
    // The win itself is worth 1 for won levels and streaks and 0 for blocks. Bursts add nothing to
    // the first two, as their list of views is empty.
    int gained = target->type != CascadeTargetTypes::el;
    for (auto& [view, amount] : bursts)
        if (target->counts(view)) gained += amount;
    newScores += gained;
    // One level may complete several things: 55 redBlock against 40 and then 10 closes both and
    // leaves 5 for a third of the same kind. The loop ends because each total is above zero and
    // stageCompleted() is false when no thing is left.
    setStageProgress(stageProgress() + gained);
    while (stageCompleted()) nextStage();
}

void CascadeSinglePlayerEvent::loseLevel() {
    auto* target = targets();
    // A loss breaks only a streak; counts of blocks and won levels stay. At zero there is nothing
    // to store or to announce.
    if (target && !isFinished() && target->type == CascadeTargetTypes::streak && stageProgress() > 0)
        setStageProgress(0);
}

void CascadeSinglePlayerEvent::showProgressExternal() {
    // A due reward goes first; payWhatIsDue() then opens the list itself if something is still to
    // be done.
    if (needToReward())
        payWhatIsDue({});
    else
        openMainPopup();
}

void CascadeSinglePlayerEvent::showStart(Action<> done) {
    Action<> openList{this, [this, done] { openEventPopup(mainPopupName, done); }};
    if (cascadeTutorPopup.empty() || isTutorialShowed(tutorKey)) return openList();
    // Marked before the window is asked for, so the explanation doesn't come again if it is
    // interrupted.
    setTutorialShowedValue(tutorKey, true);
    openEventPopup(cascadeTutorPopup, openList);
}

// `start` is left out and `end` is included: 1 and 3 join the rewards of levels 2 and 3. A reward
// without a product adds nothing.
std::shared_ptr<ProductModel> CascadeSinglePlayerEvent::makeFakeProduct(int start, int end) const {
    UDModifications all;
    for (auto& reward : subRewards)
        if (auto goods =
                reward.levelProgress > start && reward.levelProgress <= end ? reward.product() : nullptr)
            std::ranges::copy(goods->applicableModifications(), std::back_inserter(all));
    auto product = std::make_shared<ProductModel>(-1, "cascadeFakeProduct");
    product->setModifications(summedGoods(all));
    return product;
}

// All that was done since the last reward is one, and then the list shows what comes next.
void CascadeSinglePlayerEvent::payWhatIsDue(Action<> done) {
    if (!needToReward()) return done();
    openRewardPopup({this, [this, done] {
                         if (needToReward()) return done(); // it can't be paid now
                         // This may call onAllWon(), so whether the list is still to be shown is
                         // checked only afterwards.
                         onRewardsReceived();
                         if (levelsProgress() < maxProgress() && !isFinished())
                             openEventPopup(mainPopupName, done);
                         else
                             done();
                     }});
}

// Walks the rewards in order and stops at the first that is not earned or has no product. With
// level 1 rewarded, 4 things done and no product at level 4, `reached` becomes 3 and the sum
// covers levels 2 and 3. The mark and the stored lastRewardedKey use the same `reached`, so the
// record matches what is paid.
auto CascadeSinglePlayerEvent::dueRewards() const -> std::pair<std::shared_ptr<ProductModel>, Claim> {
    int reached = lastRewardedLevel();
    for (auto& reward : subRewards) {
        if (reward.levelProgress > levelsProgress()) break;
        if (reward.levelProgress <= reached) continue;
        if (!reward.product()) break; // it waits, and so do those behind it
        reached = reward.levelProgress;
    }
    return {makeFakeProduct(lastRewardedLevel(), reached),
            {.mark = rewardMark(reached),
             .together = progressChanges(levelsProgress(), {{lastRewardedKey, reached}})}};
}

void CascadeSinglePlayerEvent::payUnseen() {
    if (!needToReward()) return;
    auto [product, claim] = dueRewards();
    Claims::pay(*product, claim);
}

void CascadeSinglePlayerEvent::openRewardPopup(Action<> onClosed) {
    auto popups = D::i<IPopupManager>();
    // Serves when there is no popup manager, no name of a window, or the opening is aborted. Its
    // text argument is ignored and is there to fit `aborted`.
    auto withoutWindow = [this, onClosed](std::string) {
        payUnseen();
        onClosed();
    };
    if (!popups || winEventPopupName.empty()) return withoutWindow("");
    auto open = [this](const Ref<Popup>& popup) {
        // Worked out when the window opens, not when it is asked for, so the sum fits the progress
        // of that moment. The popup gets the claim along with the product; this path makes no
        // payment itself.
        auto [product, claim] = dueRewards();
        popup->objectiveInit({Value(product), Value(claim), Value(Localization::get("list"))});
    };
    popups->openPopup(winEventPopupName, {.opened = {this, open},
                                          .closed = {this, [onClosed](Ref<Popup>) { onClosed(); }},
                                          .aborted = {this, withoutWindow}});
}

void CascadeSinglePlayerEvent::onRewardsReceived() {
    newScores = 0;
    onRewardRecieved.raise(this);
    // A reward held back for lack of a product keeps lastRewardedLevel() below maxProgress(), and
    // the list is then not yet won.
    if (lastRewardedLevel() == maxProgress() && !isFinished()) onAllWon();
}

bool CascadeSinglePlayerEvent::deactivate() {
    // Read before the base method ends the run to which progress_ belongs. If no date can be
    // parsed, the stored limit stays as it was.
    auto intervalEnd = parseDateTime(progress_[intervalEndKey].value());
    setIntUserDataValue(completedKey, 1);
    if (intervalEnd)
        setRunValue(key(doNotActivateUntilKey),
                    Text::toText(TimeUtils::dateTime2UnixTimeStamp(*intervalEnd)));
    setIntUserDataValue(tutorKey, -1);
    return SinglePlayerEventWithSubTargets::deactivate();
}

// So many things more are done, and their rewards are due.
void CascadeSinglePlayerEvent::debugSetProgress(int progress) {
    if (!isOnIsland()) return;
    // Capped at the length of the list: 3 of 5 done and 4 more asked for gives 5.
    setLevelsProgress(std::min(levelsProgress() + progress, maxProgress()));
    // What was gathered for the thing left behind must not count for the new one.
    setStageProgress(0);
    markStartShown();
}

}
