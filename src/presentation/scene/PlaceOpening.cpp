#include "presentation/scene/PlaceOpening.h"

#include "core/i18n/Localization.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(PlaceOpening) {
    d.base<Scriptlet>();
    d.field("sign", &PlaceOpening::sign);
    d.field("hud", &PlaceOpening::hud);
    d.field("words", &PlaceOpening::words);
    d.field("stay", &PlaceOpening::stay);
}

bool PlaceOpening::isDue(const LvlModel& level) {
    auto before = level.prevLvl();
    return level.episode() && (!before || before->episode() != level.episode());
}

Steplet PlaceOpening::show(std::string name, Ref<SceneNode> board) {
    constexpr double drop = 0.45, leave = 0.25, rise = 0.5; // seconds
    float home = board->localPosition().y;
    board->setLocalPosition({board->localPosition().x, home - 2 * Camera::main()->size, 0});
    hud->alpha = 0;
    words->text = Localization::get(name);
    sign->setActive(true);
    float height = sign->localPosition().y;
    Tween::moveLocalY(sign, height, drop).from(height + 300).ease(Ease::OutBack);
    for (double end = Time::now() + stay; Time::now() < end && !Input::wentDown();) co_yield nullptr;
    Tween::moveLocalY(sign, height + 300, leave).ease(Ease::InQuad).onComplete([sign = sign, height] {
        sign->setActive(false);
        sign->setLocalPosition({sign->localPosition().x, height, 0});
    });
    Tween::alpha(hud->node(), 1, rise);
    Tween::moveLocalY(board, home, rise).ease(Ease::OutBack);
}

}
