// How many frames a second the game draws, by the kind of scene. It outlives the scenes.
#pragma once

#include "core/settings/ScenesContainer.h"
#include "engine/scene/Scriptlet.h"

namespace game {

struct TargetFpsSettings {
    SceneType sceneType = SceneType::Unknown;
    int targetFps = 60;
    static void describe(Describe<TargetFpsSettings>&);
};

class FpsController : public Scriptlet {
public:
    int applicationFrameRate = 60; // of all others
    std::vector<TargetFpsSettings> settings;

    void onCreate() override;
    void onStart() override { startSteplet(follow()); }
    static void describe(Describe<FpsController>&);

private:
    Steplet follow();
    void onSceneLoaded();
};

}
