// The first level of an episode begins with a look at its place, and with its name. Then the board comes up.
#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class PlaceOpening : public Scriptlet {
public:
    Ref<UiRect> sign; // hangs down from the upper edge
    Ref<CanvasGroup> hud;
    Ref<Label> words;
    double stay = 2; // seconds, or until the player touches the screen

    static bool isDue(const LvlModel& level);
    Steplet show(std::string name, Ref<SceneNode> board); // without the board
    Steplet bringUp(Ref<SceneNode> board);                // and the HUD

    static void describe(Describe<PlaceOpening>&);
};

}
