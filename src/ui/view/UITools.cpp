/*
 * Asks the main camera first, then takes the first one in Camera::all() that sees the layer.
 */
#include "ui/view/UITools.h"

namespace game {

Ref<Camera> UITools::findCameraForLayer(int layer) {
    if (auto main = Camera::main(); main && main->sees(layer)) return main;
    auto cameras = Camera::all();
    auto found = std::ranges::find_if(cameras, [layer](auto& camera) { return camera->sees(layer); });
    return found == cameras.end() ? nullptr : *found;
}

}
