// The stars of a price, with empty places for those that the player lacks, and the way to the next one.
#pragma once

#include "engine/ui/Label.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class NotEnoughStarsPopup : public VexelUIPopup {
public:
    Ref<Label> title, levelTitle;
    Ref<SceneNode> star, missingStar; // copied

    void objectiveInit(const PopupArguments& arguments) override; // the price
    void onPlay();

    static void describe(Describe<NotEnoughStarsPopup>&);
};

}
