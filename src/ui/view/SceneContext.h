// Parts of one scene that take turns, such as the island and the inside of a house. The first one begins.
//
//   SceneContext::setActiveContext("house");
#pragma once

#include "ui/view/OnOffObjects.h"

namespace game {

class SceneContext : public Scriptlet {
public:
    std::string contextName;
    OnOffObjects activeObjects;

    bool isActiveContext() const { return isActive_; }
    void setActive(bool value);
    static void setActiveContext(const std::string& nextContext); // one that isn't there: none is active

    void onCreate() override;
    static void describe(Describe<SceneContext>&);

private:
    bool isActive_ = false;
};

}
