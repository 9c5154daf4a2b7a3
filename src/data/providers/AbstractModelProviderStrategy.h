// How the models of one type look in one kind of store.
#pragma once

namespace game {

class AbstractModelProviderStrategy {
public:
    virtual ~AbstractModelProviderStrategy() = default;
};

}
