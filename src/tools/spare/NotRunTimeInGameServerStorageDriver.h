// The same for one board. The filter says whose: an InGameSelectorModel.
#pragma once

#include "tools/spare/NotRunTimeServerStorageDriver.h"

namespace game::editor {

class NotRunTimeInGameServerStorageDriver : public NotRunTimeServerStorageDriver {
public:
    using NotRunTimeServerStorageDriver::NotRunTimeServerStorageDriver;
    void beginLoadData(const ModelFilters& wanted, Action<Value> answer) override;
};

}
