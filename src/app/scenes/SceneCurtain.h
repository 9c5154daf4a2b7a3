// What the player sees of a change of scene: it closes over the old one like the iris of a lens and opens over the new
// one. A loading picture can lie over it, and melts away in place of the opening. It stands on the UI root.
#pragma once

#include "core/game.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"

namespace game {

class SceneCurtain : public Scriptlet {
public:
    Ref<UiRect> hole;
    double seconds = 0.35, meltSeconds = 0.2;

    static Ref<SceneCurtain> instance();

    StartedSteplet close();
    void open(); // by itself
    // Takes the picture as its own, until it opens. One that fades in needs the closed curtain below it.
    void cover(Ref<SceneNode> picture, double fadeSeconds = 0);
    bool isFading() const { return fade_.isRunning(); }
    bool isStill() const { return openness_ <= 0 && !isFading(); } // closed, and nothing moves

    void onCreate() override { node()->setActive(false); }
    static void describe(Describe<SceneCurtain>&);

private:
    void begin();
    void show(float openness);
    Steplet move(float openness);
    void onMelted();

    Ref<SceneNode> picture_;
    Tween fade_;
    float openness_ = 1;
};

}
