/*
 * Subscribes to the kit's initialization event; its handler sets the flag that isReady() returns.
 */
#include "app/startup/spare/KestrunePreloaderLoader.h"

#include "goods/adverts/Kestrune.h"

namespace game {

DESCRIBE(KestrunePreloaderLoader) { d.base<PreloaderLoader>(); }

void KestrunePreloaderLoader::onCreate() {
    Kestrune::onInitialized.add({this, [this] { kestruneInitialized_ = true; }});
}

}
