// The template of a bubble: where its text stands.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class BarkUITemplate : public Scriptlet {
public:
    Ref<Label> label;

    std::string text() const { return label ? label->text : ""; }
    void setText(const std::string& text) {
        if (label) label->text = text;
    }
    static void describe(Describe<BarkUITemplate>&);
};

}
