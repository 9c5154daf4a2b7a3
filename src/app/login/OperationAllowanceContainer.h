// Says when what comes from outside may take effect: never in the middle of a level, nor under an open popup.
#pragma once

#include "core/game.h"
#include "core/ports/IServerSyncAllowanceContainer.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class OperationAllowanceContainer : public IServerSyncAllowanceContainer,
                                    public IStartService,
                                    public std::enable_shared_from_this<OperationAllowanceContainer> {
public:
    bool isProductsUpdateAllowed() const; // other products, with another focus group
    bool isServerSyncAllowed() const override;

    void make() override;
    static void describe(Describe<OperationAllowanceContainer>&);
};

}
