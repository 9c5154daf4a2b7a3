#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "engine/ui/Label.h"

namespace game {

// Makes its node as long as the words on a label.
class Underline : public Scriptlet {
public:
    Ref<Label> label;

    void onLateFrame() override;
    static void describe(Describe<Underline>&);
};

}
