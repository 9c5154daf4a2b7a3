/*
 * Lays one large picture over the board and fades it by its alpha. show() runs the whole course in
 * a single tween, and hide() replaces that with a shorter fade from wherever it stands. Both share
 * veiling_, so only one of them drives the picture.
 */
#include "presentation/looks/BoardVeil.h"

#include "engine/assets/Assets.h"

namespace game {

DESCRIBE(BoardVeil) { d.base<Scriptlet>(); }

void BoardVeil::onCreate() {
    picture_ = SceneNode::create("Picture", node())->add<SpriteRenderer>();
    picture_->sprite = Assets::load<Sprite>("effects/veil");
    picture_->sortingLayer = "blocks";
    picture_->sortingOrder = order;
    picture_->node()->setLocalScale({400, 400, 1});
    picture_->node()->setActive(false);
}

void BoardVeil::show(Colour colour, double in, double stay, double out) {
    veiling_.cancel();
    picture_->node()->setActive(true);
    picture_->node()->setPosition({0, 0, 0});
    picture_->colour = {colour.r, colour.g, colour.b, 0};
    auto fade = [this, colour, in, stay, out](float seconds) {
        // The lowest of full strength, rise and fall wins. With 0.2 in, 1 stay and 0.5 out, the
        // strength is 0.5 at 0.1 seconds, 1 in between and 0.5 again at 1.45.
        float strength = std::min({1.f, seconds / float(in), float(in + stay + out - seconds) / float(out)});
        picture_->colour.a = colour.a * std::max(0.f, strength);
    };
    float whole = float(in + stay + out);
    veiling_ = Tween::value(node(), 0, whole, double(whole), {this, fade})
                   .onComplete({this, [this] { picture_->node()->setActive(false); }});
}

void BoardVeil::hide(double seconds) {
    // Without a running fade there is nothing to take away.
    if (!veiling_.isRunning()) return;
    veiling_.cancel();
    veiling_ =
        Tween::alpha(picture_->node(), 0, seconds).realTime().onComplete({this, [this] {
                                                                              picture_->node()->setActive(
                                                                                  false);
                                                                          }});
}

}
