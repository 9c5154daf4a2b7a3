/*
 * Scrolls by moving the content's node within the viewport. No offset is stored: position is
 * worked out from where the node stands, so onFrame, which compares positions, also reports moves
 * made by other code. A drag moves the content directly and leaves a speed behind, on which it
 * runs on once released. Viewport, apart from this, adds its rectangle to the clip of the drawing
 * state.
 */
#include "engine/ui/ScrollView.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"

namespace engine {

DESCRIBE(ScrollView) {
    d.base<Scriptlet>().implements<IPointer>();
    d.field("content", &ScrollView::content);
    d.field("viewport", &ScrollView::viewport);
    d.field("horizontal", &ScrollView::horizontal);
    d.field("vertical", &ScrollView::vertical);
}
DESCRIBE(Viewport) { d.base<Scriptlet>(); }

void Viewport::change(DrawState& state) const {
    // The new clip holds the one before it, so the outer limit isn't lost when viewports are
    // nested.
    if (auto area = node()->get<UiRect>())
        state.clip =
            std::make_shared<DrawState::Clip>(DrawState::Clip{node()->world(), area->rect(), state.clip});
}

Vec2 ScrollView::room() const {
    auto view = viewport ? viewport : node()->get<UiRect>();
    if (!content || !view) return {};
    Vec2 more = content->size() * content->node()->localScale().xy() - view->size();
    return {std::max(more.x, 0.f), std::max(more.y, 0.f)};
}

// The content's lower left may go from -room to 0 in the viewport.
Vec2 ScrollView::position() const {
    Vec2 room = this->room();
    if (!content) return {};
    auto view = viewport ? viewport : node()->get<UiRect>();
    Vec2 corner = content->node()->localPosition().xy() +
                  content->rect().min() * content->node()->localScale().xy() - view->rect().min();
    // Without room an axis counts as x 0 or y 1, which also avoids a division by zero.
    return {room.x > 0 ? -corner.x / room.x : 0, room.y > 0 ? -corner.y / room.y : 1};
}

void ScrollView::setPosition(Vec2 position) {
    speed_ = {};
    // With a room of 200, going from 0.25 to 0.75 moves the content by (0.25 - 0.75) * 200 = -100.
    if (content) move((this->position() - position) * room());
}

void ScrollView::show(const Ref<SceneNode>& thing) {
    auto view = viewport ? viewport : node()->get<UiRect>();
    if (!content || !view) return;
    Vec2 room = this->room();
    Vec2 way = content->node()->toLocal(thing->position()).xy() - content->rect().min() - view->size() * 0.5f;
    setPosition({room.x > 0 ? std::clamp(way.x / room.x, 0.f, 1.f) : 0,
                 room.y > 0 ? std::clamp(way.y / room.y, 0.f, 1.f) : 1});
}

void ScrollView::move(Vec2 way) {
    Vec3 at = content->node()->localPosition();
    content->node()->setLocalPosition({at.x + way.x, at.y + way.y, at.z});
}

void ScrollView::onDown(const PointerEvent&) {
    isHeld_ = true;
    speed_ = {};
}
void ScrollView::onUp(const PointerEvent&) { isHeld_ = false; }

void ScrollView::onDrag(const PointerEvent& event) {
    if (!content || !event.camera) return;
    float z = node()->position().z;
    Vec3 now = node()->toLocal(event.camera->ray(event.position).atZ(z));
    Vec3 before = node()->toLocal(event.camera->ray(event.position - event.movement).atZ(z));
    Vec2 way = (now - before).xy() * Vec2(horizontal, vertical);
    Vec2 room = this->room(), position = this->position();
    // The farther beyond the end, the heavier.
    auto pull = [](float way, float position, float room) {
        // Units beyond the nearer end, negative while inside. At 20 of the 40 units of give, a
        // further 8 outwards becomes 8 * 0.5 / 2 = 2; the way back isn't slowed.
        float beyond = std::max(-position, position - 1) * room;
        bool isOutwards = position < 0 ? way > 0 : way < 0;
        return room <= 0 ? 0 : beyond > 0 && isOutwards ? way * std::max(0.f, 1 - beyond / give) / 2 : way;
    };
    way = {pull(way.x, position.x, room.x), pull(way.y, position.y, room.y)};
    move(way);
    if (Time::unscaledDelta() > 0) speed_ = way / float(Time::unscaledDelta());
}

// Runs on after a release, slows down, and springs back from beyond its ends.
void ScrollView::onFrame() {
    if (!content) return;
    float dt = float(Time::unscaledDelta());
    if (!isHeld_) {
        move(speed_ * dt);
        // Slows by time, not by frames: after 0.25 s about 37 % is left at any frame rate.
        speed_ *= std::exp(-4 * dt);
        Vec2 at = position(), inside(std::clamp(at.x, 0.f, 1.f), std::clamp(at.y, 0.f, 1.f));
        if (at != inside) {
            // At 1.1 with a room of 200 it is 20 units too far, of which a frame of 1/60 s takes
            // back 4. The limit of 1 keeps a long frame from overshooting.
            move((at - inside) * room() * std::min(12 * dt, 1.f));
            speed_ = {};
        }
        if (speed_.length() < 5) speed_ = {};
    }
    Vec2 now = position();
    if (std::exchange(lastPosition_, now) != now) onScroll.raise(now);
}

}
