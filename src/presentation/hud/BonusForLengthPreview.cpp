/*
 * Makes a light from its prefab, lets it rest for a moment at the start, then moves it to the
 * cell's place and destroys it on arrival.
 */
#include "presentation/hud/BonusForLengthPreview.h"

#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

DESCRIBE(BonusForLengthPreview) { d.base<Scriptlet>(); }

void BonusForLengthPreview::send(Vec3 from, const CellPosition& to) {
    auto preview =
        instantiate(Assets::load<SceneNode>("effects/BonusForLengthPreview"))->get<BonusForLengthPreview>();
    preview->node()->setPosition(from);
    preview->setPropability(1);
    // The end is read now, so the light goes to where the cell stood at the call.
    Tween::call(preview->node(), stillness,
                [preview, end = to.node()->position()] { preview->flyTo(end, flight); });
}

float BonusForLengthPreview::getBonusPreviewRendererAlpha(float propability) {
    // Even at 0 the light can be seen: 0 gives 0.4, 0.5 gives 0.7, and 1 or more gives 1.
    return lerpClamped(0.4f, 1.f, propability);
}

void BonusForLengthPreview::setPropability(float propability) {
    for (auto& picture : node()->allInChildren<SpriteRenderer>())
        picture->colour.a = getBonusPreviewRendererAlpha(propability);
}

void BonusForLengthPreview::flyTo(Vec3 position, double duration) {
    Tween::move(node(), position, duration).ease(Ease::InOutQuad).onComplete([self = node()] {
        destroy(self);
    });
}

}
