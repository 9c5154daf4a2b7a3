/*
 * Finds the blueprint of a building site for a thing and a state, puts a copy of it into the scene
 * and starts it. Both ways in, build() for a single thing and buildGroup() for a group, get their
 * site from create(), which goes through the configured entries in order. They differ in what they
 * hand the site: a single thing comes with a start time, a duration and perhaps a sign, a group
 * only with itself. isMadeFor() asks the same entries but makes nothing.
 */
#include "lobby/objects/IsoBuildingObjectFactory.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IUserProfileController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "lobby/objects/IsoStaticBuildBark.h"
#include "lobby/objects/IsoStaticBuildingObject.h"

namespace game {

DESCRIBE(IsoBuildingObjectFactory::BuildObjects) {
    d.field("isoObjectName", &IsoBuildingObjectFactory::BuildObjects::isoObjectName);
    d.field("buildingObject", &IsoBuildingObjectFactory::BuildObjects::buildingObject);
    d.field("availableStates", &IsoBuildingObjectFactory::BuildObjects::availableStates);
    d.field("focusGroups", &IsoBuildingObjectFactory::BuildObjects::focusGroups);
}
DESCRIBE(IsoBuildingObjectFactory) {
    d.base<Scriptlet>();
    d.field("newBuildingObjects", &IsoBuildingObjectFactory::newBuildingObjects);
    d.field("buildingBark", &IsoBuildingObjectFactory::buildingBark);
}

void IsoBuildingObjectFactory::onCreate() {
    SceneComponentProvider::registerComponent<IsoBuildingObjectFactory>(this);
}

Ref<IsoStaticBuildingObject> IsoBuildingObjectFactory::create(const IsoFieldObject& object,
                                                              const std::string& state) const {
    auto profile = D::i<IUserProfileController>();
    std::string group = profile ? profile->focusGroupId() : "";
    auto serves = [](const std::vector<std::string>& some, const std::string& one) {
        return some.empty() || std::ranges::count(some, one);
    };
    // The order of the entries decides: one without states, placed before one that names the
    // state, takes the thing for itself. So special entries belong ahead of general ones.
    auto entry = std::ranges::find_if(newBuildingObjects, [&](const BuildObjects& one) {
        return one.isoObjectName == object.name && serves(one.availableStates, state) &&
               serves(one.focusGroups, group);
    });
    auto blueprint =
        entry == newBuildingObjects.end() ? nullptr : Assets::load<SceneNode>(entry->buildingObject);
    // The copy hangs under the thing's own marker for sites if it has one, else under the thing
    // itself.
    auto copy = blueprint ? instantiate(blueprint,
                                        object.buildingObjectPos ? object.buildingObjectPos : object.node())
                          : nullptr;
    return copy ? copy->get<IsoStaticBuildingObject>() : nullptr;
}

// Stricter than create(): an entry with an empty list of states fits there but doesn't count here,
// and the player's focus group isn't asked.
bool IsoBuildingObjectFactory::isMadeFor(const IsoStaticObject& object, const StateOfISO& state) const {
    return std::ranges::any_of(newBuildingObjects, [&](const BuildObjects& one) {
        return one.isoObjectName == object.name && std::ranges::count(one.availableStates, state.name);
    });
}

Ref<IsoStaticBuildingObject> IsoBuildingObjectFactory::buildGroup(CompositeIsoStaticObject& group) {
    auto site = create(group, "");
    if (site) site->startCompositeBuilding(&group);
    return site;
}

Ref<IsoStaticBuildingObject> IsoBuildingObjectFactory::build(IsoStaticObject& object, const StateOfISO& state,
                                                             int64_t startTimeStamp) {
    auto site = create(object, state.name);
    if (!site) {
        DebugConsole::log("There is no building object for " + object.name + " state " + state.name,
                          LogType::Error);
        return {};
    }
    // Whole seconds go to the site. A build of 0.4 seconds becomes 0 and so gets no sign.
    int seconds = int(roundEven(state.buildSeconds));
    Ref<IsoStaticBuildBark> bark;
    auto iso = object.isoObject();
    if (seconds > 0 && buildingBark && object.showBuildingBark && iso) {
        constexpr float lowest = 1; // flat things are seen below their sign
        // The sign goes over the middle of the top: a thing of size 4 by 2 by 0 gives the point
        // (2, 1, 1).
        Vec3 middle(iso->size.x / 2, iso->size.y / 2, std::max(iso->size.z, lowest));
        Vec2 top = Scenes::find<IsoWorld>()->toScreen(middle);
        bark = instantiate(buildingBark, object.node())->get<IsoStaticBuildBark>();
        // Added to the position the copy already has, so an offset set in the blueprint is kept.
        bark->node()->setPosition(bark->node()->position() + Vec3(top));
    }
    // Without a sign the site is started all the same, with an empty reference.
    site->startBuilding(&object, startTimeStamp, seconds, bark);
    return site;
}

}
