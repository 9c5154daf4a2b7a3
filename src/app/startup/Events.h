// What the start tells; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct LoaderStarted {
    static constexpr const char* eventName = "Loader.Start";
};
struct ProgressLoaded { // the game's data and the player's progress are there
    static constexpr const char* eventName = "Loader.ProgressLoaded";
};
struct LobbyAwaited { // so is what the lobby needs
    static constexpr const char* eventName = "Loader.AdditionalWaited";
};
struct LoaderFinished {
    static constexpr const char* eventName = "Loader.Finish";
};

struct DownloadingStarted { // of what the progress can't do without
    static constexpr const char* eventName = "Downloading.Start";
};
struct DownloadingFinished {
    static constexpr const char* eventName = "Downloading.Finish";
};

struct NextSceneAsked {
    static constexpr const char* eventName = "Preloader.NextScene";
};

struct LoadingTimeEvent {
    static constexpr const char* eventName = "Preloader.LodingTimeEvent";
    int totalTime = 0; // whole seconds
    static void describe(Describe<LoadingTimeEvent>&);
};
struct LoadingGoesOn : LoadingTimeEvent { // every 15 seconds
    static constexpr const char* eventName = "Preloader.TimedEvent";
};

struct PreloaderEvent {
    std::string category = "Scene", sceneName = "Preloader", result = {};
    static void describe(Describe<PreloaderEvent>&);
};
struct PreloaderEntered : PreloaderEvent {
    static constexpr const char* eventName = "Preloader.Enter";
    explicit PreloaderEntered(std::string benchParrots = {})
        : PreloaderEvent{.result = "Enter"}, benchParrots(std::move(benchParrots)) {}
    std::string benchParrots; // how fast the device is
    static void describe(Describe<PreloaderEntered>&);
};
struct PlayPressed : PreloaderEvent {
    static constexpr const char* eventName = "Preloader.Buttons.Play";
    PlayPressed() : PreloaderEvent{.result = "Start"} {}
};

}
