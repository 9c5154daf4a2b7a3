// Gives a text another colour for a while.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class VexelUIColorText : public Scriptlet {
public:
    Colour color;
    Ref<Label> text; // none: the first below its node

    void applyColor();
    void undoColor(); // back to the one before the last applyColor

    void onCreate() override;
    static void describe(Describe<VexelUIColorText>&);

private:
    Colour originalColor_;
};

}
