// What is told for the reports alone; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct LevelProgress { // a quarter of the goals begins, is reached, or was too much
    static constexpr const char* eventName = "LevelProgress";
    std::string type = "ProgressionEvent", status, episode, level, milestone;
    std::optional<int> score = {}; // per cent of the goals
    static void describe(Describe<LevelProgress>&);
};

struct MoveCounted {
    static constexpr const char* eventName = "StartScenario.userStep";
    std::string userStep; // how many there were
    static void describe(Describe<MoveCounted>&);
};

struct DeepLinkEvent {            // of one that has led to the game
    std::string deepLink, typeOf; // its id, and what is done for it
    static void describe(Describe<DeepLinkEvent>&);
};

struct DeepLinkReceived : DeepLinkEvent {
    static constexpr const char* eventName = "DeepLink.Received";
    std::string receiverName;
    static void describe(Describe<DeepLinkReceived>&);
};

struct DeepLinkActionStarted : DeepLinkEvent {
    static constexpr const char* eventName = "DeepLink.ActionStarted";
};

struct DeepLinkActionEnded : DeepLinkEvent {
    static constexpr const char* eventName = "DeepLink.ActionEnded";
    bool actionResult = false;
    static void describe(Describe<DeepLinkActionEnded>&);
};

struct DeepLinkUsed : DeepLinkEvent {
    static constexpr const char* eventName = "DeepLink.Used";
};

}
