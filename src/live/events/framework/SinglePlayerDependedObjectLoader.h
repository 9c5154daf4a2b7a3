// Brings what belongs to an event into a scene, while it runs: its icon, its sign in the level. The blueprint takes the event.
//
// EventObjects makes one for each event that has such a blueprint, so no scene lists events:
//
//   - EventObjects: {kind: lobbyIcon}
#pragma once

#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "ui/bundles/AbstractDependedObjectLoader.h"

namespace game {

class SinglePlayerDependedObjectLoader : public AbstractDependedObjectLoader<Ref<BaseSinglePlayerEvent>> {
public:
    std::string eventName;

    static void describe(Describe<SinglePlayerDependedObjectLoader>&);

protected:
    Ref<BaseSinglePlayerEvent> getDependedComponent() override; // absent as long as it doesn't run
};

class EventObjects : public Scriptlet {
public:
    enum class Kind { LobbyIcon, LevelHook, LevelSign, Decoration };
    Kind kind{};
    Ref<SceneNode> objectParent; // absent: the own node

    void onEnable() override { startSteplet(work()); }
    static void describe(Describe<EventObjects>&);

private:
    Steplet work();
    const PathAndBundleNamePair& pathOf(const BaseSinglePlayerEvent& event) const;

    std::set<std::string> made_; // by the names of their events
};

}
