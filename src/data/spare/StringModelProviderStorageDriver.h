// A fixed text as a store.
#pragma once

#include "data/providers/AbstractModelProviderStorageDriver.h"

namespace game {

// Gives the same text to each load, whatever the filters ask for, and answers before beginLoadData
// returns.
class StringModelProviderStorageDriver : public AbstractModelProviderStorageDriver {
public:
    explicit StringModelProviderStorageDriver(std::string data) : data_(std::move(data)) {}
    void beginLoadData(const ModelFilters&, Action<Value> answer) override { answer(data_); }

private:
    const std::string data_;
};

}
