// Where the looks are kept that the player has chosen.
#pragma once

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"

namespace game {

class IObjectContainerViewStateProvider {
public:
    virtual ~IObjectContainerViewStateProvider() = default;
    virtual std::string getState(const std::string& containerName) = 0; // empty: none was chosen yet
    virtual void saveState(const std::string& containerName, const std::string& state) = 0;
};

// With the player's progress.
class ObjectContainerViewStates : public IObjectContainerViewStateProvider {
public:
    std::string getState(const std::string& containerName) override {
        return D::i<IPersistentPrefs>()->getString(prefix + containerName, {});
    }
    void saveState(const std::string& containerName, const std::string& state) override {
        D::i<IPersistentPrefs>()->setString(prefix + containerName, state);
    }

private:
    static inline const std::string prefix = "objectView_";
};

}
