// After a won level a bubble shows the cup and the points.
#pragma once

#include "level/bubbles/BlobController.h"

namespace game {

class AttemptTournamentBlobController : public BlobController {
public:
    void showBlob();
    void onCreate() override;
    static void describe(Describe<AttemptTournamentBlobController>&);
};

}
