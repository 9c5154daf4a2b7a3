#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SinglePlayerEventWithLevelsPack) {
    d.base<SinglePlayerEventWithSubTargets>();
    d.field("levels", &SinglePlayerEventWithLevelsPack::levels);
}

void SinglePlayerEventWithLevelsPack::init() {
    if (levels.fullPath.empty()) levels = {"", BundledLevelsPack::path, name()};
    SinglePlayerEventWithSubTargets::init();
}

bool SinglePlayerEventWithLevelsPack::deactivate() {
    if (!SinglePlayerEventWithSubTargets::deactivate()) return false;
    levelsPack_ = nullptr;
    return true;
}

bool SinglePlayerEventWithLevelsPack::startNewEvent() {
    setCurrentEpisodeIndex(0);
    return SinglePlayerEventWithSubTargets::startNewEvent();
}

std::vector<std::string> SinglePlayerEventWithLevelsPack::runPrefs() const {
    auto prefs = SinglePlayerEventWithSubTargets::runPrefs();
    prefs.push_back(key(episodeKey));
    return prefs;
}

void SinglePlayerEventWithLevelsPack::prepare() {
    if (!isActive() || unpacking_) return;
    unpacking_ = CommonAssetBundleManager::instance()->loadAssetFromBundle<BundledLevelsPack>(levels);
    if (!unpacking_) {
        DebugConsole::log("Can't load levelsPack from " + levels.toString(), LogType::Error);
        return onUnpacked(false);
    }
    unpacking_->onUnpackComplete.add({this, &SinglePlayerEventWithLevelsPack::onUnpacked});
    unpacking_->unpackAsync();
}

// Without levels what was reached is paid, and the event ends.
void SinglePlayerEventWithLevelsPack::onUnpacked(bool isSuccess) {
    if (unpacking_) unpacking_->onUnpackComplete.remove({this, &SinglePlayerEventWithLevelsPack::onUnpacked});
    auto pack = std::exchange(unpacking_, nullptr);
    if (isSuccess) levelsPack_ = pack;
    onReallyActivated();
    if (!isSuccess && isActive() && !isFinished()) onTimeout();
}

bool SinglePlayerEventWithLevelsPack::unfinishedLevelsExists() const {
    return levelsPack_ && currentEpisodeIndex() < levelsPack_->episodesAmount();
}

std::shared_ptr<LvlModel> SinglePlayerEventWithLevelsPack::currentLevel() const {
    return levelsPack_ && levelsProgress() >= 0 && levelsProgress() < maxProgress()
               ? levelsPack_->getLevelForEpisode(currentEpisodeIndex(), levelsProgress())
               : nullptr;
}

void SinglePlayerEventWithLevelsPack::runNextLevel() {
    if (auto level = currentLevel())
        D::i<IPopupManager>()->openPopup(LevelTargetsPopup::blueprintName,
                                         {.opened = LevelTargetsPopup::level(level)});
}

int SinglePlayerEventWithLevelsPack::maxProgress() const {
    return levelsPack_ ? levelsPack_->getAmountLevelsInEpisode()
                       : SinglePlayerEventWithSubTargets::maxProgress();
}

bool SinglePlayerEventWithLevelsPack::isTargetLevel(const LvlModel& level) const {
    return levelsPack_ &&
           std::ranges::any_of(levelsPack_->levels(), [&](auto& own) { return own->name() == level.name(); });
}

}
