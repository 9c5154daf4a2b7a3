// Random choices of the game logic, all drawn from Random::shared(). Main thread only.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"

namespace game {

class OXRandom {
public:
    static int randomValue(int min, int max) { return Random::shared().range(min, max); } // max is excluded

    template<class List> static void shuffleList(List& list) { Random::shared().shuffle(list); }
    // A shuffled copy.
    template<class T> [[nodiscard]] static std::vector<T> shuffleArray(std::vector<T> list) {
        shuffleList(list);
        return list;
    }
    // Elements of n different places in random order; all when there are fewer.
    template<class T> static std::vector<T> getRandomElements(int n, std::vector<T> list) {
        shuffleList(list);
        list.resize(std::clamp(n, 0, int(list.size())));
        return list;
    }

    // Letters and digits that no seed repeats. From any thread.
    static std::string getRandomString(int length);
};

}
