/*
 * Switches the direct children of its node by the story span, at the start and again at each
 * change of a quest's state. The node itself is left alone, so this scriptlet keeps listening.
 */
#include "lobby/life/StoryScenery.h"

#include "core/eventbus/GameEvents.h"
#include "dialogue/Events.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(StoryScenery) {
    d.base<Scriptlet>();
    d.field("span", &StoryScenery::span);
}

void StoryScenery::onStart() {
    subscribe<QuestStateChanged>({this, &StoryScenery::show});
    show();
}

void StoryScenery::onDestroy() {
    if (auto events = D::i<GameEventManager>())
        events->unsubscribe<QuestStateChanged>({this, &StoryScenery::show});
}

void StoryScenery::show() {
    for (auto& child : node()->children()) child->setActive(span.isNow());
}

}
