#include "live/events/skyrace/SkyRaceBaseViewController.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(SkyRaceBaseViewController) {
    d.base<Scriptlet>();
    d.field("userViewTemplate", &SkyRaceBaseViewController::userViewTemplate);
    d.field("userViewsContainer", &SkyRaceBaseViewController::userViewsContainer);
    d.field("setUserFirst", &SkyRaceBaseViewController::setUserFirst);
    d.field("needPlacesSort", &SkyRaceBaseViewController::needPlacesSort);
}

void SkyRaceBaseViewController::onEnable() {
    controller_ = D::i<SkyRaceController>();
    if (!controller_) node()->setActive(false);
}

void SkyRaceBaseViewController::onStart() {
    if (!controller_) return;
    controller_->raceEvent->somethingChangedEvent.add({this, &SkyRaceBaseViewController::onSomethingChanged});
    if (controller_->curUserData()) initPlayersViews();
}

void SkyRaceBaseViewController::onDestroy() {
    if (controller_ && controller_->raceEvent)
        controller_->raceEvent->somethingChangedEvent.remove(
            {this, &SkyRaceBaseViewController::onSomethingChanged});
}

void SkyRaceBaseViewController::initPlayersViews() {
    constexpr const char* lastLevels = "lastLevels";
    auto racers = needPlacesSort ? controller_->sortedCurPlayersData() : controller_->curPlayersData();
    auto& all = controller_->curPlayersData(); // places change, and so does their order
    auto seen = controller_->animData().get<std::vector<int>>(lastLevels);
    if (seen.size() != all.size()) {
        seen.clear();
        for (auto& racer : all) seen.push_back(racer->playerScore());
    }
    if (setUserFirst) std::ranges::stable_partition(racers, [](auto& racer) { return !racer->isCurUser; });
    for (auto& racer : racers) {
        auto& last = seen[size_t(std::ranges::find(all, racer) - all.begin())];
        initPlayerView(racer, std::exchange(last, racer->playerScore()));
    }
    controller_->animData().set(lastLevels, seen);
}

void SkyRaceBaseViewController::initPlayerView(const SkyRaceController::Player& player, int lastUserScore) {
    auto row = instantiate(userViewTemplate, userViewsContainer);
    if (setUserFirst || !player->isAtTarget())
        row->setSiblingIndex(0);
    else
        setSibling(row);
    rows_.push_back(row->get<SkyRaceBaseUserViewController>());
    rows_.back()->init(D::i<UserAvatarContainer>(), player, controller_, lastUserScore);
}

// Somebody has risen while the player looks.
void SkyRaceBaseViewController::onSomethingChanged() {
    if (!controller_->curUserData()) return;
    for (auto& row : rows_) {
        if (row->player()->isAtTarget()) setSibling(row->node());
        row->updateView(*row->player(), controller_->maxEventLvlsProgress);
    }
}

}
