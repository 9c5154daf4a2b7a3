/*
 * Plays the opening of an episode in two steps that share the board's height and the HUD's state.
 * show lowers the board and blocks the HUD while the sign drops in and waits. bringUp undoes both,
 * so it has to follow show.
 */
#include "presentation/scene/PlaceOpening.h"

#include "core/i18n/Localization.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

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
    constexpr double drop = 0.45, leave = 0.25; // seconds
    board->setLocalPosition({0, -2 * Camera::main()->size, 0});
    hud->alpha = 0;
    hud->takesTouches = false;
    words->text = Localization::get(name);
    sign->node()->setActive(true);
    // The resting height has to be read before the first pull changes it: hanging at 0 with a
    // height of 200 gives away = 200.
    const float hanging = sign->anchoredPosition().y, away = hanging + sign->sizeDelta().y;
    auto pull = [sign = sign](float height) { sign->setAnchoredPosition({0, height}); };
    pull(away);
    Tween::value(sign->node(), away, hanging, drop, {this, pull}).ease(Ease::OutBack);
    Tween::call(sign->node(), drop / 2, [] { AudioManager::instance()->soundController().play("plank"); });
    for (double end = Time::now() + stay; Time::now() < end && !Input::wentDown();) co_yield nullptr;
    // A touch can end the wait in mid-drop. Without this the drop would go on against the tween
    // below, which starts from wherever the sign is.
    Tween::cancelAll(sign->node());
    auto restore = [this, pull, hanging] {
        sign->node()->setActive(false);
        // The next show measures its resting height from here.
        pull(hanging);
    };
    Tween::value(sign->node(), sign->anchoredPosition().y, away, leave, {this, pull})
        .ease(Ease::InQuad)
        .onComplete({this, restore});
}

Steplet PlaceOpening::bringUp(Ref<SceneNode> board) {
    constexpr double rise = 0.5; // seconds
    hud->takesTouches = true;
    Tween::alpha(hud->node(), 1, rise);
    Tween::moveLocalY(board, 0, rise).ease(Ease::OutCubic);
    // Outlasts both tweens, 0.55 seconds against 0.5, before the caller goes on.
    co_yield Seconds{rise + 0.05};
}

}
