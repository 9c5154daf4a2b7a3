// Nodes that are shown, and others that are hidden, while something is on.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

struct OnOffObjects {
    std::vector<Ref<SceneNode>> onObjects, offObjects;

    void on() const { setStatus(true); }
    void off() const { setStatus(false); }
    void setStatus(bool isOn) const {
        // What goes on first, so that the switch never shows nothing.
        for (bool pass : {true, false})
            for (auto* list : {&onObjects, &offObjects})
                if ((list == &onObjects) == (isOn == pass))
                    for (auto& node : *list)
                        if (node && node->isActive() != pass) node->setActive(pass);
    }
    static void describe(Describe<OnOffObjects>&);
};

// Switches them along with itself.
class OnOffObjectsScriptlet : public Scriptlet {
public:
    OnOffObjects onOffObjects;
    void onEnable() override { onOffObjects.on(); }
    void onDisable() override { onOffObjects.off(); }
    static void describe(Describe<OnOffObjectsScriptlet>&);
};

// Switches them on where there is memory for more than the plainest looks, else off.
class HighPerfomanceOnOffObjects : public Scriptlet {
public:
    static constexpr int enoughMemory = 2048; // megabytes: more than these

    OnOffObjects onOffObjects;
    void onEnable() override;
    static void describe(Describe<HighPerfomanceOnOffObjects>&);
};

// Shows one of several states.
class UIState : public Scriptlet {
public:
    std::vector<OnOffObjects> states;
    int currentState = 0;

    // The number of states itself switches all off; anything else that isn't a state changes nothing.
    int setState(int state);
    void onCreate() override { setState(currentState); }
    static void describe(Describe<UIState>&);
};

}
