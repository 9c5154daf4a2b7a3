// Several that come one after the other.
#pragma once

#include "core/spare/AbstractAsyncAction.h"

namespace game {

class CompositeAsyncAction : public AbstractAsyncAction {
public:
    std::vector<Ref<AbstractAsyncAction>> items; // those that are gone are left out

    Steplet execute() override;
    static void describe(Describe<CompositeAsyncAction>&);
};

}
