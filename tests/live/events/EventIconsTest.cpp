// The icons of live events beside the island.
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "live/events/levelschain/LevelsChainSingleEvent.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "tests/live/events/StallPlay.h"

namespace game {

TEST(EventIcons, openTheWindowsOfTheirEvents) {
    StallPlay play({}, "2027-02-03 12:00");
    auto events = D::i<SinglePlayerEventManager>();
    ASSERT_FALSE(events->events().empty());
    for (auto& event : events->events()) {
        if (event.as<LevelsChainSingleEvent>()) continue; // it has a scene
        SCOPED_TRACE(event->name());
        events->debugActivateEvent(event, DateTimeProvider::now() + std::chrono::days(1));
        play.windows(8);        // that come by themselves
        play.engine.seconds(1); // the icons are back in their places
        ASSERT_FALSE(PopupManager::instance()->activePopup());
        auto icon = S::di<LobbyIconContainerManager>()->getIcon(event->name());
        ASSERT_TRUE(icon);
        Input::simulate().tap(icon->node());
        play.engine.seconds(1.5);
        EXPECT_TRUE(PopupManager::instance()->activePopup());
        PopupManager::instance()->closeActivePopup();
        events->debugDeactivateEvent(event);
    }
}

}
