// Which content bundles the running tournaments and events need. After an update of the game they are fetched anew.
//
//   EventBundles::asked.add({this, &Tournament::addBundles});      void addBundles(std::vector<std::string>& names)
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class EventBundles {
public:
    static inline Event<std::vector<std::string>&> asked;

    static std::vector<std::string> all() {
        std::vector<std::string> names;
        asked.raise(names);
        return names;
    }
};

}
