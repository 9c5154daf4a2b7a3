// The cocktail's own window: the blender as it is now, and the way to the next level.
#pragma once

#include "live/events/bar/Blender.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"

namespace game {

class CocktailPopup : public SinglePlayerEventMainPopup {
public:
    Ref<Blender> blender;

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<CocktailPopup>&);
};

}
