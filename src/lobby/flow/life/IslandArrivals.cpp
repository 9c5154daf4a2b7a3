#include "lobby/flow/life/IslandArrivals.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "story/dialogue/Events.h"
#include "story/dialogue/IQuestLog.h"

namespace game {

DESCRIBE(IslandArrivals::Arrival) {
    d.field("name", &IslandArrivals::Arrival::name);
    d.field("questName", &IslandArrivals::Arrival::questName);
    d.field("questState", &IslandArrivals::Arrival::questState);
    d.field("untilQuest", &IslandArrivals::Arrival::untilQuest);
    d.field("untilState", &IslandArrivals::Arrival::untilState);
    d.field("x", &IslandArrivals::Arrival::x);
    d.field("y", &IslandArrivals::Arrival::y);
    d.field("angle", &IslandArrivals::Arrival::angle);
}
DESCRIBE(IslandArrivals) {
    d.base<Scriptlet>();
    d.field("arrivals", &IslandArrivals::arrivals);
}

void IslandArrivals::onStart() {
    subscribe<QuestStateChanged>({this, &IslandArrivals::welcome});
    welcome();
}

void IslandArrivals::welcome() {
    auto field = S::di<IsoFieldController>();
    auto quests = D::i<IQuestLog>();
    auto isReached = [&](const std::string& quest, QuestState state) {
        return quests && quests->getQuestState(quest) >= state;
    };
    for (const Arrival& arrival : arrivals) {
        if (!arrival.questName.empty() && !isReached(arrival.questName, arrival.questState)) continue;
        if (!arrival.untilQuest.empty() && isReached(arrival.untilQuest, arrival.untilState)) continue;
        auto person = field->getIsoFieldObjectByName(arrival.name).as<IsoAlive>();
        if (!person || person->isCharacterEnabled()) continue;
        auto tile = field->tiles().findNearest({float(arrival.x), float(arrival.y)}, [&](TileLight tile) {
            return !person->isTakenByAnother(tile);
        });
        if (tile) person->enableCharacter(tile->x, tile->y, arrival.angle, {});
    }
}

}
