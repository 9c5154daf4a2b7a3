#pragma once

#include "level/bubbles/Blob.h"

namespace game {

// Makes the bubbles of a controller and clears them away once they are over.
class BlobFactory : public Scriptlet {
public:
    virtual Ref<Blob> createBlob() = 0; // null: there is none to show
};

}
