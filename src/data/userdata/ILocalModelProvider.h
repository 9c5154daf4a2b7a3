// Where the player's data is kept on this device.
#pragma once

#include "data/gem/GEModel.h"

namespace game {

class ILocalModelProvider {
public:
    virtual ~ILocalModelProvider() = default;

    // Fills the user data of these models with what is stored, on the main thread. False: the store can't be read.
    virtual void Load(const GEModels& models, Action<bool> done) = 0;
    // Writes the user data of these models as it is now, along with everything else that is stored.
    virtual void Save(const GEModels& models, Action<bool> done) = 0;
};

}
