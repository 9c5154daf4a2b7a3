/*
 * Puts people to work around a thing, lets those in view cheer, and releases them again. Whoever
 * gets something to do is remembered in people_, which rest empties. Work and cheer start new
 * sequences with a Cancel, so they replace what the person was doing.
 */
#include "lobby/flow/life/BuildingCrew.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/world/objects/IsoFieldController.h"

namespace game {

namespace {

// Ilka knows how, Panda fetches, and the captain shows them where: somewhere else.
struct Job {
    const char *name, *move;
    bool turnsAway = false;
};
constexpr Job jobs[] = {
    {"ilka", "hammer"}, {"panda", "carry"}, {"captain", "point", true}, {"nora", "hammer"}};

// The person takes the z of the view's centre, so that only x and y decide. Without a camera
// everybody counts as seen.
bool isSeen(const IsoAlive& person) {
    auto camera = S::di<CameraController>();
    if (!camera) return true;
    Bounds seen = camera->viewBox();
    return seen.contains(Vec3(person.node()->position().xy(), seen.centre().z));
}

void raiseDust(const IsoAlive& person) {
    auto dust = Assets::load<SceneNode>("island/Puff");
    if (dust && isSeen(person))
        destroy(instantiateAt(dust, person.node()->position() + Vec3(0, 0.6f, -1)), 2);
}

}

void BuildingCrew::work() {
    auto field = S::di<IsoFieldController>();
    for (auto& job : jobs)
        for (auto& person : field->isoAlives())
            if (person && person->name == job.name && person->isCharacterEnabled())
                send(person, job.move, job.turnsAway);
}

// Nobody waits for who is far away: they are off in a cloud of dust, and there in another one.
void BuildingCrew::send(const Person& person, const char* move, bool turnsAway) {
    constexpr float near = 3; // steps along the tiles
    // Who finds no free spot is neither sent nor remembered, so rest won't touch them on this
    // account. The thing must be set by now.
    auto spot = IsoSpots::freeSpotAt(*thing_, *person);
    if (!spot) return;
    people_.push_back(person);
    // A distance of exactly 3 is still walked; anything above it is a teleport.
    bool isNear = person->isoDistanceTo(spot->place) <= near;
    // Half a turn, kept below 360: a spot that looks to 270 gives 450, and so 90.
    float looks = turnsAway ? std::fmod(spot->looks + 180, 360.f) : spot->looks;
    auto sequence = spot->way(person->name, thing_->name, "run");
    sequence.actions[0].direction = looks;
    if (!isNear) {
        sequence.actions[0].actionType = IsoActionType::TeleportOnTile;
        raiseDust(*person);
    }
    // Put in front only now: the lines above change actions[0] as the first step of the way, and
    // from here on index 0 is the Cancel.
    sequence.actions.insert(sequence.actions.begin(), {.actionType = IsoActionType::Cancel});
    sequence.actions.push_back({.actionType = IsoActionType::Animate, .trigger = move});
    person->doActionSequence(sequence, {}, {});
    // The position is read again after the sequence has begun, unlike the first puff, which marks
    // where they left.
    if (!isNear) raiseDust(*person);
}

// Seated people and those out of view are passed over. The crew cheers even if sent, as work has
// sent them itself; others join only when not sent, and are then remembered so that rest releases
// them too.
void BuildingCrew::cheer() {
    for (auto& person : S::di<IsoFieldController>()->isoAlives()) {
        if (!person || !person->isCharacterEnabled() || person->seat() || !isSeen(*person)) continue;
        if (std::ranges::find(people_, person) == people_.end()) {
            if (person->isSent()) continue; // the story waits for them elsewhere
            people_.push_back(person);
        }
        person->doActionSequence(
            {.sequenceName = "cheer",
             .performerName = person->name,
             .actions = {{.actionType = IsoActionType::Cancel},
                         {.actionType = IsoActionType::Rotate, .direction = person->headingToViewer()},
                         {.actionType = IsoActionType::Animate, .trigger = "cheer"}}},
            {}, {});
    }
}

void BuildingCrew::rest() {
    // The list is emptied before anyone is released, so a second rest finds nobody.
    for (auto& person : std::exchange(people_, {})) {
        if (!person || !person->isCharacterEnabled()) continue;
        person->clearCurrentActionSequence();
        person->cancelAction({});
    }
}

}
