/*
 * Hands the window's event to the blender once the base is set up; without an event the blender
 * isn't filled.
 */
#include "live/events/bar/CocktailPopup.h"

namespace game {

DESCRIBE(CocktailPopup) {
    d.base<SinglePlayerEventMainPopup>();
    d.field("blender", &CocktailPopup::blender);
}

void CocktailPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    if (singleEvent()) blender->inject(singleEvent());
}

}
