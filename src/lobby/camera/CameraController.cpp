/*
 * Moves and zooms the island's camera, by the player's hand or by script. Each frame follows a
 * target if there is one, then lets touches drive the states nothing, move and zoom, while glide
 * and spring work when no finger is down. Smooth focus and zoom run as steplets, guarded by flags
 * so that they don't overlap. Everything ends in place and setZoom, which note changes, and
 * onFrame tells of them in one event. Nothing happens per frame until init has found borders and
 * limits.
 */
#include "lobby/camera/CameraController.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/DeviceStatus.h"
#include "engine/base/Maths.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/motion/BezierPath.h"
#include "engine/scene/Time.h"
#include "lobby/camera/LobbyMapController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

constexpr float wheelStep = 0.9f; // what a step towards the ground leaves of the zoom

}

DESCRIBE(ScreenOverrideZoomSettings) {
    d.field("minScreenSize", &ScreenOverrideZoomSettings::minScreenSize);
    d.field("minZoom", &ScreenOverrideZoomSettings::minZoom);
    d.field("maxZoom", &ScreenOverrideZoomSettings::maxZoom);
}

DESCRIBE(FurtherIsland) {
    d.field("area", &FurtherIsland::area);
    d.field("middle", &FurtherIsland::middle);
}

DESCRIBE(CameraController) {
    d.base<Scriptlet>();
    d.field("defaultMinZoom", &CameraController::defaultMinZoom);
    d.field("defaultMaxZoom", &CameraController::defaultMaxZoom);
    d.field("zoomOverrideSettings", &CameraController::zoomOverrideSettings);
    d.field("defaultZoom", &CameraController::defaultZoom);
    d.field("zoomJumpSpeedMult", &CameraController::zoomJumpSpeedMult);
    d.field("zoomJumpSpeedMin", &CameraController::zoomJumpSpeedMin);
    d.field("smoothStopSpeedCurve", &CameraController::smoothStopSpeedCurve);
    d.field("smoothStopDuration", &CameraController::smoothStopDuration);
    d.field("focusCurve", &CameraController::focusCurve);
    d.field("zoomCurve", &CameraController::zoomCurve);
    d.field("focusSpeed", &CameraController::focusSpeed);
    d.field("smoothTime", &CameraController::smoothTime);
    d.field("maxSpeed", &CameraController::maxSpeed);
    d.field("furtherIslands", &CameraController::furtherIslands);
}

void CameraController::onCreate() {
    SceneComponentProvider::registerComponent<CameraController>(this);
    camera_ = node()->get<Camera>();
    home_ = centre_ = node()->position().xy();
}

void CameraController::init() {
    // LobbyMapController must be registered by now. Borders come before the limits, and the limits
    // before the default zoom, which is a share of them.
    range_.map = S::di<LobbyMapController>()->calculateBorders();
    isInited_ = true;
    findZoomLimits();
    trySetPercentZoom(defaultZoom);
    isChanged_ = true;
    listen(Screen::resized, {this, &CameraController::resize});
    if (auto dialogues = D::i<IDialogueController>())
        dialogues->conversationStarted.add({this, [this] {
                                                // Drops a press that is under way and raises onZoom,
                                                // the same signal as for a cancelled touch.
                                                state_ = InputState::Nothing;
                                                onZoom.raise();
                                            }});
}

void CameraController::resize() {
    findZoomLimits();
    setZoom(std::clamp(camera_->size, range_.minZoom, range_.maxZoom));
    place(range_.inside(centre_, camera_->size));
    isChanged_ = true; // more or less is seen from the same place
}

void CameraController::findZoomLimits() {
    range_.minZoom = defaultMinZoom;
    range_.maxZoom = defaultMaxZoom;
    range_.aspect = Screen::size().x / Screen::size().y;
    if (auto device = D::i<DeviceStatus>()) {
        float best = -INFINITY;
        for (auto& [minScreenSize, minZoom, maxZoom] : zoomOverrideSettings) {
            // Of the rows that the screen reaches the one with the largest minScreenSize wins, in
            // whatever order they stand: rows of 0, 7 and 9 give an 8 inch screen the one of 7.
            // The 0.01 lets a screen measured as 6.995 still count as 7.
            float least = minScreenSize - 0.01f;
            if (device->screenSizeInInches() < least || least <= best) continue;
            best = least;
            range_.minZoom = minZoom;
            range_.maxZoom = maxZoom;
        }
    }
    range_.fitZoom();
}

float CameraController::zoomOf(CameraZoom zoom) const {
    constexpr float close = 0.7f;
    // Limits of 2 and 6 make 25 percent a zoom of 3. A plain value is clamped instead, and may go
    // down to 1.4 when isClose is set.
    if (zoom.isPercent) return lerp(range_.minZoom, range_.maxZoom, zoom.value / 100);
    return std::clamp(zoom.value, range_.minZoom * (zoom.isClose ? close : 1),
                      zoom.isWide ? range_.widest() : range_.maxZoom);
}

float CameraController::targetOrCurrentZoomPercent() const {
    // While a zoom runs this tells where it will end, not where it is. Equal limits give 0 rather
    // than a division by zero.
    float zoom = isZooming_ ? zoomTarget_ : camera_->size;
    float way = range_.maxZoom - range_.minZoom;
    return way > 0 ? (zoom - range_.minZoom) * 100 / way : 0;
}

// The camera's size is half the height of the view: size 5 on a screen 1000 pixels high gives
// 0.01.
float CameraController::unitsPerPixel() const { return 2 * camera_->size / Screen::size().y; }

Vec2 CameraController::fromMiddle(Vec2 screenPoint) const {
    return (screenPoint - Screen::size() / 2) * unitsPerPixel();
}

// On whole pixels, so that all pictures keep their place between them while the view moves: they look the same in each
// frame and needn't be drawn anew. While the zoom changes they do in any case.
void CameraController::place(Vec2 centre) {
    if (centre != centre_) isChanged_ = true;
    // The exact centre is kept beside the rounded node, so that steps of less than half a pixel
    // add up over the frames instead of being lost.
    centre_ = centre;
    if (state_ == InputState::CameraZoom) return node()->setPosition(Vec3(centre, node()->position().z));
    float pixel = unitsPerPixel();
    Vec2 rounded(std::round(centre.x / pixel) * pixel, std::round(centre.y / pixel) * pixel);
    node()->setPosition(Vec3(rounded, node()->position().z));
}

void CameraController::setZoom(float zoom) {
    if (zoom != camera_->size) isChanged_ = true;
    camera_->size = zoom;
}

Bounds CameraController::viewBox() const {
    Bounds box;
    box.add(camera_->viewportToWorld({0, 0, camera_->near}));
    box.add(camera_->viewportToWorld({1, 1, camera_->far}));
    return box;
}

Vec2 CameraController::middleNear(Vec2 place) const {
    auto island = std::ranges::find_if(furtherIslands, [&](auto& one) { return one.area.contains(place); });
    return island == furtherIslands.end() ? home_ : island->middle;
}

Vec2 CameraController::viewOf(Vec2 place, const std::optional<Vec2>& offset, float zoom) const {
    // seen is half the view. An offset is in percent of it; without one the view shifts towards
    // the middle of the island by at most 40 percent, so the place stays on screen. With zoom 5
    // and aspect 2, a place 10 left of the middle has the view aim 4 to its right.
    Vec2 seen(zoom * range_.aspect, zoom), most = seen * 0.4f, way = middleNear(place) - place;
    if (offset) return range_.inside(place + *offset / 100 * seen, zoom);
    return range_.inside(place + Vec2(std::clamp(way.x, -most.x, most.x), std::clamp(way.y, -most.y, most.y)),
                         zoom);
}

void CameraController::onFrame() {
    if (!isInited_) return;
    if (followTarget_) follow();
    if (mayPlayerMove()) {
        takeTouches();
        if (state_ == InputState::Nothing) springBack();
    } else {
        // When the player loses the camera in the middle of a drag, onZoom is raised in place of
        // onDetouch, and the speed is dropped so that nothing glides afterwards.
        if (std::exchange(state_, InputState::Nothing) == InputState::CameraMove) onZoom.raise();
        speed_ = {};
        glideTime_ = {};
    }
    if (std::exchange(isChanged_, false)) onCameraPosChanged.raise(viewBox());
}

void CameraController::follow() {
    Vec2 to = followTarget_->position().xy() + followOffset_;
    if (!isHardFollow_)
        to = smoothDamp(centre_, to, followSpeed_, smoothTime, maxSpeed, float(Time::delta()));
    place(range_.inside(to, camera_->size));
}

bool CameraController::mayPlayerMove() const {
    auto popups = D::i<IPopupManager>();
    return isUseCamera() && !isFocusing_ && !(popups && popups->activePopup());
}

// Only fingers that began beside all buttons count. One that is lifted is still listed in that frame.
void CameraController::takeTouches() {
    std::vector<Touch> fingers, held;
    for (const Touch& touch : Input::touches()) {
        if (touch.onUi) continue;
        fingers.push_back(touch);
        if (touch.phase != Touch::Phase::Ended && touch.phase != Touch::Phase::Cancelled)
            held.push_back(touch);
    }

    switch (state_) {
    case InputState::Nothing:
        if (held.size() > 1) {
            beginZoom(held[0].position, held[1].position);
        } else if (!fingers.empty() && fingers[0].phase != Touch::Phase::Cancelled) {
            // A touch that begins and ends within one frame is in fingers but not in held; it
            // starts a move here and is finished below, so a quick tap isn't lost.
            beginMove(fingers[0].position);
            onMouseButtonDown.raise(groundAt(fingers[0].position));
        } else {
            glide();
            turnWheel();
        }
        break;
    case InputState::CameraMove:
        if (held.size() > 1) {
            beginZoom(held[0].position, held[1].position);
            onZoom.raise();
        } else if (!fingers.empty()) {
            drag(held.empty() ? fingers[0] : held[0]);
        }
        break;
    case InputState::CameraZoom:
        if (held.size() > 1)
            pinch(held[0].position, held[1].position);
        else if (!held.empty())
            beginMove(held[0].position);
        break;
    }

    if (state_ == InputState::Nothing) return;
    followTarget_ = {};
    if (!held.empty()) return;
    state_ = InputState::Nothing;
    // While zooming the node isn't rounded; now that the state is left, this puts it on whole
    // pixels.
    place(centre_);
    if (smoothStopDuration > 0) glideTime_ = 0;
    bool isLost = !fingers.empty() && fingers[0].phase == Touch::Phase::Cancelled;
    if (isLost) return onZoom.raise(); // or it would tap what lies there
    onDetouch.raise(groundAt(fingers.empty() ? Input::pointer() : fingers[0].position));
}

void CameraController::beginMove(Vec2 point) {
    state_ = InputState::CameraMove;
    speed_ = {};
    glideTime_ = {};
    centre_ = node()->position().xy(); // what is seen is what is held
    // grabbed_ is the ground under the finger: drag takes the finger's new offset from it and gets
    // the centre that brings the same ground back under it.
    grabbed_ = range_.pullOf(centre_, camera_->size) + fromMiddle(point);
}

void CameraController::beginZoom(Vec2 a, Vec2 b) {
    state_ = InputState::CameraZoom;
    speed_ = {};
    glideTime_ = {};
    centre_ = node()->position().xy();
    grabbed_ = range_.pullOf(centre_, camera_->size) + fromMiddle((a + b) / 2);
    grabbedZoom_ = camera_->size;
    // At least one pixel, here and in pinch, so that touching fingers give no division by zero.
    grabbedDistance_ = std::max(distance(a, b), 1.f);
}

void CameraController::drag(const Touch& touch) {
    onOneTouch.raise(groundAt(touch.position));
    Vec2 step = range_.pulled(grabbed_ - fromMiddle(touch.position), camera_->size) - centre_;
    step *= cameraSpeedMult;
    if (step.length() > maxSpeed) step *= maxSpeed / step.length();
    // The frame in which the finger leaves has no movement of its own.
    if (touch.phase != Touch::Phase::Ended && Time::unscaledDelta() > 0)
        speed_ = step / float(Time::unscaledDelta());
    place(centre_ + step);
    // With another multiplier the ground slips under the finger, so it is grabbed anew each time;
    // otherwise later frames would make up the gap and the multiplier would lose its effect. After
    // a step cut by maxSpeed alone the old grip stays and the next frames catch up.
    if (cameraSpeedMult != 1) grabbed_ = range_.pullOf(centre_, camera_->size) + fromMiddle(touch.position);
}

void CameraController::pinch(Vec2 a, Vec2 b) {
    // Fingers that go from 100 to 200 pixels apart halve a zoom of 4 to 2; a cameraZoomMult of 2
    // would make it 1.
    float zoom = grabbedZoom_ * std::pow(grabbedDistance_ / std::max(distance(a, b), 1.f), cameraZoomMult);
    setZoom(
        std::clamp(zoom, range_.minZoom - CameraRange::overshoot, range_.maxZoom + CameraRange::overshoot));
    place(range_.pulled(grabbed_ - fromMiddle((a + b) / 2), camera_->size));
}

void CameraController::turnWheel() {
    float steps = Input::wheel().y;
    if (steps == 0 || isZooming_) return;
    // The ground under the pointer is noted with the old zoom and put back under it with the new
    // one. Two steps with multiplier 1 turn 5 into 4.05.
    Vec2 point = centre_ + fromMiddle(Input::pointer());
    setZoom(std::clamp(camera_->size * std::pow(wheelStep, steps * cameraZoomMult), range_.minZoom,
                       range_.maxZoom));
    place(range_.inside(point - fromMiddle(Input::pointer()), camera_->size));
}

void CameraController::glide() {
    if (!glideTime_) return;
    *glideTime_ += Time::unscaledDelta();
    float share = std::min(float(*glideTime_) / smoothStopDuration, 1.f);
    Vec2 to = centre_ + speed_ * (smoothStopSpeedCurve(share) * float(Time::unscaledDelta()));
    // What lies beyond the edge is for the spring.
    Rect range = range_.centres(camera_->size);
    auto within = [](float now, float to, float least, float most) {
        // The limits stretch to where the view is now: with a range of 0 to 10 and now at 12, a
        // glide to 13 stays at 12 and one to 11 goes there, without a jump to the edge.
        return std::clamp(to, std::min(now, least), std::max(now, most));
    };
    place({within(centre_.x, to.x, range.x, range.max().x), within(centre_.y, to.y, range.y, range.max().y)});
    if (share >= 1) glideTime_ = {};
}

float CameraController::springStep(float beyond) const {
    float near = std::min(beyond, CameraRange::overshoot);
    // Grows with the square of the distance, up to that of overshoot; the minimum keeps the last
    // bit from dragging on.
    return std::max(near * near * zoomJumpSpeedMult, zoomJumpSpeedMin) * float(Time::unscaledDelta());
}

void CameraController::springBack() {
    float zoom = camera_->size;
    if (zoom > range_.maxZoom)
        setZoom(std::max(zoom - springStep(zoom - range_.maxZoom), range_.maxZoom));
    else if (zoom < range_.minZoom)
        setZoom(std::min(zoom + springStep(range_.minZoom - zoom), range_.minZoom));

    Vec2 way = range_.inside(centre_, camera_->size) - centre_;
    // zoom is the value from before, so a changed zoom goes on even when the centre is right, and
    // place then rounds for the new pixel size.
    if (way == Vec2() && zoom == camera_->size) return;
    float step = springStep(way.length());
    place(way.length() <= step ? centre_ + way : centre_ + way * (step / way.length()));
}

void CameraController::focusOnObject(Ref<SceneNode> object) {
    if (object) place(range_.inside(object->position().xy(), camera_->size));
    isChanged_ = true;
}

void CameraController::bringIntoView(Ref<SceneNode> object) {
    if (!object) return;
    Vec2 middle = Vec2(camera_->size * range_.aspect, camera_->size) * 0.6f, place = object->position().xy();
    // Moves no further than needed to have the object within 60 percent of the half view: with a
    // half width of 10 and the centre at 10, an object at 20 moves it to 14.
    Vec2 centre(std::clamp(centre_.x, place.x - middle.x, place.x + middle.x),
                std::clamp(centre_.y, place.y - middle.y, place.y + middle.y));
    // On the way to another island there is mostly water: that one comes along.
    if (!(centre == centre_) && !(middleNear(place) == home_)) centre = viewOf(place, {}, camera_->size);
    this->place(range_.inside(centre, camera_->size));
    isChanged_ = true;
}

bool CameraController::trySetZoom(float zoom) {
    if (isFocusing_ || isZooming_) return false;
    setZoom(std::clamp(zoom, range_.minZoom, range_.maxZoom));
    place(range_.inside(centre_, camera_->size));
    return true;
}

bool CameraController::trySetPercentZoom(float percents) { return trySetZoom(zoomOf({percents, true})); }

bool CameraController::tryFocusOnObjectSmooth(Ref<SceneNode> object, CameraFocus focus) {
    if (isBusy() || !object) return false;
    startSteplet(moveTo(object->position().xy(), {}, std::move(focus)));
    return true;
}

bool CameraController::tryFocusAndZoomSmooth(Ref<SceneNode> object, CameraZoom zoom, CameraFocus focus) {
    return object && tryFocusAndZoomSmooth(object->position().xy(), zoom, std::move(focus));
}

bool CameraController::tryFocusAndZoomSmooth(Vec2 point, CameraZoom zoom, CameraFocus focus) {
    if (isBusy()) return false;
    startSteplet(moveTo(point, zoomOf(zoom), std::move(focus)));
    return true;
}

Steplet CameraController::moveTo(Vec2 point, std::optional<float> zoom, CameraFocus focus) {
    float startZoom = camera_->size, endZoom = zoom.value_or(startZoom);
    Vec2 start = centre_, end = viewOf(point, focus.offset, endZoom);
    // The zoom change counts as a way too, measured by the view's half width, and the longer of
    // both sets the time. A way of 10 at focusSpeed 5 takes 2 seconds; a focus.time of 3 replaces
    // that unless choseFastest is set, and a negative one is ignored.
    float time = std::max(distance(start, end), std::abs(endZoom - startZoom) * range_.aspect) / focusSpeed;
    if (focus.time >= 0 && (focus.time < time || !focus.choseFastest)) time = focus.time;
    focusTarget_ = end;
    zoomTarget_ = endZoom;
    isFocusing_ = true;
    isZooming_ = zoom.has_value();
    isMoveCut_ = false;
    for (float left = time; left > 0 && !isMoveCut_; left -= float(Time::delta())) {
        float share = 1 - left / time;
        if (zoom) setZoom(lerp(startZoom, endZoom, zoomCurve(share)));
        // The way that is left shrinks with the zoom, so that on the screen the goal nears by
        // focusCurve alone: 6 units at zoom 4 and 3 at zoom 2 look equally far.
        place(end - (end - lerp(start, end, focusCurve(share))) * (camera_->size / startZoom));
        co_yield nullptr;
    }
    setZoom(endZoom);
    place(end);
    // Cleared before the callback, which may thus start the next move.
    isFocusing_ = isZooming_ = false;
    isChanged_ = true;
    focus.onFocused();
}

// moveTo notices this when it resumes, jumps to its end and calls onFocused as usual. A new move
// resets the flag, so a call between moves has no effect.
void CameraController::completeMove() { isMoveCut_ = true; }

bool CameraController::trySetZoomSmooth(CameraZoom zoom, float time, Action<> onComplete,
                                        Ref<SceneNode> object, Vec2 offset) {
    if (isFocusing_ || isZooming_) return false;
    float target = zoomOf(zoom), way = range_.maxZoom - range_.minZoom;
    // A negative time asks for a pace of 4 seconds for the whole range: with limits 2 and 6, going
    // from 6 to 4 takes 2.
    if (time < 0) time = way > 0 ? 4 * std::abs(target - camera_->size) / way : 0;
    startSteplet(zoomTo(target, time, std::move(onComplete), std::move(object), offset));
    return true;
}

Steplet CameraController::zoomTo(float zoom, float time, Action<> onComplete, Ref<SceneNode> object,
                                 Vec2 offset) {
    float start = camera_->size;
    zoomTarget_ = zoom;
    isZooming_ = true;
    for (float gone = 0; gone < time;) {
        gone += float(Time::delta());
        setZoom(lerp(start, zoom, zoomCurve(std::min(gone / time, 1.f))));
        place(range_.inside(object ? object->position().xy() + offset : centre_, camera_->size));
        co_yield nullptr;
    }
    setZoom(zoom);
    place(range_.inside(centre_, zoom));
    isZooming_ = false;
    onComplete();
}

bool CameraController::tryFollowObject(Ref<SceneNode> object, Vec2 offset, bool hardFollow) {
    if (isFocusing_ || isFollowing()) return false;
    followTarget_ = std::move(object);
    isHardFollow_ = hardFollow;
    // Percent of the half view at the present zoom, fixed from now on: 50 with size 4 and aspect 2
    // is 4 across.
    followOffset_ = offset / 100 * Vec2(camera_->size * range_.aspect, camera_->size);
    followSpeed_ = {};
    return true;
}

void CameraController::applyMovingDescr(const CameraMoveAnimDescr& descr, Vec3 position) {
    startSteplet(moveAlong(descr, position));
}

// Takes descr by value, since the steplet goes on when the caller's reference may be gone, and
// shifts the points in its own copy.
Steplet CameraController::moveAlong(CameraMoveAnimDescr descr, Vec3 position) {
    for (Vec3& point : descr.points) point = point - descr.relativePosition + position;
    BezierPath path(descr.points);
    for (float gone = 0; gone < descr.duration;) {
        gone += float(Time::delta());
        place(path.point(descr.easing(std::min(gone / descr.duration, 1.f))).xy());
        co_yield nullptr;
    }
    // Lands on the exact end, also when the duration is 0 and the loop doesn't run.
    place(path.point(1).xy());
}

}
