// Holders of two or three values that belong together.
#pragma once

#include "core/game.h"
#include "engine/base/Value.h"

namespace game {

template<class T1, class T2> struct GenericPairClass {
    T1 left;
    T2 right;
};

template<class T1, class T2, class T3> struct GenericTripleClass {
    T1 item1;
    T2 item2;
    T3 item3;
};

// Of anything.
using PairClass = GenericPairClass<Value, Value>;
using TripleClass = GenericTripleClass<Value, Value, Value>;

}
