/*
 * Plays sounds at a person's body, but only while it is within the camera's view. A step takes its
 * sound from the ground below the person.
 */
#include "lobby/flow/characters/DollSounds.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/world/objects/IsoAlive.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "ui/sound/SoundController.h"

namespace game {

DESCRIBE(DollSounds) {
    d.base<Scriptlet>();
    d.call("Step", &DollSounds::step);
    d.call("Hit", &DollSounds::hit);
    d.call("Yawn", &DollSounds::yawn);
}

void DollSounds::step() {
    auto person = node()->inParents<IsoAlive>();
    auto field = S::di<IsoFieldController>();
    if (!person || !field) return;
    char ground = field->tiles().groundAt(FieldTiles::tileAt(person->isoPosition()));
    // All other letters sound like grass, even the "w" that stands for a place outside the field.
    play(ground == 'p' ? "step_wood" : ground == 'b' ? "step_sand" : "step_grass");
}

void DollSounds::play(const std::string& sound) {
    auto camera = S::di<CameraController>();
    auto sounds = D::i<SoundController>();
    if (!sounds || !camera) return;
    Bounds seen = camera->viewBox();
    Vec3 place = node()->position();
    // Moved to the depth of the box, so only x and y decide.
    place.z = seen.min.z;
    if (seen.contains(place)) sounds->play(sound);
}

}
