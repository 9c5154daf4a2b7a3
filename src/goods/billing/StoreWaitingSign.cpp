#include "goods/billing/StoreWaitingSign.h"

#include "engine/base/Describe.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(StoreWaitingSign) {
    d.base<Scriptlet>();
    d.field("sign", &StoreWaitingSign::sign);
}

void StoreWaitingSign::onFrame() { sign->setActive(!Sdk::store().isWindowOpen()); }

}
