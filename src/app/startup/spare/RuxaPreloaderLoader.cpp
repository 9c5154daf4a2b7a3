/*
 * Decides at creation whether this platform uses the kit, and only then brings in its object.
 * Elsewhere isReady() holds without waiting for it.
 */
#include "app/startup/spare/RuxaPreloaderLoader.h"

#include "engine/device/Device.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(RuxaPreloaderLoader) {
    d.base<KestrunePreloaderLoader>();
    d.field("kestruneBlueprint", &RuxaPreloaderLoader::kestruneBlueprint);
    d.field("useKestruneOnAndroid", &RuxaPreloaderLoader::useKestruneOnAndroid);
    d.field("useKestruneOniOS", &RuxaPreloaderLoader::useKestruneOniOS);
}

void RuxaPreloaderLoader::onCreate() {
    // Subscribes before the kit's object exists, so that an initialization during instantiate()
    // isn't missed.
    KestrunePreloaderLoader::onCreate();
    useKestrune_ = (useKestruneOnAndroid && Device::platform() == Platform::Android) ||
                   (useKestruneOniOS && Device::platform() == Platform::Iphone);
    if (useKestrune_ && kestruneBlueprint) instantiate(kestruneBlueprint)->keepAcrossScenes();
}

}
