/*
 * Steers the lobby camera from cut-scenes. The base command's play finds the camera and calls the
 * virtual move: true keeps the command open until a callback or steplet ends it, false ends it at
 * once, whether the camera refused or there is nothing to wait for. The helpers targetAt, zoomAt
 * and focusAt read parameters from a given index on, so that commands with differently ordered
 * parameters can share them.
 */
#include "quests/commands/LobbyCameraCommands.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/util/StringTools.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/anim/OneShotAnim.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/commands/AnimationDescrKeeper.h"

namespace game {

DESCRIBE(SequencerCommandCameraCommand) { d.base<ExtendedSequencerCommand>(); }
DESCRIBE(SequencerCommandFocusCameraOn) { d.base<SequencerCommandCameraCommand>(); }
DESCRIBE(SequencerCommandFocusAndZoomCameraOn) { d.base<SequencerCommandCameraCommand>(); }
DESCRIBE(SequencerCommandFocusAndZoomCameraXY) { d.base<SequencerCommandCameraCommand>(); }
DESCRIBE(SequencerCommandFocusAndZoomCameraXYWorld) { d.base<SequencerCommandFocusAndZoomCameraXY>(); }
DESCRIBE(SequencerCommandSetPercentZoom) { d.base<SequencerCommandCameraCommand>(); }
DESCRIBE(SequencerCommandSetZoomSmooth) { d.base<SequencerCommandCameraCommand>(); }
DESCRIBE(SequencerCommandCameraFollow) { d.base<SequencerCommandCameraCommand>(); }
DESCRIBE(SequencerCommandCameraStopFollow) { d.base<SequencerCommandCameraCommand>(); }
DESCRIBE(SequencerCommandCameraMove) { d.base<SequencerCommandCameraCommand>(); }

void SequencerCommandCameraCommand::play(const Value&) {
    auto camera = S::di<CameraController>();
    if (!camera || !move(*camera)) stop();
}

void SequencerCommandCameraCommand::forceComplete() {
    auto camera = S::di<CameraController>();
    // For a busy camera the end of the command is left to the callback of its move. An idle one
    // has no move to complete, so the command is ended directly.
    if (camera && camera->isBusy())
        camera->completeMove();
    else
        stop();
}

// Reads two parameters, the name and after it the type, which falls back to isoObjectType. An
// empty name, "null", an unknown type and a thing that isn't found give an empty reference alike.
Ref<SceneNode> SequencerCommandCameraCommand::targetAt(size_t index) const {
    std::string name = getParameter(index), type = getParameter(index + 1, isoObjectType);
    if (name.empty() || name == "null") return {};
    if (type == oneShotAnimType) {
        auto animation = OneShotAnim::spawned(name);
        return animation ? animation->focusTransform() : nullptr;
    }
    auto field = type == isoObjectType ? S::di<IsoFieldController>() : nullptr;
    auto object = field ? field->getIsoFieldObjectByName(name) : nullptr;
    return object ? object->focusTransform() : nullptr;
}

// "75%" gives 75 as a percentage and "1.5" gives 1.5 as a plain zoom value. Text that is no number
// falls back to 50 percent.
CameraZoom SequencerCommandCameraCommand::zoomAt(size_t index) const {
    std::string text = getParameter(index, "50%");
    bool isPercent = text.find('%') != text.npos;
    auto number = StringTools::floatTryParse(Text::replace(text, "%", ""));
    return number ? CameraZoom{*number, isPercent} : CameraZoom{50, true};
}

// Uses four parameters from the index on: offset x and y, time, and whether to choose the fastest.
// An empty first one leaves the offset unset, which is not the same as an offset of 0, 0.
CameraFocus SequencerCommandCameraCommand::focusAt(size_t index) {
    std::optional<Vec2> offset;
    if (!getParameter(index).empty()) offset = {getParameterAsFloat(index), getParameterAsFloat(index + 1)};
    return {.offset = offset,
            .time = getParameterAsFloat(index + 2, -1),
            .choseFastest = getParameterAsBool(index + 3),
            .onFocused = {this, [this] { stop(); }}};
}

bool SequencerCommandFocusCameraOn::move(CameraController& camera) {
    auto target = targetAt(0);
    // The name and type take parameters 0 and 1, so the focus starts at 2. Without a target the
    // result is false and the command ends.
    return target && camera.tryFocusOnObjectSmooth(target, focusAt(2));
}

bool SequencerCommandFocusAndZoomCameraOn::move(CameraController& camera) {
    auto target = targetAt(1);
    // The zoom comes first here, which moves the target to 1 and 2 and the focus to 3 up to 6.
    return target && camera.tryFocusAndZoomSmooth(target, zoomAt(0), focusAt(3));
}

Vec2 SequencerCommandFocusAndZoomCameraXY::point() const {
    auto world = Scenes::find<IsoWorld>();
    Vec3 tile(getParameterAsFloat(1), getParameterAsFloat(2), 0);
    // Without an IsoWorld the two numbers are used as they are, with no conversion from tiles.
    return world ? world->toScreen(tile) : tile.xy();
}

bool SequencerCommandFocusAndZoomCameraXY::move(CameraController& camera) {
    return camera.tryFocusAndZoomSmooth(point(), zoomAt(0),
                                        {.time = getParameterAsFloat(3, -1),
                                         .choseFastest = getParameterAsBool(4),
                                         .onFocused = {this, [this] { stop(); }}});
}

bool SequencerCommandSetPercentZoom::move(CameraController& camera) {
    CameraZoom zoom = zoomAt(0);
    // Nothing here reports back later, so the result is ignored and the command ends at once.
    zoom.isPercent ? camera.trySetPercentZoom(zoom.value) : camera.trySetZoom(zoom.value);
    return false;
}

bool SequencerCommandSetZoomSmooth::move(CameraController& camera) {
    // The order is zoom, target name and type, offset x and y, then time at 5. Unlike in the focus
    // commands, a missing target is passed on and doesn't end the command by itself.
    return camera.trySetZoomSmooth(zoomAt(0), getParameterAsFloat(5, -1), {this, [this] { stop(); }},
                                   targetAt(1), {getParameterAsFloat(3), getParameterAsFloat(4)});
}

bool SequencerCommandCameraFollow::move(CameraController& camera) {
    // Following goes on after the command has ended. Without a target the camera isn't touched, so
    // an earlier following stays too.
    if (auto target = targetAt(0))
        camera.tryFollowObject(target, {getParameterAsFloat(2), getParameterAsFloat(3)},
                               getParameterAsBool(4));
    return false;
}

bool SequencerCommandCameraStopFollow::move(CameraController& camera) {
    // With "true" the camera first comes to rest on what it follows, and the steplet ends the
    // command; otherwise following stops right away.
    if (getParameterAsBool(0)) {
        startSteplet(waitForRest(&camera));
        return true;
    }
    camera.stopFollowing();
    return false;
}

void SequencerCommandCameraStopFollow::forceComplete() {
    // Replaces the base version, which would complete a move: here following is broken off
    // wherever the camera is.
    if (auto camera = S::di<CameraController>()) camera->stopFollowing();
    stop();
}

Steplet SequencerCommandCameraStopFollow::waitForRest(Ref<CameraController> camera) {
    constexpr float stillness = 0.00001f;
    // Infinitely far away, so the first comparison can't pass for rest. It takes at least two
    // looks at the camera, one frame apart, to find it still.
    Vec2 before(INFINITY, INFINITY);
    while (camera) {
        Vec2 now = camera->playerCamera()->node()->position().xy();
        if ((now - before).length() < stillness) break;
        before = now;
        co_yield nullptr;
    }
    // The loop also ends when the camera is gone, hence the second check.
    if (camera) camera->stopFollowing();
    stop();
}

bool SequencerCommandCameraMove::move(CameraController& camera) {
    auto* way = AnimationDescrKeeper::instance()->getDescr(getParameter(0));
    auto field = S::di<IsoFieldController>();
    std::string name = getParameter(1);
    auto object = field && !name.empty() ? field->getIsoFieldObjectByName(name) : nullptr;
    // An unknown way leaves the camera alone. Without an object the position passed along is 0, 0,
    // 0. The command doesn't wait for the movement.
    if (way) camera.applyMovingDescr(*way, object ? object->node()->position() : Vec3());
    return false;
}

}
