#pragma once

#include "dialogue/barks/UIBarkBlob.h"

namespace game {

// Over the head of somebody on the island.
class IsoObjectBarkBlob : public UIBarkBlob {
public:
    static void describe(Describe<IsoObjectBarkBlob>&);

protected:
    void setupFollowTarget() override;
};

}
