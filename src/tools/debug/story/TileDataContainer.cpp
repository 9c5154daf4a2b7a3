#include "tools/debug/story/TileDataContainer.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(TileDataContainer) {
    d.base<Scriptlet>();
    d.field("x", &TileDataContainer::x);
    d.field("y", &TileDataContainer::y);
    d.field("position", &TileDataContainer::position);
}
DESCRIBE(TileMaskData) { d.base<Scriptlet>(); }

void TileMaskData::copyToClipboard(const TileDataContainer& tile) {
    Device::setClipboard(Text::format("x: {0} y: {1}", tile.x, tile.y));
}

void TileMaskData::onFrame() {
    auto world = Input::wentDown() ? Scenes::find<IsoWorld>() : nullptr;
    if (!world) return;
    Vec3 touched = world->pointer();
    for (auto& tile : Scenes::findAll<TileDataContainer>())
        if (tile->x == int(std::floor(touched.x)) && tile->y == int(std::floor(touched.y)))
            copyToClipboard(*tile);
}

}
