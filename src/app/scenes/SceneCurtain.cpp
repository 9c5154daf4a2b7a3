/*
 * Moves the hole between 0, closed, and 1, fully open, or lays a picture over it. close() and
 * cover() go through begin(), which stops what still moves; open() then widens the hole or, if
 * there is a picture, melts that. Either way the node ends inactive. The tweens run in real time,
 * so a held game clock doesn't stop them.
 */
#include "app/scenes/SceneCurtain.h"

#include "engine/scene/Scenes.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SceneCurtain) {
    d.base<Scriptlet>();
    d.field("hole", &SceneCurtain::hole);
    d.field("seconds", &SceneCurtain::seconds);
    d.field("meltSeconds", &SceneCurtain::meltSeconds);
}

// The curtain is inactive while open, so the search has to include such nodes.
Ref<SceneCurtain> SceneCurtain::instance() { return Scenes::find<SceneCurtain>(Inactive::Include); }

// Wide enough for the corners of every window.
void SceneCurtain::show(float openness) {
    constexpr float widest = 2200;
    openness_ = openness;
    hole->setSizeDelta(Vec2(1, 1) * (widest * openness));
}

Steplet SceneCurtain::move(float openness) {
    // openness_ is still the old value here, so a larger target means opening.
    AudioManager::instance()->soundController().play(openness > openness_ ? "washOut" : "washIn");
    Tween way = Tween::value(node(), openness_, openness, seconds, {this, &SceneCurtain::show});
    way.ease(openness > openness_ ? Ease::InQuad : Ease::OutQuad).realTime();
    while (way.isRunning()) co_yield nullptr;
    if (openness == 1) node()->setActive(false);
}

// The change before may still open, or its picture melt.
void SceneCurtain::begin() {
    node()->setActive(true);
    stopAllSteplets();
    Tween::cancelAll(node());
    if (picture_) Tween::cancelAll(picture_);
    // picture_ is emptied as well, or the next open() would melt a destroyed picture.
    destroy(std::exchange(picture_, {}));
}

StartedSteplet SceneCurtain::close() {
    begin();
    return startSteplet(move(0));
}

void SceneCurtain::open() {
    if (!picture_) {
        startSteplet(move(1));
        return;
    }
    // The hole opens fully behind the picture, so that melting uncovers the scene and not the
    // closed curtain.
    show(1);
    Tween::alpha(picture_, 0, meltSeconds).realTime().onComplete({this, &SceneCurtain::onMelted});
}

void SceneCurtain::cover(Ref<SceneNode> picture, double fadeSeconds) {
    begin();
    picture->setParent(node());
    picture->setActive(true);
    if (fadeSeconds > 0) fade_ = Tween::alpha(picture, 1, fadeSeconds).from(0.f).realTime();
    picture_ = std::move(picture);
}

void SceneCurtain::onMelted() {
    destroy(std::exchange(picture_, {}));
    node()->setActive(false);
}

}
