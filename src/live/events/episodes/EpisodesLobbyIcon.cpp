/*
 * Shows the progress of a feast, and a clock that is chosen anew with each update: the episode's
 * while it runs and levels are left, else that of the base icon. The animation tells a pause from
 * an open episode.
 */
#include "live/events/episodes/EpisodesLobbyIcon.h"

#include "live/events/episodes/EpisodesEvent.h"

namespace game {

DESCRIBE(EpisodesLobbyIcon) {
    d.base<BaseSinglePlayerEventIcon>();
    d.field("progressText", &EpisodesLobbyIcon::progressText);
}

std::shared_ptr<ITimer> EpisodesLobbyIcon::eventTimer() const {
    auto feast = singleEvent().as<EpisodesEvent>();
    if (feast && feast->unfinishedLevelsExists() && feast->episodeTimer()->isActive())
        return feast->episodeTimer();
    return BaseSinglePlayerEventIcon::eventTimer();
}

void EpisodesLobbyIcon::updateView() {
    auto feast = singleEvent().as<EpisodesEvent>();
    if (timerView) timerView->init(eventTimer());
    // A progress below zero counts as none: -1 of 15 reads "0 / 15".
    if (progressText)
        progressText->text =
            Text::format("{0} / {1}", std::max(0, feast->levelsProgress()), feast->maxProgress());
    animate(feast->isCoolDown() ? "cooldown" : "episode", {});
}

}
