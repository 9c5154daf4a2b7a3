/*
 * Moves the end of hiding one second ahead in each frame with an open store window: closed at
 * 12.0, the sign is back at 13.0.
 */
#include "goods/billing/StoreWaitingSign.h"

#include "engine/base/Describe.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(StoreWaitingSign) {
    d.base<Scriptlet>();
    d.field("sign", &StoreWaitingSign::sign);
}

void StoreWaitingSign::onFrame() {
    constexpr double patience = 1;
    if (Sdk::store().isWindowOpen()) hiddenUntil_ = Time::real() + patience;
    sign->setActive(Time::real() >= hiddenUntil_);
}

}
