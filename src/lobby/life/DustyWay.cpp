/*
 * Replaces a walk by a jump and raises a puff at either end. take() changes actions[0], so the
 * sequence mustn't be empty and its way has to come first when it is called.
 */
#include "lobby/life/DustyWay.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"

namespace game {

void DustyWay::take(IsoActionSequence& way, const IsoAlive& person, Vec2 place) {
    way.actions[0].actionType = IsoActionType::TeleportOnTile;
    raiseDust(person.isoPosition());
    raiseDust(place);
}

bool DustyWay::isSeen(Vec2 place) {
    auto camera = S::di<CameraController>();
    // Without a camera everything counts as seen.
    if (!camera) return true;
    Bounds seen = camera->viewBox();
    // Takes the depth from the box itself, so only x and y decide.
    return seen.contains(Vec3(place, seen.centre().z));
}

void DustyWay::raiseDust(Vec2 tile) {
    auto dust = Assets::load<SceneNode>("island/Puff");
    auto world = Scenes::find<IsoWorld>();
    if (!dust || !world) return;
    // isSeen() wants a place in the world, so the middle of the tile is converted first.
    Vec2 place = world->toScreen(Vec3(tile + Vec2(0.5f, 0.5f), 0));
    if (isSeen(place)) destroy(instantiateAt(dust, Vec3(place + Vec2(0, 0.5f), -5)), 2);
}

}
