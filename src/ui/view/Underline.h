// Makes its node as long as the words on a label.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "engine/ui/Label.h"

namespace game {

class Underline : public Scriptlet {
public:
    Ref<Label> label;

    void onLateFrame() override;
    static void describe(Describe<Underline>&);
};

}
