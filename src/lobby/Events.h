// What happens on the island; core/eventbus/GameEvents.h says how it is told.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

// A lobby can be used from now on.
struct LobbyInitialized {
    static constexpr const char* eventName = "SceneInitializedEvent";
    std::string type = eventName, arg1 = "Lobby";
    static void describe(Describe<LobbyInitialized>&);
};
struct LobbyAssetBundleVariant {
    static constexpr const char* eventName = "Lobby.AssetBundleVariant";
    std::string type = LobbyInitialized::eventName, bundleType; // the quality of its pictures
    static void describe(Describe<LobbyAssetBundleVariant>&);
};

struct RateClicked {
    static constexpr const char* eventName = "RateUsPopup.RateClick";
    int rating = 0; // stars
    static void describe(Describe<RateClicked>&);
};
struct RateFeedbackClosed { // without sending it
    static constexpr const char* eventName = "RateFeedbackPopup.close";
    std::string typedText;
    static void describe(Describe<RateFeedbackClosed>&);
};

// The fields depend on what happened.
struct IsoActionEvent {
    static constexpr const char* eventName = "IsoActionEvent";
    std::string type = eventName, isoActionEventType;
    std::optional<std::string> isoObjectName = {}, idleEventType = {}, character = {};
    std::optional<int> x = {}, y = {}; // a tile

    static IsoActionEvent buildCompleted(std::string isoObjectName) {
        return {.isoActionEventType = "BuildCompleted", .isoObjectName = std::move(isoObjectName)};
    }
    static IsoActionEvent goTo(std::string character, int x, int y) {
        return {.isoActionEventType = "Idle",
                .idleEventType = "GoTo",
                .character = std::move(character),
                .x = x,
                .y = y};
    }
    static void describe(Describe<IsoActionEvent>&);
};

// The panel in which the player chooses how a thing looks.
struct ImageSelectEvent {
    std::string type = IsoActionEvent::eventName, isoActionEventType = "ImageSelectUI";
    bool isBuild = false; // the chosen look is built, not just put there
    std::string isoObjectName = {};
    static void describe(Describe<ImageSelectEvent>&);
};

struct ImageSelectShown : ImageSelectEvent {
    static constexpr const char* eventName = "ImageSelectUIShow";
};

struct ImageSelectHidden : ImageSelectEvent {
    static constexpr const char* eventName = "ImageSelectUIHide";
    std::string isoObjectStateName = {}; // the chosen one
    static void describe(Describe<ImageSelectHidden>&);
};

// The lesson of the long press.
struct SelectUITutorialBaseEvent {
    static constexpr const char* eventName = "SelectUITutorialBaseEvent";
    std::string event; // the step
    std::string target, clickTarget;
    static void describe(Describe<SelectUITutorialBaseEvent>&);
};

// A press during that lesson: where it began and ended on the ground, and how far it strayed.
struct SelectUITutorialUserClick {
    static constexpr const char* eventName = "SelectUITutorialUserClick";
    std::string target, clickTarget;
    float clickStartPosX = 0, clickStartPosY = 0, clickEndPosX = 0, clickEndPosY = 0;
    float clickMaxWorldDeviation = 0, clickMaxScreenDeviation = 0;
    bool clickHitTarget = false, clickSwipedOutOfTarget = false;
    float clickDuration = 0; // seconds
    static void describe(Describe<SelectUITutorialUserClick>&);
};

}
