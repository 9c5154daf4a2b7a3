#pragma once

#include "core/steplets/AbstractAsyncAction.h"

namespace game {

// Several that come one after the other.
class CompositeAsyncAction : public AbstractAsyncAction {
public:
    std::vector<Ref<AbstractAsyncAction>> items; // those that are gone are left out

    Steplet execute() override;
    static void describe(Describe<CompositeAsyncAction>&);
};

}
