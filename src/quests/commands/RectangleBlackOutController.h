// Darkens the whole screen for a moment. It goes by itself once it has cleared.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/ui/Image.h"

namespace game {

class RectangleBlackOutController : public Scriptlet {
public:
    Ref<Image> selfImage;
    float minAlphaValue = 0, maxAlphaValue = 1;
    float forwardDuration = 0.3f, reverseDuration = 0.3f; // seconds
    float delayBetweenPlay = 0.3f;                        // that it stays dark in a full cycle
    float instanceLifeTime = 0.15f;                       // and when nobody waits for the dark

    void playForward(Action<> callback = {});                  // called when it is dark
    void playReverse(Action<> callback = {}, float delay = 0); // called when it begins to clear
    void playFullCycle(Action<> callback = {});                // likewise

    void onCreate() override;
    static void describe(Describe<RectangleBlackOutController>&);

private:
    void remove();
    Steplet darken(Action<> callback, float lifeTime);
    Steplet clear(Action<> callback, float delay);
    Steplet cycle(Action<> callback);
    Steplet fade(float alpha, float duration);
};

}
