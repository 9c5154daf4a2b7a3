#include "ui/view/OneByChance.h"

#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(OneByChance) { d.base<Scriptlet>(); }

void OneByChance::onCreate() {
    static Random chance(
        uint64_t(Device::utcNow().time_since_epoch().count())); // its own, so that it changes no game
    if (!scene_) {
        scene_ = Scenes::roots().front();
        choice_ = chance.value();
    }
    int chosen = int(choice_ * float(node()->childCount()));
    for (int i = 0; i < node()->childCount(); ++i) node()->child(i)->setActive(i == chosen);
}

}
