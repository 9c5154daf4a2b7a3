// Who needs which content bundles. Whoever does adds their names when asked:
//
//   NeededBundles::forProgress.add({this, &Island::addNeededBundles});      void addNeededBundles(std::vector<std::string>& names)
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class NeededBundles {
public:
    using Question = Event<std::vector<std::string>&>;

    static inline Question forProgress; // without them the lobby would lack what is already part of it
    // Running tournaments and events: fetched anew after an update of the game.
    static inline Question forEvents;

    static std::vector<std::string> of(Question& question) {
        std::vector<std::string> names;
        question.raise(names);
        return names;
    }
};

}
