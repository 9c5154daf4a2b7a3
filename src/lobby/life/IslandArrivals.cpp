#include "lobby/life/IslandArrivals.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/Events.h"
#include "lobby/life/IslandCast.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IslandArrivals) { d.base<Scriptlet>(); }

void IslandArrivals::onStart() {
    subscribe<QuestStateChanged>({this, &IslandArrivals::welcome});
    welcome();
}

void IslandArrivals::welcome() {
    auto field = S::di<IsoFieldController>();
    if (!field) return; // another scene is on its way
    for (const IslandCast::Arrival& arrival : IslandCast::instance()->arrivals) {
        if (!arrival.isNow()) continue;
        auto person = field->getIsoFieldObjectByName(arrival.name).as<IsoAlive>();
        if (!person || person->isCharacterEnabled()) continue;
        auto tile = field->tiles().findNearest({float(arrival.x), float(arrival.y)}, [&](TileLight tile) {
            return !person->isTakenByAnother(tile);
        });
        if (tile) person->enableCharacter(tile->x, tile->y, arrival.angle, {});
    }
}

}
