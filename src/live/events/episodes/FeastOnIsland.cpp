/*
 * Hangs a feast's decorations on the island when it is created, and sets its music. FeastOnIsland
 * finds the feast of the day, loads its blueprint and hands the scenery and the things to
 * FeastDecorations::hang(), which puts copies of the pictures on children with a matching name.
 * Copies that depend on a look are kept in hangings_, and onFrame() shows or hides them as the
 * state of their thing changes.
 */
#include "live/events/episodes/FeastOnIsland.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "live/events/framework/SinglePlayerEventsCalendar.h"
#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

DESCRIBE(FeastOnIsland) {
    d.base<Scriptlet>();
    d.field("scenery", &FeastOnIsland::scenery);
    d.field("things", &FeastOnIsland::things);
    d.field("music", &FeastOnIsland::music);
}
DESCRIBE(FeastDecorations::Decoration) {
    d.field("thing", &FeastDecorations::Decoration::thing);
    d.field("on", &FeastDecorations::Decoration::on);
    d.field("picture", &FeastDecorations::Decoration::picture);
    d.field("looks", &FeastDecorations::Decoration::looks);
}
DESCRIBE(FeastDecorations) {
    d.base<Scriptlet>();
    d.field("decorations", &FeastDecorations::decorations);
}

void FeastOnIsland::onCreate() {
    std::string feast = SinglePlayerEventsCalendar().getFeast(DateTimeProvider::now());
    auto bundles = D::i<ILoadedBundles>();
    if (feast.empty() || !bundles || !bundles->existsCurrentOrIncludedBundle(feast)) return;
    auto blueprint = bundles->loadAssetFromBundle<SceneNode>({"", "Island", feast});
    if (!blueprint) return;
    // Reached only with a blueprint at hand, so without one the playlist stays as it was. A
    // blueprint that lacks FeastDecorations still changes the music.
    if (music) music->playListName = music->trackName = music->nightTrackName = feast;
    auto decorations = instantiate(blueprint, node())->get<FeastDecorations>();
    if (!decorations) return;
    for (auto& place : {scenery, things})
        if (place) decorations->hang(place);
}

void FeastDecorations::hang(const Ref<SceneNode>& among) {
    for (auto& thing : among->children())
        for (auto& decoration : decorations) {
            if (thing->name != decoration.thing) continue;
            std::vector<Ref<SceneNode>> places;
            // Each path gets a copy of its own: two paths make two, none makes one on the thing
            // itself. Copies go below the thing, so the list of children being walked stays the
            // same.
            for (auto& path : decoration.on) places.push_back(thing->at(path));
            if (places.empty()) places.push_back(thing);
            for (auto& place : places) {
                auto copy = instantiate(decoration.picture, place);
                copy->toFirst(); // below what hangs over it, such as a palm's crown
                // A copy bound to looks starts hidden, until onFrame() finds its thing in one of
                // them.
                copy->setActive(decoration.looks.empty());
                if (!decoration.looks.empty()) hangings_.push_back({copy, thing, decoration.looks});
            }
        }
}

void FeastDecorations::onFrame() {
    for (auto& [picture, thing, looks] : hangings_) {
        // A thing without such an object, or without a state, counts as not having the look, and
        // its picture is hidden.
        auto object = picture && thing ? thing->get<AbstractIsoStaticObject>() : nullptr;
        auto* state = object ? object->currentState() : nullptr;
        bool isSeen = state && std::ranges::find(looks, state->name) != looks.end();
        if (picture && picture->isActive() != isSeen) picture->setActive(isSeen);
    }
}

}
