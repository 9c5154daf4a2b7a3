#include "live/spare/SinglePlayerEventBoatFix.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(SinglePlayerEventBoatFix) { d.base<SinglePlayerEventWithLevelsPack>(); }

void SinglePlayerEventBoatFix::init() {
    ComponentProvider::registerComponent<SinglePlayerEventBoatFix>(this);
    SinglePlayerEventWithLevelsPack::init();
}

}
