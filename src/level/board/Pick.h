// One of a list by lot. The list isn't empty.
#pragma once

#include "engine/base/Random.h"

namespace game {

template<class List> auto& pick(List& list) {
    return list[size_t(Random::shared().range(0, int(std::size(list))))];
}

}
