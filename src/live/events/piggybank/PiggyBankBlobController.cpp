#include "live/events/piggybank/PiggyBankBlobController.h"

namespace game {

DESCRIBE(PiggyBankBlobController) { d.base<BlobController>(); }

void PiggyBankBlobController::showBlob(PiggyBankBlob::Coins coins) {
    coins_ = coins;
    externalDisplay();
}

Ref<Blob> PiggyBankBlobController::createBlob() {
    auto blob = BlobController::createBlob();
    if (auto pig = blob.as<PiggyBankBlob>()) pig->coins = coins_;
    return blob;
}

}
