/*
 * Ties a button to one boost of the current level and keeps its look in step with it. join picks
 * the boost and has to run for each new level; from then on onFrame reads the boost, its skill and
 * the balance afresh, so nobody has to report a purchase or a use. use and onDrag both go through
 * activateBoost of the switcher, and a locked tool answers a tap with explain.
 */
#include "presentation/boosts/BoostButton.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Maths.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "level/boosts/LocalBoost.h"
#include "models/config/FMResourcesController.h"
#include "presentation/hints/Tip.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(BoostButton) {
    d.base<Button>();
    d.field("resourceName", &BoostButton::resourceName).tag("names", "resources");
    d.field("icon", &BoostButton::icon);
    d.field("badge", &BoostButton::badge);
    d.field("plus", &BoostButton::plus);
    d.field("glow", &BoostButton::glow);
    d.field("locked", &BoostButton::locked);
    d.field("count", &BoostButton::count);
    d.field("from", &BoostButton::from);
}

void BoostButton::join(const Ref<BoostSwitcher>& boosts) {
    boosts_ = boosts;
    isSuggested = false;
    boost_ = boosts->boostFor(resourceName);
    // In a level without this boost the button disappears, and the empty boost_ makes use, onDrag
    // and onFrame stop early.
    node()->setActive(bool(boost_));
    if (!boost_) return;
    boosts->buttonMap.push_back({node(), boost_});
    // No balance is -1, so the next onFrame writes the number even if it is 0.
    shown_ = -1;
    from->text = Text::format(Localization::get("from_x_lvl"),
                              FMResourcesController::getUnlockingLvlNumber(resourceName));
}

void BoostButton::use() {
    if (!boost_ || boosts_->activateBoost(boost_)) return;
    LevelSounds::play("held");
    if (!boosts_->isOpen(*boost_)) explain();
}

// What is locked shakes its head and says what it will do.
void BoostButton::explain() {
    auto shake = [this](float share) {
        // Three full swings that fade out: at a share of 1/12 the sine is 1 and the angle 12 *
        // 11/12 = 11 degrees, at the end it is 0 again.
        locked->setLocalEuler({0, 0, 12 * std::sin(share * 6 * pi) * (1 - share)});
    };
    Tween::value(locked, 0, 1, 0.4, {this, shake});
    auto tip = S::di<Tip>();
    if (!tip) return;
    auto areaOf = [](const Ref<SceneNode>& node) {
        Rect own = node->get<UiRect>()->rect();
        Vec2 low = node->toWorld(own.min()).xy(), high = node->toWorld(own.max()).xy();
        return Rect(low, high - low);
    };
    tip->show(Text::format(Localization::get("locked_tool"), Localization::get(resourceName + "_help"),
                           FMResourcesController::getUnlockingLvlNumber(resourceName)),
              areaOf(node()), {areaOf(node()->parent())}); // beside all tools
}

// The finger has left it: the tool comes along.
void BoostButton::onDrag(const PointerEvent& event) {
    if (!boost_ || !event.camera || state() == State::Disabled) return;
    Vec3 point = event.camera->screenToWorld({event.position.x, event.position.y, 0});
    // The pointer is compared in the button's own space, so a drag that stays on the button does
    // nothing yet.
    if (node()->get<UiRect>()->rect().contains(node()->toLocal(point).xy())) return;
    auto tool = boost_.as<LocalBoost>();
    if (!tool || tool->isPulled) return;
    // isActive is asked first, because activating a tool that is already in hand would put it
    // away. A refused activation leaves isPulled unset.
    if (tool->isActive() || boosts_->activateBoost(boost_)) tool->isPulled = true;
}

void BoostButton::onFrame() {
    Button::onFrame();
    if (!boost_) return;
    auto skill = boost_->skill();
    auto owned = skill ? skill->resourceUserData() : nullptr;
    bool isOpen = boosts_->isOpen(*boost_);
    // While frozen, the number shown last stays, whatever the balance does; if none has been shown
    // yet, the balance is used all the same.
    int amount = isFrozen_ && shown_ >= 0 ? shown_ : owned ? owned->balance() : 0;
    // A boost without a skill or with an endless supply needs neither badge nor plus.
    bool isFree = !skill || owned->isInfinited();
    locked->setActive(!isOpen);
    badge->setActive(isOpen && !isFree && amount > 0);
    plus->setActive(isOpen && !isFree && amount <= 0);
    glow->setActive(boost_->isActive() || isSuggested);
    icon->colour.a = boost_->isActive() ? 0.45f : 1;
    if (amount != shown_) showAmount(amount);
}

// What has landed made it hop already.
double BoostButton::unfreeze() {
    if (std::exchange(isFrozen_, false)) shown_ = -1;
    return 0;
}

// One more makes it hop.
void BoostButton::showAmount(int amount) {
    count->text = std::to_string(amount);
    if (amount > std::exchange(shown_, amount) && shown_ > 0 && amount > 0)
        Tween::scale(icon->node(), 1, 0.4).from(1.35f).ease(Ease::OutBack);
}

}
