// Gives the catalogue the products of a focus group, as docs/server.md has them: what the answer doesn't list is gone.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Steplet.h"

namespace game {

class FocusGroupProductsUpdater {
public:
    // It is read beside the main thread, and takes effect in a quiet moment. Nobody else may use the answer meanwhile.
    // The routine's value is true once the catalogue is saved. False: the answer can't be read, or the catalogue not saved;
    // then it is what it was.
    static Steplet updateProducts(JSONNode answer);
};

}
