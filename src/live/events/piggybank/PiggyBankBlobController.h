// Has the bubble of the pig shown after a won level.
#pragma once

#include "level/bubbles/BlobController.h"
#include "live/events/piggybank/PiggyBankBlob.h"

namespace game {

class PiggyBankBlobController : public BlobController {
public:
    void showBlob(PiggyBankBlob::Coins coins);
    static void describe(Describe<PiggyBankBlobController>&);

protected:
    Ref<Blob> createBlob() override;

private:
    PiggyBankBlob::Coins coins_;
};

}
