// Shows what a hint or a tool is about in full light, and the rest of the screen in the dark: what is raised is drawn once
// more, by a camera of its own, over a dark sheet. Found through the scene's registry.
//
//   Lock light = accent->showAccent(mask);      until its end. Several may raise things at the same time
#pragma once

#include "engine/draw/Camera.h"
#include "level/board/InGameGrid.h"
#include "models/ingame/InGameUIMaskModel.h"

namespace game {

class InGameUIAccent : public Scriptlet {
public:
    Colour dark{0.02f, 0.08f, 0.2f, 0.55f};
    float fadeTime = 0.15f; // seconds

    [[nodiscard]] Lock showAccent(const InGameUIMaskModel& mask);
    [[nodiscard]] Lock showUIAccentFor(std::vector<Ref<SceneNode>> elements); // with all that is below them
    bool isShown() const { return !lights_.empty(); }

    void onLateFrame() override;
    void onDisable() override;
    static void describe(Describe<InGameUIAccent>&);

private:
    struct Light {
        std::vector<Ref<SceneNode>> elements;
        std::vector<IntVector2> cells;
    };
    Lock add(Light light);
    void raise(const Light& light);
    void raise(SceneNode& node, int layer);
    void lower();
    void follow(const Ref<Camera>& main);

    std::map<int, Light> lights_;
    Light last_; // stays raised until the dark has gone
    int number_ = 0;
    Lock settings_;                                      // they would open in the dark
    std::vector<std::pair<Ref<SceneNode>, int>> raised_; // with the layers that they had
    Ref<Camera> camera_;
};

}
