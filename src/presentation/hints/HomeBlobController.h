// Panda has come home.
#pragma once

#include "level/bubbles/BlobController.h"

namespace game {

class HomeBlobController : public BlobController {
public:
    // Call it before the blocks are created: those already there are not listened to.
    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static void describe(Describe<HomeBlobController>&);
};

}
