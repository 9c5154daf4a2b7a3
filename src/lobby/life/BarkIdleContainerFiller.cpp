/*
 * Turns the barks of the story that fit its node into idle items and hands them to the container.
 * The node is either a thing, which offers what happens at its place, or a person, who offers what
 * they begin. update() builds the whole list anew, on init(), when a quest changes, and when
 * onFrame() sees that building has begun or ended.
 */
#include "lobby/life/BarkIdleContainerFiller.h"

#include "core/eventbus/GameEvents.h"
#include "dialogue/Events.h"
#include "dialogue/Lua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "lobby/characters/DynamicIdleContainer.h"
#include "lobby/life/BarkCast.h"
#include "lobby/life/IsoAlivesContainer.h"
#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

namespace {

// Silent ones are watched again and again, a remark is heard once an evening.
constexpr const char* site = "site"; // wherever something is built
constexpr int silentWeight = 10, spokenWeight = 2, silentRest = 8, spokenRest = 60; // rests in searches

}

DESCRIBE(BarkIdleContainerFiller) { d.base<IdleContainerFiller>(); }

void BarkIdleContainerFiller::init(DynamicIdleContainer& container) {
    // An empty container_ marks the first call, so a second init() changes the container without
    // subscribing again.
    if (!container_) subscribe<QuestStateChanged>({this, &BarkIdleContainerFiller::update});
    container_ = &container;
    update();
}

void BarkIdleContainerFiller::onFrame() {
    auto thing = node()->get<AbstractIsoStaticObject>();
    // update() stores the new state in isSite_, so this fires once per change and not in each
    // frame.
    if (container_ && thing && thing->canBeRushed() != isSite_) update();
}

void BarkIdleContainerFiller::update() {
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    auto thing = node()->get<AbstractIsoStaticObject>();
    auto here = node()->get<IsoFieldObject>()->name;
    isSite_ = thing && thing->canBeRushed();
    std::vector<std::shared_ptr<IdleItem>> now;
    for (auto& bark : story->conversations) {
        auto head = [&](const char* title) -> auto& {
            return parlivo::Field::lookupValue(bark->fields, title);
        };
        auto& place = head("Place");
        // A thing takes barks with its own name as their place and, while it can be rushed, those
        // of "site". A person takes only barks without a place.
        bool isHere = thing ? place == here || (isSite_ && place == site) : place.empty();
        // Barks with an event are left out here; IdleScenarioItem picks those when their event
        // comes.
        if (!isHere || head("Kind") != "Bark" || !head("Event").empty() || !Lua::isTrue(head("Condition")))
            continue;
        BarkCast cast(*story, *bark);
        // Nobody may be left in the cast as quests stand now, and names[0] is read below. For a
        // person, names[0] also decides whose bark it is, so two people don't both offer it.
        if (cast.names.empty() || (!thing && cast.names[0] != here)) continue;
        auto item = D::i<IsoAlivesContainer>()->idle(bark->title, thing ? here : "");
        item->idleName = bark->title;
        // A silent bark gets 10 and rests for 8, a spoken one gets 2 and rests for 60.
        item->priority = cast.isSpoken ? spokenWeight : silentWeight;
        item->cooldown = cast.isSpoken ? spokenRest : silentRest;
        item->mainCharacterName = cast.names[0];
        item->additionalCharacterNames = {cast.names.begin() + 1, cast.names.end()};
        item->place = thing ? here : "";
        item->isWork = place == site;
        item->isSpoken = cast.isSpoken;
        // Set only if the field is filled: "True" means by night, other text not by night, and an
        // empty field leaves the item as it was.
        if (auto& time = head("By Night"); !time.empty()) item->isByNight = time == "True";
        item->minute = Text::parse<int>(head("Minute"));
        now.push_back(item);
    }
    // items_ has the new list before the container is told, so idleItems() is up to date during
    // the call. The container gets the old list along with it.
    auto before = std::exchange(items_, now);
    container_->updateIdleContainer(now, before);
}

}
