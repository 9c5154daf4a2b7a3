/*
 * Enables people on the field once the quests have come far enough, and answers whether someone is
 * away. It looks at once on start and again after each quest change. It never disables anyone: an
 * arrival whose time is over is merely skipped, and counts in isAway.
 */
#include "lobby/flow/life/IslandArrivals.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/life/BarkCast.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "story/dialogue/Events.h"
#include "story/dialogue/IQuestLog.h"
#include "story/dialogue/database/DialogueDatabaseController.h"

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

void IslandArrivals::onCreate() { SceneComponentProvider::registerComponent<IslandArrivals>(this); }

void IslandArrivals::onStart() {
    subscribe<QuestStateChanged>({this, &IslandArrivals::welcome});
    // Quests may have moved on before this started, and no event would come for them.
    welcome();
}

// The order of the enum counts, so a later state has reached the earlier ones too. Without a quest
// log nothing is reached: arrivals without a quest are then present, and none has ended.
bool IslandArrivals::isReached(const std::string& quest, QuestState state) {
    auto quests = D::i<IQuestLog>();
    return quests && quests->getQuestState(quest) >= state;
}

// The start belongs to the stay, the end doesn't: the moment untilState is reached, the arrival is
// over.
bool IslandArrivals::isPresent(const Arrival& arrival) {
    return (arrival.questName.empty() || isReached(arrival.questName, arrival.questState)) &&
           (arrival.untilQuest.empty() || !isReached(arrival.untilQuest, arrival.untilState));
}

// One person may have several arrivals. If the first has ended and the second hasn't begun, they
// are away; once the second begins, they aren't. Who has no ended arrival, or isn't listed, isn't
// away either.
bool IslandArrivals::isAway(const std::string& person) const {
    bool hasLeft = false;
    for (const Arrival& arrival : arrivals) {
        if (arrival.name != person) continue;
        if (isPresent(arrival)) return false;
        hasLeft |= !arrival.untilQuest.empty() && isReached(arrival.untilQuest, arrival.untilState);
    }
    return hasLeft;
}

// True as well when there is no island, no database or no such conversation: then there is nobody
// to wait for.
bool IslandArrivals::areAllHereFor(const std::string& talk) {
    auto people = S::di<IslandArrivals>();
    auto stories = DialogueDatabaseController::instance();
    auto conversation = people && stories ? stories->masterDatabase()->getConversation(talk) : nullptr;
    return !conversation || std::ranges::none_of(BarkCast(*stories->masterDatabase(), *conversation).names,
                                                 [&](auto& name) { return people->isAway(name); });
}

void IslandArrivals::welcome() {
    auto field = S::di<IsoFieldController>();
    for (const Arrival& arrival : arrivals) {
        if (!isPresent(arrival)) continue;
        auto person = field->getIsoFieldObjectByName(arrival.name).as<IsoAlive>();
        // Who is already enabled is left alone, so repeated calls don't move them back to their
        // arrival tile.
        if (!person || person->isCharacterEnabled()) continue;
        // The described tile is a wish; the nearest one not taken by another is used. If there is
        // none, the person stays disabled and the next quest change tries again.
        auto tile = field->tiles().findNearest({float(arrival.x), float(arrival.y)}, [&](TileLight tile) {
            return !person->isTakenByAnother(tile);
        });
        if (tile) person->enableCharacter(tile->x, tile->y, arrival.angle, {});
    }
}

}
