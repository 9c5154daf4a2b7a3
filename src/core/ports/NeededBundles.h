// Which content bundles the player's progress needs: without them the lobby would lack what is already part of it.
//
//   NeededBundles::asked.add({this, &Island::addNeededBundles});      void addNeededBundles(std::vector<std::string>& names)
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class NeededBundles {
public:
    static inline Event<std::vector<std::string>&> asked;

    static std::vector<std::string> all() {
        std::vector<std::string> names;
        asked.raise(names);
        return names;
    }
};

}
