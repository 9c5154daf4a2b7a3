/*
 * Describes the objects that the class switches on in onPreWin().
 */
#include "presentation/hud/OnOffInGameStateObserverElements.h"

namespace game {

DESCRIBE(OnOffInGameStateObserverElements) {
    d.base<BaseInGameStateObserverElement>();
    d.field("prewin", &OnOffInGameStateObserverElements::prewin);
}

}
