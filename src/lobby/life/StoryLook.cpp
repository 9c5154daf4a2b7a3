/*
 * Picks the node's sprite by the state of the story, once at the start and again whenever a quest
 * changes its state.
 */
#include "lobby/life/StoryLook.h"

#include "core/eventbus/GameEvents.h"
#include "dialogue/Events.h"

namespace game {

DESCRIBE(StoryLook::Look) {
    d.base<StorySpan>();
    d.field("sprite", &StoryLook::Look::sprite);
}
DESCRIBE(StoryLook) {
    d.base<Scriptlet>();
    d.field("looks", &StoryLook::looks);
}

void StoryLook::onStart() {
    subscribe<QuestStateChanged>({this, &StoryLook::show});
    show();
}

void StoryLook::onDestroy() {
    if (auto events = D::i<GameEventManager>())
        events->unsubscribe<QuestStateChanged>({this, &StoryLook::show});
}

void StoryLook::show() {
    // Runs on after a match: if looks 0 and 2 both apply, 2 is written last and stays.
    for (auto& look : looks)
        if (look.isNow()) node()->get<SpriteRenderer>()->sprite = look.sprite;
}

}
