// Keeps the progress of other devices, and new parameters, out of a level that is being played, and out of what somebody holds.
#pragma once

#include "app/focus/QuietMoment.h"
#include "core/ports/IServerSyncAllowanceContainer.h"
#include "core/ports/IStartService.h"
#include "engine/base/Lock.h"
#include "engine/base/Type.h"

namespace game {

class OperationAllowanceContainer : public IServerSyncAllowanceContainer,
                                    public IStartService,
                                    public std::enable_shared_from_this<OperationAllowanceContainer> {
public:
    bool isServerSyncAllowed() const override;
    bool isParametersUpdateAllowed() const override { return QuietMoment::isNow(); }
    // While a window shows what other devices could change.
    [[nodiscard]] Lock holdServerSync() { return held_.lock(); }

    void make() override;
    static void describe(Describe<OperationAllowanceContainer>&);

private:
    Lockable held_;
};

}
