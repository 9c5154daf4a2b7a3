#include "live/events/episodes/EpisodesEvent.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/Reminders.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Log.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/IGameSceneLoader.h"

namespace game {

DESCRIBE(EpisodesEvent) {
    d.base<SinglePlayerEventWithLevelsPack>();
    d.field("rewardsForEpisodes", &EpisodesEvent::rewardsForEpisodes).tag("names", "products");
}

void EpisodesEvent::init() {
    SinglePlayerEventWithLevelsPack::init();
    episodeTimer_ = NotScriptletTimer::create();
    episodeTimer_->timeOutEvent().add({this, &EpisodesEvent::onTimer});
}

std::shared_ptr<ProductModel> EpisodesEvent::rewardOf(int episode) const {
    if (episode < 0 || episode >= episodesAmount()) return nullptr;
    return D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(
        rewardsForEpisodes[size_t(episode)]);
}

bool EpisodesEvent::isReadyToActivate() const {
    for (int i = 0; i < episodesAmount(); ++i)
        if (!rewardOf(i)) return false;
    return !rewardsForEpisodes.empty() && RuxaBaseSinglePlayerEvent::isReadyToActivate();
}

bool EpisodesEvent::startNewEvent() {
    eventStartDateTime_ = DateTimeProvider::now();
    completedEpisodes_.assign(rewardsForEpisodes.size(), false);
    tempProgress = 0;
    comesFromOwnLevel = false;
    setShownProgress(0);
    if (!SinglePlayerEventWithLevelsPack::startNewEvent()) return false;
    begin(0, eventStartDateTime_);
    specialAnimationValue_ = newAnimation;
    return true;
}

void EpisodesEvent::begin(int episode, DateTime opening) {
    auto now = DateTimeProvider::now();
    if (opening >= endDateTime()) opening = now; // else it would never open
    isCoolDown_ = episode > 0 && now < opening;
    episodeEnd_ = isCoolDown_ ? opening : endOf(now);
    if (episodeEnd_) episodeEnd_ = std::min(*episodeEnd_, endDateTime());
    episodeLength_ =
        episodeEnd_ ? int(std::chrono::ceil<std::chrono::seconds>(*episodeEnd_ - now).count()) : 0;
}

void EpisodesEvent::proceedToNewEpisode(bool isCompleted) {
    int next = currentEpisodeIndex() + 1;
    completedEpisodes_[size_t(next) - 1] = isCompleted;
    specialAnimationValue_ = (isCompleted ? completedAnimation : newAnimation) + next;
    begin(next, isCompleted ? openingOf(next) : DateTimeProvider::now());
}

bool EpisodesEvent::isEpisodeWon() const {
    return isActive() && unfinishedLevelsExists() && maxProgress() > 0 && levelsProgress() >= maxProgress();
}

bool EpisodesEvent::canBeWon(const LvlModel& own) const {
    if (isFinished()) return false;
    for (int i = 0; i < maxProgress(); ++i)
        if (auto level = levelsPack()->getLevelForEpisode(currentEpisodeIndex(), i);
            level && level->name() == own.name())
            return true;
    return false;
}

std::shared_ptr<ProductModel> EpisodesEvent::completeEpisode() {
    if (!isEpisodeWon()) return nullptr;
    int episode = currentEpisodeIndex(), before = levelsProgress();
    auto reward = currentReward();
    if (!reward) return nullptr; // it was taken out, and comes back with a later start
    proceedToNewEpisode(true);
    auto changes = progressChanges(0, {{episodeKey, episode + 1}, {shownKey, 0}});
    std::string gift = Text::format("{0}.{1}.{2}", name(), toText(run().from, "yyyy-MM-dd"), episode + 1);
    Claim claim{.id = gift, .mark = gift, .together = changes};
    bool isPaid = Claims::pay(*reward, claim);
    if (!isPaid && Claims::isPaid(claim.id)) // in this run, before the clock was set back
        PlayerWallet::apply(changes);
    else if (!isPaid)
        loadEventProgress(); // not now
    if (currentEpisodeIndex() != episode) {
        tellProgress(before);
        startTimer();
        somethingChangedEvent.raise();
    }
    return isPaid ? reward : nullptr;
}

void EpisodesEvent::onFirstMove() {
    tempProgress = std::max(0, levelsProgress());
    setLevelsProgress(0);
}

// Without a first move nothing was at stake.
void EpisodesEvent::onLevelWon() {
    setLevelsProgress(std::min(std::max(tempProgress, levelsProgress()) + 1, maxProgress()));
    tempProgress = 0;
    comesFromOwnLevel = true;
}

void EpisodesEvent::onLevelLost() {
    tempProgress = 0;
    comesFromOwnLevel = true;
}

UDModifications EpisodesEvent::whatItGave() const {
    UDModifications all;
    for (int i = 0; i < int(completedEpisodes_.size()); ++i)
        if (auto reward = completedEpisodes_[size_t(i)] ? rewardOf(i) : nullptr)
            std::ranges::copy(reward->applicableModifications(), std::back_inserter(all));
    return all;
}

void EpisodesEvent::resetSpecialAnimation() {
    if (std::exchange(specialAnimationValue_, 0)) saveEventProgress();
}

JSONNode EpisodesEvent::writeProgress() const {
    JSONNode json = JSONNode::parse(SinglePlayerEventWithLevelsPack::writeProgress().toString());
    JSONArray completed;
    for (bool isCompleted : completedEpisodes_) completed.add(JSONData(int(isCompleted)));
    json.add("eventStartDateTime", eventStartDateTime_);
    json.add("completed", completed);
    json.add("episodeEnd", episodeEnd_ ? toText(*episodeEnd_) : "");
    json.add("episodeLength", episodeLength_);
    json.add("isCoolDown", int(isCoolDown_));
    json.add("anim", specialAnimationValue_);
    return json;
}

std::vector<std::string> EpisodesEvent::runPrefs() const {
    auto prefs = SinglePlayerEventWithLevelsPack::runPrefs();
    prefs.push_back(key(shownKey));
    return prefs;
}

bool EpisodesEvent::loadEventProgress() {
    if (!SinglePlayerEventWithLevelsPack::loadEventProgress()) return false;
    auto start = parseDateTime(progress_["eventStartDateTime"].value());
    auto completed = progress_["completed"].childs();
    if (!start || completed.size() != rewardsForEpisodes.size()) {
        Log::error("The progress of " + name() + " can't be read; it begins anew");
        return false;
    }
    eventStartDateTime_ = *start;
    completedEpisodes_.clear();
    for (auto& one : completed) completedEpisodes_.push_back(one.asInt() != 0);
    episodeEnd_ = parseDateTime(progress_["episodeEnd"].value());
    episodeLength_ = progress_["episodeLength"].asInt();
    isCoolDown_ = progress_["isCoolDown"].asInt();
    specialAnimationValue_ = progress_["anim"].asInt();
    return true;
}

// Its icon finds the clock running.
void EpisodesEvent::onReallyActivated() {
    if (isActive()) startTimer();
    SinglePlayerEventWithLevelsPack::onReallyActivated();
}

void EpisodesEvent::planReminder() const {
    std::string reminder = name() + "_opens";
    if (!isCoolDown_ || !unfinishedLevelsExists()) return Reminders::cancel(reminder);
    auto until = std::chrono::duration_cast<std::chrono::seconds>(*episodeEnd_ - DateTimeProvider::now());
    Reminders::plan(reminder, until.count(), secondsToEnd());
}

void EpisodesEvent::startTimer() {
    episodeTimer_->endCount();
    planReminder();
    if (!episodeEnd_ || !unfinishedLevelsExists()) return;
    auto left = *episodeEnd_ - DateTimeProvider::now();
    episodeTimer_->beginCount(double(std::chrono::ceil<std::chrono::seconds>(left).count()));
}

// It counts whole seconds of the clock, and an end that lies between two may be still ahead.
void EpisodesEvent::onTimer(ITimer*) {
    if (episodeEnd_ && DateTimeProvider::now() < *episodeEnd_) return startTimer();
    updateEpisode();
}

void EpisodesEvent::followClock() {
    SinglePlayerEventWithLevelsPack::followClock();
    auto latest = DateTimeProvider::now() + std::chrono::seconds(episodeLength_);
    if (episodeEnd_ && StoredMoment::correct(*episodeEnd_, latest)) saveEventProgress();
    if (isReallyActivated()) startTimer();
}

// A wait is over, or an episode was missed, which none is whose time ends with the feast. That waits for the island: what was
// begun in time counts, also while its level is still loading.
void EpisodesEvent::updateEpisode() {
    auto now = DateTimeProvider::now();
    if (!isReallyActivated() || isFinished() || !unfinishedLevelsExists() || isEpisodeWon() || !episodeEnd_ ||
        now < *episodeEnd_ || *episodeEnd_ >= endDateTime() ||
        SceneLoaderManager::activeSceneType() != SceneType::Lobby || D::i<IGameSceneLoader>()->isLoading())
        return;
    if (isCoolDown_) {
        begin(currentEpisodeIndex(), now);
        specialAnimationValue_ = newAnimation;
        saveEventProgress();
    } else {
        int before = levelsProgress(), next = currentEpisodeIndex() + 1;
        proceedToNewEpisode(false);
        PlayerWallet::apply(progressChanges(0, {{episodeKey, next}, {shownKey, 0}}));
        tellProgress(before);
    }
    startTimer();
    somethingChangedEvent.raise();
    addSafeIdleScenario(
        LobbyTurn::Begins, [this](Action<> done) { openEventPopup(mainPopupName, std::move(done)); },
        [this] {
            return specialAnimationValue_ >= newAnimation && !isFinished() && unfinishedLevelsExists();
        });
}

void EpisodesEvent::onSceneChanged() {
    updateEpisode();
    SinglePlayerEventWithLevelsPack::onSceneChanged();
}

bool EpisodesEvent::deactivate() {
    if (isFinished() && isEpisodeWon() && !currentReward()) return false;
    episodeTimer_->endCount();
    if (!SinglePlayerEventWithLevelsPack::deactivate()) return false;
    planReminder();
    return true;
}

// Its window shows what the last level has changed, and gives the gift.
void EpisodesEvent::showProgress(Action<> done) {
    bool isDue = std::exchange(comesFromOwnLevel, false) || isEpisodeWon();
    if (isFinished() || !isDue) return done();
    payWhatIsDue(std::move(done));
}

void EpisodesEvent::payWhatIsDue(Action<> done) {
    if (isFinished() && !isEpisodeWon()) return done();
    openEventPopup(mainPopupName, {this, [this, done] {
                                       completeEpisode(); // its window couldn't open
                                       done();
                                   }});
}

void EpisodesEvent::debugSetProgress(int progress) {
    int length = std::max(1, maxProgress());
    setCurrentEpisodeIndex(std::min(progress / length, episodesAmount()));
    for (int i = 0; i < episodesAmount(); ++i) completedEpisodes_[size_t(i)] = i < currentEpisodeIndex();
    begin(0, DateTimeProvider::now());
    specialAnimationValue_ = 0;
    setShownProgress(progress % length);
    setLevelsProgress(progress % length);
    saveEventProgress();
    startTimer();
}

}
