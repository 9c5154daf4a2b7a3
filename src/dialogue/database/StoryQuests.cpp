/*
 * Describes how the list of quest changes is read from content and gives access to it through
 * instance(); the nested types are described separately because quests contain lists of them.
 */
#include "dialogue/database/StoryQuests.h"

#include "engine/assets/Assets.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(StoryQuests::ThingState) {
    d.field("thing", &StoryQuests::ThingState::thing);
    d.field("state", &StoryQuests::ThingState::state);
}
DESCRIBE(StoryQuests::Quest) {
    d.field("name", &StoryQuests::Quest::name);
    d.field("stars", &StoryQuests::Quest::stars);
    d.field("thing", &StoryQuests::Quest::thing);
    d.field("state", &StoryQuests::Quest::state);
    d.field("choice", &StoryQuests::Quest::choice);
    d.field("also", &StoryQuests::Quest::also);
    d.field("fog", &StoryQuests::Quest::fog);
    d.field("picture", &StoryQuests::Quest::picture);
}
DESCRIBE(StoryQuests) {
    d.base<Assetlet>();
    d.field("quests", &StoryQuests::quests);
}

// Gives an empty list if loading finds nothing, so callers can go through quests without a null
// check.
Ref<StoryQuests> StoryQuests::instance() {
    auto found = Assets::load<StoryQuests>("story/quests");
    return found ? found : Ref<StoryQuests>(new StoryQuests);
}

}
