#include "lobby/objects/SeenTiles.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/draw/IsoWorld.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "lobby/fog/FogOfWarManager.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

SeenTiles::SeenTiles(const IsoAlive& person, const IsoObject* except)
    : person_(person), world_(Scenes::find<IsoWorld>()) {
    for (auto& object : Scenes::findAll<IsoObject>()) {
        bool hidesNobody = object->size.x <= 0 || object->size.z <= 0; // a flower, a pier
        if (object == except || hidesNobody || object->node()->get<IsoAlive>()) continue;
        Vec3 middle = object->position() + object->size * 0.5f;
        for (auto& sprite : object->node()->allInChildren<SpriteRenderer>())
            if (sprite->sortingOrder == 0) // no shadow or light
                screens_.push_back({middle.x + middle.y, sprite->bounds()});
    }
}

float SeenTiles::hiddenAt(Vec2 tile) const {
    constexpr float heights[] = {0.4f, 0.7f, 1}; // of legs, chest and face, in world units
    constexpr float sides[] = {-0.2f, 0.2f};
    if (!world_) return 0;
    Vec2 corner = world_->toScreen(Vec3(tile, 0));
    auto isHidden = [&](Vec2 point) {
        return std::ranges::any_of(screens_, [&](const Screen& screen) {
            return screen.farness < tile.x + tile.y + 1 &&
                   screen.box.contains(Vec3(corner + point, screen.box.centre().z));
        });
    };
    float hidden = 0, all = 0;
    for (float height : heights)
        for (float side : sides) hidden += isHidden({side, height}), all++;
    return hidden / all;
}

std::optional<TileLight> SeenTiles::nearest(Vec2 point, const std::function<bool(TileLight)>& willDo) const {
    constexpr int around = 4;         // tiles
    constexpr float wayToBeSeen = 20; // likewise, that are worth it
    auto& tiles = S::di<IsoFieldController>()->tiles();
    auto isFree = [&](TileLight tile) {
        return tiles.isFree(tile) && !person_.isTakenByAnother(tile) &&
               !FogOfWarManager::hidesPersonOn({float(tile.x), float(tile.y)}) && willDo(tile);
    };
    TileLight middle = FieldTiles::tileAt(point);
    std::optional<TileLight> best;
    float least = INFINITY;
    for (int x = middle.x - around; x <= middle.x + around; x++)
        for (int y = middle.y - around; y <= middle.y + around; y++) {
            if (!isFree({x, y})) continue;
            Vec2 place{float(x), float(y)};
            float hidden = hiddenAt(place) + (person_.isInLineAt({x, y}) ? 1.f : 0.f);
            float cost = distance(place, point) + hidden * wayToBeSeen;
            if (cost < least) best = TileLight{x, y}, least = cost;
        }
    return best ? best : tiles.findNearest(point, isFree);
}

}
