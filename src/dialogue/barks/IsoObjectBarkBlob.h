// Over the head of somebody on the island.
#pragma once

#include "dialogue/barks/UIBarkBlob.h"

namespace game {

class IsoObjectBarkBlob : public UIBarkBlob {
public:
    static void describe(Describe<IsoObjectBarkBlob>&);

protected:
    void setupFollowTarget() override;
};

}
