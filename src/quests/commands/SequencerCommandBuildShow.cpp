/*
 * Stages a build as a small scene: camera, crew, dust, the build itself, celebration, and the way
 * back. show holds the order and yields to the other steplets, each of which has to end before the
 * next step. Hurrying cuts the pauses through isForceCompleting_ and the camera's move through
 * forceComplete, but the build and one celebration take place all the same.
 */
#include "quests/commands/SequencerCommandBuildShow.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/draw/IsoObject.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/camera/CameraController.h"
#include "lobby/life/BuildingCrew.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SequencerCommandBuildShow) { d.base<SequencerCommandBuildObject>(); }

namespace {

constexpr double coming = 0.6, working = 1, cheering = 0.5, looking = 1.5; // seconds
constexpr double inDust = 0.5; // of the last second: the new look comes while little is seen

using Things = std::vector<Ref<AbstractIsoStaticObject>>;

// One by one, when it is a group.
Things partsOf(const Ref<AbstractIsoStaticObject>& thing) {
    auto group = thing.as<CompositeIsoStaticObject>();
    return group ? group->groupObjects : Things{thing};
}

// Adds up where the parts are on the screen: three corners of the ground and the one opposite at
// full size. A part without an iso object, or a scene without a world, gives just a point.
Bounds boxOf(const Things& parts) {
    Bounds box;
    auto world = Scenes::find<IsoWorld>();
    for (auto& part : parts) {
        auto iso = part->isoObject();
        if (!world || !iso) {
            box.add(part->focusTransform()->position());
            continue;
        }
        for (Vec3 corner : {Vec3(), Vec3(iso->size.x, 0, 0), Vec3(0, iso->size.y, 0), iso->size})
            box.add(Vec3(world->toScreen(iso->position() + corner), 0));
    }
    return box;
}

// Inside the class it has to be called as game::play, since the member play hides it.
void play(const std::string& sound) { AudioManager::instance()->soundController().play(sound); }

void leaveBehind(const char* effect, Vec3 place, float size = 1) {
    auto blueprint = Assets::load<SceneNode>(effect);
    if (!blueprint) return;
    auto copy = instantiateAt(blueprint, place - Vec3(0, 0, 1));
    copy->setLocalScale(copy->localScale() * size);
    destroy(copy, 3);
}

}

void SequencerCommandBuildShow::play(const Value&) {
    if (auto object = thing())
        startSteplet(show(object));
    else
        stop();
}

// Ends the camera's move, on which comeNear waits. The pauses end by themselves, as pass looks at
// the flag each frame.
void SequencerCommandBuildShow::forceComplete() {
    if (auto camera = S::di<CameraController>(); camera && camera->isFocusing()) camera->completeMove();
}

Steplet SequencerCommandBuildShow::pass(double seconds) {
    for (double end = Time::now() + seconds; Time::now() < end && !isForceCompleting_;) co_yield nullptr;
}

// Until it fills a third of the picture, or all of it is seen.
Steplet SequencerCommandBuildShow::comeNear(Bounds place) {
    auto camera = S::di<CameraController>();
    if (!camera) co_return;
    Bounds seen = camera->viewBox();
    float aspect = seen.size().x / seen.size().y;
    // The larger need wins. For a box 4 wide and 1 high with an aspect of 1.5, the height asks for
    // 0.75 and the width for 4 * 0.6 / 1.5 = 1.6, so it is 1.6.
    CameraZoom zoom{.value = std::max(place.size().y * 0.75f, place.size().x * 0.6f / aspect),
                    .isClose = true};
    CameraFocus focus{.offset = Vec2(), .time = coming, .choseFastest = false};
    while (camera && !camera->tryFocusAndZoomSmooth(place.centre().xy(), zoom, focus)) co_yield nullptr;
    while (camera && camera->isFocusing()) co_yield nullptr;
}

Steplet SequencerCommandBuildShow::show(Ref<AbstractIsoStaticObject> thing) {
    auto camera = S::di<CameraController>();
    // Taken before the view comes near, since it is the zoom to go back to.
    float zoom = camera ? camera->targetOrCurrentZoomPercent() : 0;
    int stars = std::max(getParameterAsInt(2), 1);
    Bounds box = boxOf(partsOf(thing));
    BuildingCrew crew(thing);
    // Without a state nothing is built, so there is no work to show. Any text as the fourth
    // argument turns the work off, not just "itself".
    bool isWorkedAt = !getParameter(1).empty() && getParameter(3).empty();
    if (isWorkedAt) crew.work();
    co_yield comeNear(box);
    if (isWorkedAt) {
        for (int i = 0; i < stars && !isForceCompleting_; i++) {
            leaveBehind("island/Dust", box.centre(), std::clamp(box.size().x / 2, 0.6f, 1.6f));
            game::play("BuildAnything");
            // The last round is shorter, so that the build starts while the dust is still there.
            // One star gives 0.5 seconds of work, two give 1 + 0.5.
            co_yield pass(i + 1 < stars ? working : working - inDust);
        }
    }
    co_yield build(thing);
    // The first round is run even for who hurries. Two stars take 2 * 0.5 seconds here, and 1.5
    // more to look.
    for (int i = 0; i < stars && (i == 0 || !isForceCompleting_); i++) {
        if (thing) leaveBehind("island/Celebration", box.centre());
        game::play("star_lands");
        if (i == 0) crew.cheer();
        co_yield pass(cheering);
    }
    co_yield pass(looking);
    crew.rest();
    // Back to where the thing is well in the picture, and no more sea than need be.
    if (camera && getParameter(4) != "stays")
        camera->tryFocusAndZoomSmooth(box.centre().xy(), {zoom, true},
                                      {.time = coming, .choseFastest = false});
    stop();
}

// Each part of a group has a note of its own.
Steplet SequencerCommandBuildShow::build(Ref<AbstractIsoStaticObject> thing) {
    std::string state = getParameter(1);
    Things waiting = partsOf(thing);
    bool isGroup = waiting.size() > 1;
    // The base's build has to be named in full, because the one here hides it. When it refuses,
    // there are neither notes nor a bounce.
    if (state.empty() || !SequencerCommandBuildObject::build(thing, state)) co_return;
    // A single thing is waited for only while it is built soon. A group is also waited for until
    // each part has had its note.
    for (int note = 1; isBuiltSoon(thing) || (isGroup && !waiting.empty());) {
        // Only the front part is looked at, one a frame. So the notes rise in the group's order,
        // even if a later part is done first, and from the eighth part on the note stays the same.
        if (isGroup && !waiting.empty() && waiting.front()->currentStateSilent()->name == state) {
            game::play("octave_" + std::to_string(std::min(note++, 8)));
            leaveBehind("effects/Sparkle", waiting.front()->focusTransform()->position());
            waiting.erase(waiting.begin());
        }
        co_yield nullptr;
    }
    for (auto& part : partsOf(thing)) part->bounce();
}

}
