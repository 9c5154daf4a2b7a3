// The icons of live events beside the island.
#include "core/acts/Act.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/levelschain/LevelsChainSingleEvent.h"
#include "lobby/flow/panels/LobbyIconContainerManager.h"
#include "story/dialogue/running/DialogueManager.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

namespace game {

TEST(EventIcons, openTheWindowsOfTheirEvents) {
    TestGame game(TestGame::withContent());
    Act::of({"won", "24"})->begin();
    Scenes::load("Preloader");
    game.seconds(4);
    breakOffTalk();
    auto popups = PopupManager::instance();
    ASSERT_FALSE(D::i<SinglePlayerEventManager>()->events().empty());
    for (auto& event : D::i<SinglePlayerEventManager>()->events()) {
        if (event.as<LevelsChainSingleEvent>()) continue; // it has a scene
        SCOPED_TRACE(event->name());
        D::i<SinglePlayerEventManager>()->debugActivateEvent(event,
                                                             DateTimeProvider::now() + std::chrono::days(1));
        for (int i = 0; i < 6; ++i) { // talks and windows that come by themselves
            game.seconds(1);
            if (DialogueManager::isConversationActive()) DialogueManager::stopConversation();
            popups->closeActivePopup();
        }
        game.seconds(1);
        ASSERT_FALSE(popups->activePopup());
        auto icon = S::di<LobbyIconContainerManager>()->getIcon(event->name());
        ASSERT_TRUE(icon);
        Input::simulate().tap(icon->node());
        game.seconds(1.5);
        EXPECT_TRUE(popups->activePopup());
        D::i<SinglePlayerEventManager>()->debugDeactivateEvent(event);
    }
}

}
