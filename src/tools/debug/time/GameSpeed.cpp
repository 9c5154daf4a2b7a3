#include "tools/debug/time/GameSpeed.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(GameSpeed) { d.base<Scriptlet>(); }

float GameSpeed::factor() {
    auto speed = D::i<GameSpeed>();
    return speed ? speed->factor_ : 1;
}

void GameSpeed::set(float factor) {
    auto speed = ComponentProvider::registerInSingleScope<GameSpeed>();
    speed->factor_ = factor;
    speed->hold_ = Time::hold(factor);
}

}
