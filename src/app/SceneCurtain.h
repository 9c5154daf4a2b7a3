// Closes over a scene like the iris of a lens, and opens over the next one. It stands on the UI root.
#pragma once

#include "core/game.h"
#include "engine/ui/UiRect.h"

namespace game {

class SceneCurtain : public Scriptlet {
public:
    Ref<UiRect> hole;
    double seconds = 0.35; // one way

    Steplet close() { return move(0); }
    Steplet open() { return move(1); }

    void onCreate() override { node()->setActive(false); }
    static void describe(Describe<SceneCurtain>&);

private:
    Steplet move(float openness);

    float openness_ = 1;
};

}
