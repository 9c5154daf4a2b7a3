// Keeps its node left of a text that stands in the middle of its place, however long it is.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class BesideText : public Scriptlet {
public:
    Ref<Label> text;
    float gap = 8;

    void onFrame() override;
    static void describe(Describe<BesideText>&);
};

}
