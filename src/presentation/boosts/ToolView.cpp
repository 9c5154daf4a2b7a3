/*
 * Carries a tool's picture along with the finger, lights what it would hit and plays its action.
 * create finds the kind that fits the boost, init subscribes to the boost's events, and onFrame
 * moves the tool while it is aimed. isHeld_ and isActing_ tell who has charge of it: during an
 * action onFrame keeps away, and the kind's act moves the tool. Only vanish clears isActing_, so
 * an act has to call it at its end, or the tool won't follow the finger again.
 */
#include "presentation/boosts/ToolView.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "presentation/hints/InGameUIAccent.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(ToolView) { d.base<Scriptlet>(); }

namespace {

constexpr int order = 80; // over the blocks, and over the veil above them

Ref<SpriteRenderer> addPicture(const Ref<SceneNode>& home, const std::string& name, int order) {
    auto renderer = SceneNode::create("Picture", home)->add<SpriteRenderer>();
    renderer->sprite = Assets::load<Sprite>("ui/" + name);
    renderer->sortingLayer = "blocks";
    renderer->sortingOrder = order;
    return renderer;
}

}

Ref<ToolView> ToolView::create(const Ref<LocalBoost>& boost, const Ref<SceneNode>& button,
                               const Ref<SceneNode>& home) {
    // Built at the first call and kept; the key is the name of the boost's type, which a kind
    // gives as its tag.
    static const auto kinds = Subclasses<ToolView>::by(toolTag);
    auto kind = kinds.find(Type::of(*boost).name());
    if (kind == kinds.end()) return nullptr;
    auto node = SceneNode::create("Tool", home);
    node->add(*kind->second);
    auto view = node->get<ToolView>();
    view->init(boost, button);
    return view;
}

void ToolView::init(const Ref<LocalBoost>& boost, const Ref<SceneNode>& button) {
    boost_ = boost;
    button_ = button;
    back_ = node()->add<BackButtonReceiver>();
    aim_ = SceneNode::create("Aim", node());
    addCorners();
    tool_ = SceneNode::create("Grip", node());
    sprite_ = addPicture(tool_, picture(), order);
    tool_->setActive(false);
    boost_->activateEventHandler.add({this, [this](const Ref<Boost>&) { onArmed(); }});
    boost_->deactivateEventHandler.add({this, [this](const Ref<Boost>&) { onPutAway(); }});
    boost_->breakEventHandler.add({this, [this](const Ref<Boost>&) { flyHome(); }});
    boost_->usedOn.add({this, &ToolView::onUsed});
    boost_->refused.add({this, &ToolView::onRefused});
    boost_->helpChanged.add({this, &ToolView::showAim});
    // Last, because a kind reaches its boost through boostAs, which needs boost_ to be set.
    follow();
}

float ToolView::unit() const { return InGameGrid::live()->cellWidth / 100; }

void ToolView::onArmed() {
    // onPutAway releases this lock. Without an accent in the scene the tool works unlit.
    if (auto accent = S::di<InGameUIAccent>()) light_ = accent->showUIAccentFor({node()->parent(), button_});
    back_->setup({boost_, &Boost::deactivate});
    LevelSounds::play("touch");
}

void ToolView::onPutAway() {
    light_.release();
    back_->unregisterReceiver();
    showAim();
    // A tool that was refused or flew home is no longer held and has its own way out. One that is
    // acting is left to act, which ends it.
    if (std::exchange(isHeld_, false) && !isActing_) vanish(0.12);
}

void ToolView::flyHome() {
    // Clearing isHeld_ here also keeps onFrame and onPutAway from starting a vanish that would
    // disturb the flight.
    if (!std::exchange(isHeld_, false)) return;
    Tween::move(tool_, button_->position(), 0.22).ease(Ease::InQuad);
    Tween::scale(tool_, 50 * unit(), 0.22).onComplete({this, [this] {
                                                           // If the tool was taken up or used again in the
                                                           // meantime, it has to stay visible.
                                                           tool_->setActive(isHeld_ || isActing_);
                                                       }});
}

void ToolView::onUsed(const CellPositions& targets) {
    // A fade or flight may still be running and would hide the tool in the middle of its action.
    // Alpha is tweened on the picture's node, size and place on the grip, so both are cancelled.
    Tween::cancelAll(tool_);
    Tween::cancelAll(sprite_->node());
    isActing_ = true;
    tool_->setActive(true);
    sprite_->colour.a = 1;
    startSteplet(act(targets));
}

// It shakes its head before it goes.
void ToolView::onRefused() {
    isHeld_ = false;
    auto shake = [this](float share) {
        // Three full swings that die down: near share 1/12 it leans by 16 * 11/12, about 14.7
        // degrees, and at 1 it stands straight.
        tool_->setLocalEuler({0, 0, 16 * std::sin(share * 6 * pi) * (1 - share)});
    };
    Tween::value(tool_, 0, 1, 0.4, {this, shake}).onComplete({this, [this] { vanish(0.12); }});
    LevelSounds::play("held");
}

void ToolView::show(const std::string& picture) { sprite_->sprite = Assets::load<Sprite>("ui/" + picture); }

void ToolView::place(Vec3 at, float degrees, float size) {
    tool_->setPosition(at);
    tool_->setLocalEuler({0, 0, degrees});
    // 100 units are the width of a cell, so size 1.2 with cells 0.8 wide gives a scale of 0.96.
    float scale = size * 100 * unit();
    tool_->setLocalScale({scale, scale, 1});
}

void ToolView::vanish(double seconds) {
    // Cleared at the start of the fade and not at its end, so that the tool can be taken up again
    // at once; the callback then leaves it active.
    isActing_ = false;
    Tween::alpha(sprite_->node(), 0, seconds);
    Tween::scale(tool_, tool_->localScale().x * 0.8f, seconds).onComplete({this, [this] {
                                                                               tool_->setActive(isHeld_ ||
                                                                                                isActing_);
                                                                           }});
}

// To its upper right, so that the place below it stays in sight.
Vec3 ToolView::besideFinger() const {
    auto camera = Camera::main();
    Vec2 finger = camera->screenToWorld({Input::pointer().x, Input::pointer().y, 0}).xy();
    float design = camera->size / 360; // a unit of it
    return {finger.x + 60 * design, finger.y + 80 * design, node()->position().z};
}

void ToolView::onFrame() {
    if (corners_->isActive()) breathe();
    if (!boost_->isActive() || isActing_) return;
    // It is held while the pointer is down and the tool is either being pulled from its button or
    // over a place.
    if (!Input::isDown() || (!boost_->isPulled && !boost_->lastCellPos())) {
        if (std::exchange(isHeld_, false)) vanish(0.12);
        return;
    }
    Vec3 goal = besideFinger();
    if (!std::exchange(isHeld_, true)) { // it comes out of its button, or out of the air
        Tween::cancelAll(tool_);
        Tween::cancelAll(sprite_->node());
        sprite_->colour.a = 1;
        tool_->setActive(true);
        // From 0.6 of a cell it pops up to 1.15, the size at which it is carried.
        place(boost_->isPulled ? button_->position() : goal, 0, 0.6f);
        Tween::scale(tool_, 115 * unit(), 0.12).ease(Ease::OutBack);
    }
    constexpr float speed = 24; // so that it lags a little behind the finger
    // At 60 frames a second it covers 0.4 of the rest of the way in each. The limit of 1 keeps a
    // frame longer than 1/24 s from overshooting.
    tool_->setPosition(lerp(tool_->position(), goal, std::min(1.f, float(Time::unscaledDelta()) * speed)));
}

// A light below each thing, and corners around the one that is aimed at.
void ToolView::showAim() {
    // When the boost is inactive the list is empty, which puts out the lights and the corners
    // below.
    auto targets = boost_->isActive() ? boost_->helpTargets() : CellPositions();
    // Lights are kept for reuse: going from five targets to three switches two off, and none is
    // destroyed.
    while (lights_.size() < targets.size()) {
        lights_.push_back(addPicture(aim_, "place_glow", -2)->node());
        lights_.back()->setLocalScale(Vec3(1, 1, 1) * (100 * unit()));
    }
    for (size_t i = 0; i < lights_.size(); ++i) {
        lights_[i]->setActive(i < targets.size());
        if (i < targets.size()) lights_[i]->setPosition(targets[i]->node()->position());
    }
    corners_->setActive(!targets.empty());
    if (targets.empty()) return;
    // The place below the finger may be none of the targets, or there may be none; then the first
    // target gets the corners.
    bool isBelow = std::ranges::count(targets, boost_->lastCellPos()) > 0;
    corners_->setPosition((isBelow ? boost_->lastCellPos() : targets[0])->node()->position());
}

void ToolView::addCorners() {
    corners_ = SceneNode::create("Corners", aim_);
    corners_->setActive(false);
    for (int corner = 0; corner < 4; ++corner) { // clockwise from the upper left
        auto picture = addPicture(corners_, "corner", order - 1)->node();
        picture->setLocalEuler({0, 0, -90 * float(corner)});
        // breathe scales the parent to about a cell, so 0.36 is a share of the cell's width.
        picture->setLocalPosition(
            {corner == 0 || corner == 3 ? -0.36f : 0.36f, corner < 2 ? 0.36f : -0.36f, 0});
    }
}

void ToolView::breathe() {
    constexpr double period = 0.6; // seconds
    // Swings between 0.98 and 1.02 of a cell. This is also what gives the corners their size, so
    // it has to run while they are shown.
    float size = 100 * unit() * (1 + 0.02f * float(std::sin(Time::unscaled() * 2 * double(pi) / period)));
    corners_->setLocalScale({size, size, 1});
}

}
