/*
 * Plays a person's sounds at the events of their moves, but only while the person's node is inside
 * the camera's view. The sound of a step is chosen by the ground tile under the node.
 */
#include "lobby/characters/DollSounds.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"
#include "lobby/field/IGround.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(DollSounds) {
    d.base<Scriptlet>();
    d.call("Step", &DollSounds::step);
    d.call("Hit", &DollSounds::hit);
    d.call("Yawn", &DollSounds::yawn);
}

void DollSounds::step() {
    auto ground = S::di<IGround>();
    auto world = Scenes::find<IsoWorld>();
    if (!ground || !world) return;
    Vec3 feet = world->toIso(node()->position().xy());
    // A plain cast would take -0.5 to tile 0 instead of -1.
    char letter = ground->groundAt({int(std::floor(feet.x)), int(std::floor(feet.y))});
    play(letter == 'p' ? "step_wood" : letter == 'b' ? "step_sand" : "step_grass");
}

void DollSounds::play(const std::string& sound) {
    auto camera = S::di<CameraController>();
    auto audio = AudioManager::instance();
    if (!audio || !camera) return;
    Bounds seen = camera->viewBox();
    Vec3 place = node()->position();
    // Set to the box's own depth, so that only x and y decide.
    place.z = seen.min.z;
    if (seen.contains(place)) audio->soundController().play(sound);
}

}
