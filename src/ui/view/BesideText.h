#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

// Keeps its node left of a text that stands in the middle of its place, however long it is.
class BesideText : public Scriptlet {
public:
    Ref<Label> text;
    float gap = 8;

    void onFrame() override;
    static void describe(Describe<BesideText>&);
};

}
