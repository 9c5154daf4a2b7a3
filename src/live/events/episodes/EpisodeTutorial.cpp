#include "live/events/episodes/EpisodeTutorial.h"

#include "live/events/episodes/EpisodesEvent.h"

namespace game {

DESCRIBE_ENUM(EpisodeTutorial::When, AtOnce, AfterLoss, Full, Waiting);
DESCRIBE(EpisodeTutorial) {
    d.base<ClickableSceneNodeTutorial>();
    d.field("when", &EpisodeTutorial::when);
}

bool EpisodeTutorial::needToShowTutorial() const {
    auto feast = e.as<EpisodesEvent>();
    if (!feast || !ClickableSceneNodeTutorial::needToShowTutorial()) return false;
    switch (when) {
    case When::AfterLoss:
        return feast->haveLightsGoneOut;
    case When::Full:
        return feast->doneInRun() > 0;
    case When::Waiting:
        return feast->isCoolDown();
    default:
        return true;
    }
}

}
