/*
 * Sends people to a thing to work, gathers those in view to cheer, and lets them go again.
 * Everyone sent or cheering is kept in people_, which rest() empties. places_ holds the spots
 * given out and goes into each search for another. work() and cheer() both put a sequence together
 * from a way to a spot, a leading Cancel and a closing animation.
 */
#include "lobby/life/BuildingCrew.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/life/DustyWay.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

namespace {

// Ilka knows how, Panda fetches, and the captain shows them where: somewhere else.
struct Job {
    const char *name, *move;
    bool turnsAway = false;
};
constexpr Job jobs[] = {
    {"ilka", "hammer"}, {"panda", "carry"}, {"captain", "point", true}, {"nora", "hammer"}};

}

void BuildingCrew::work() {
    auto field = S::di<IsoFieldController>();
    // The order of the jobs decides who gets a spot first. Those who aren't on the field, or are
    // disabled, are passed over.
    for (auto& job : jobs)
        for (auto& person : field->isoAlives())
            if (person && person->name == job.name && person->isCharacterEnabled())
                send(person, job.move, job.turnsAway);
}

bool BuildingCrew::canWalkTo(const IsoAlive& person, TileLight tile) {
    auto way =
        S::di<IsoFieldController>()->routeBuilder().buildRoute(*person.isoObject(), person.getTile(), tile);
    // A person already on the tile needs no route. Otherwise it has to end on that very tile, as
    // one that stops short doesn't count.
    return person.getTile() == tile || (!way.empty() && way.back() == tile);
}

void BuildingCrew::send(const Person& person, const char* move, bool turnsAway) {
    constexpr float near = 3; // steps along the tiles
    auto spot = IsoSpots::freeSpotBeside(*thing_, *person, places_);
    if (!spot || !canWalkTo(*person, FieldTiles::tileAt(spot->place))) return;
    // Noted only after both checks, so a person who can't get there takes no spot from the next.
    places_.push_back(spot->place);
    people_.push_back(person);
    bool isNear = person->isoDistanceTo(spot->place) <= near;
    // Turned by half a circle and brought back below 360: 270 becomes 450 and then 90.
    float looks = turnsAway ? std::fmod(spot->looks + 180, 360.f) : spot->looks;
    auto sequence = spot->way(person->name, thing_->name, "run");
    sequence.actions[0].direction = looks;
    if (!isNear) DustyWay::take(sequence, *person, spot->place);
    // Comes after the changes to actions[0], here and in DustyWay::take(): putting Cancel in front
    // moves the way to index 1.
    sequence.actions.insert(sequence.actions.begin(), {.actionType = IsoActionType::Cancel});
    sequence.actions.push_back({.actionType = IsoActionType::Animate, .trigger = move});
    person->doActionSequence(sequence, {}, {});
}

void BuildingCrew::cheer() {
    for (auto& person : S::di<IsoFieldController>()->isoAlives()) {
        // Those who sit, or are out of the picture, are left as they are.
        if (!person || !person->isCharacterEnabled() || person->seat() ||
            !DustyWay::isSeen(person->node()->position().xy()))
            continue;
        if (std::ranges::find(people_, person) == people_.end()) {
            if (person->isSent()) continue; // the story waits for them elsewhere
            // Added to the crew, so that rest() releases them together with the workers.
            people_.push_back(person);
        }
        IsoActionSequence sequence{.sequenceName = "cheer", .performerName = person->name};
        // Only who is in the way looks for a new spot. The others, and those for whom none is
        // free, cheer where they stand.
        auto spot = hides(*person) ? IsoSpots::freeSpotBeside(*thing_, *person, places_) : std::nullopt;
        if (spot) {
            places_.push_back(spot->place);
            sequence.actions = spot->way(person->name, thing_->name, "run").actions;
            sequence.actions[0].direction = NAN; // towards the viewer, as below
        }
        sequence.actions.insert(sequence.actions.begin(), {.actionType = IsoActionType::Cancel});
        sequence.actions.push_back(
            {.actionType = IsoActionType::Rotate, .direction = person->headingToViewer()});
        sequence.actions.push_back({.actionType = IsoActionType::Animate, .trigger = "cheer"});
        person->doActionSequence(sequence, {}, {});
    }
}

// Who stands between the thing and the viewer steps aside, or nobody sees what there is to cheer at.
bool BuildingCrew::hides(const IsoAlive& person) const {
    constexpr float halfPerson = 0.5f, height = 3; // as the viewer sees them, in tiles
    auto iso = thing_->isoObject();
    if (!iso) return false;
    Vec2 way = person.isoPosition() - IsoSpots::middleOf(*thing_);
    // The difference of x and y is the offset sideways, the negative sum the one towards the
    // viewer. For a thing of 2 by 2 tiles halfThing is 2: a person at (-1, -1) from its middle is
    // 0 aside, under 2.5, and 2 in front, between 0 and 5, and so hides it.
    float halfThing = (iso->size.x + iso->size.y) / 2, before = -way.x - way.y;
    return std::abs(way.x - way.y) < halfThing + halfPerson && before > 0 && before < halfThing + height;
}

void BuildingCrew::rest() {
    // The list is emptied before anybody is told, so a second call finds nobody and cancels
    // nothing.
    for (auto& person : std::exchange(people_, {})) {
        if (!person || !person->isCharacterEnabled()) continue;
        person->clearCurrentActionSequence();
        person->cancelAction({});
    }
}

}
