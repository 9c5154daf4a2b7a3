// Reads and writes the raw data of one store: a text, a database. It knows nothing of models. Each call is answered
// once, on the main thread.
#pragma once

#include "data/providers/AbstractModelProvider.h"

namespace game {

class AbstractModelProviderStorageDriver {
public:
    virtual ~AbstractModelProviderStorageDriver() = default;

    virtual void beginLoadData(const ModelFilters& wanted,
                               Action<Value> answer) = 0; // nothing: it can't be read
    // Most stores are only read: false.
    virtual void beginSaveData(const Value& data, Action<bool> answer);
};

}
