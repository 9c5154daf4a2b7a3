#include "live/events/framework/SinglePlayerDependedObjectLoader.h"

#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

DESCRIBE(SinglePlayerDependedObjectLoader) {
    describeFields(d);
    d.field("eventName", &SinglePlayerDependedObjectLoader::eventName);
}
DESCRIBE_ENUM(EventObjects::Kind, LobbyIcon, LevelHook, LevelSign, Decoration);
DESCRIBE(EventObjects) {
    d.base<Scriptlet>();
    d.field("kind", &EventObjects::kind);
    d.field("objectParent", &EventObjects::objectParent);
}

Ref<BaseSinglePlayerEvent> SinglePlayerDependedObjectLoader::getDependedComponent() {
    auto manager = D::i<SinglePlayerEventManager>();
    auto event = manager ? manager->getEventByName(eventName) : nullptr;
    return event && event->isReallyActivated() ? event : nullptr;
}

const PathAndBundleNamePair& EventObjects::pathOf(const BaseSinglePlayerEvent& event) const {
    switch (kind) {
    case Kind::LobbyIcon:
        return event.lobbyIcon;
    case Kind::LevelHook:
        return event.levelHook;
    case Kind::LevelSign:
        return event.levelSign;
    default:
        return event.decoration;
    }
}

// An event may begin while the scene is there, and the manager may come later than the first scene.
Steplet EventObjects::work() {
    while (true) {
        if (auto manager = D::i<SinglePlayerEventManager>())
            for (auto& event : manager->events()) {
                auto& path = pathOf(*event);
                if (path.fullPath.empty() || !event->isReallyActivated() ||
                    !made_.insert(event->name()).second)
                    continue;
                auto loader = node()->add<SinglePlayerDependedObjectLoader>();
                loader->autoLoad = false;
                loader->eventName = event->name();
                loader->pathToBlueprint = path;
                loader->objectParent = objectParent;
                loader->startSteplet(loader->load());
            }
        co_yield nullptr;
    }
}

}
