// One of the looks in the panel: its round picture, and what it costs or that it belongs to the player already.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "lobby/states/StateOfISO.h"

namespace game {

class OptionView : public Scriptlet {
public:
    Ref<Toggle> toggle;                 // on: this one is chosen
    Ref<SceneNode> toggleBlobContainer; // shown around a chosen one
    Ref<Image> uiTexture;
    Ref<SceneNode> price, boughtMark; // one of them at most is shown
    Ref<Label> costLabel;
    int maxWidth = 84, maxHeight = 78; // of the picture
    float chosenScale = 1.15f;

    const StateOfISO& state() const { return *state_; }

    void init(StateOfISO& state, bool isFree);
    void onSelectionChanged();

    static void describe(Describe<OptionView>&);

private:
    StateOfISO* state_ = nullptr;
};

}
