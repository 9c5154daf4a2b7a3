/*
 * A click opens appstoreURL on an iPhone and marketURL on Android; on other platforms it opens
 * nothing and only writes to the debug console.
 */
#include "shop/spare/GoToStore.h"

#include "core/log/DebugConsole.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(GoToStore) {
    d.base<Scriptlet>();
    d.field("marketURL", &GoToStore::marketURL);
    d.field("appstoreURL", &GoToStore::appstoreURL);
    d.call("OnClick", &GoToStore::onClick);
}

void GoToStore::onClick() {
    if (Device::platform() == Platform::Iphone)
        Device::openAddress(appstoreURL);
    else if (Device::platform() == Platform::Android)
        Device::openAddress(marketURL);
    else
        DebugConsole::log("Сезам откройся!");
}

}
