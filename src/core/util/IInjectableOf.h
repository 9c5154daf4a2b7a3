// A component that is handed a T, mostly right after it was copied from a template.
#pragma once

#include "core/game.h"

namespace game {

template<class T> class IInjectableOf {
public:
    virtual ~IInjectableOf() = default;
    virtual void inject(T value) = 0;
};

}
