// Where on the island somebody can stand and be seen: nothing lies before them, and nobody is right before or behind them,
// who would seem to stand on the other's head.
#pragma once

#include "engine/base/Bounds.h"
#include "lobby/field/FieldTiles.h"

namespace engine {
class IsoWorld;
}

namespace game {

class IsoAlive;

class SeenTiles {
public:
    // A thing that they stand at may be left out.
    explicit SeenTiles(const IsoAlive& person, const IsoObject* except = nullptr);

    float hiddenAt(Vec2 tile) const; // the share of a person there that things hide
    // Free, and as near to a point as can be. Hidden only when there is no other one around.
    std::optional<TileLight> nearest(
        Vec2 point, const std::function<bool(TileLight)>& willDo = [](TileLight) { return true; }) const;

private:
    // What the viewer sees before the things behind it: houses, crowns of palms.
    struct Screen {
        float farness;
        Bounds box;
    };

    const IsoAlive& person_;
    std::vector<Screen> screens_;
    Ref<IsoWorld> world_;
};

}
