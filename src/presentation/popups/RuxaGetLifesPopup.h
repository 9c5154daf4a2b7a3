// For a player without lives: when the next one comes, and how to have them all now.
#pragma once

#include "engine/ui/Label.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/widgets/TimerView.h"

namespace game {

class RuxaGetLifesPopup : public VexelUIPopup {
public:
    Ref<SceneNode> timerGO, fullLivesGO; // one of them is seen
    Ref<TimerView> timer;
    Ref<Label> lifeLabel;
    Ref<SceneNode> filmLife; // on the button of a film

    void onLifeWatched(); // what it has brought flies

    void onFrame() override;
    static void describe(Describe<RuxaGetLifesPopup>&);
};

}
