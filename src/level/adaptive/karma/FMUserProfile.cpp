/*
 * Works out the karma in force and bounds what is stored. The setters hand their change to
 * setAfterLoadingCompleted, with the value captured by copy.
 */
#include "level/adaptive/karma/FMUserProfile.h"

#include "level/adaptive/karma/BonusResourcesKarmaPenalty.h"

namespace game {

float FMUserProfile::clamp(float karma) {
    // NaN is caught first, since the comparisons in std::clamp would not bound it.
    return std::isnan(karma) ? 0 : std::clamp(karma, minKarma, maxKarma);
}

void FMUserProfile::setBaseKarma(float value) {
    setAfterLoadingCompleted([=, this] { model().baseKarma = clamp(value); });
}

void FMUserProfile::setOverrideKarma(float value) {
    setAfterLoadingCompleted([=, this] { model().overrideKarma = clamp(value); });
}

void FMUserProfile::setCarmaOverrideAttemptsLeft(int value) {
    setAfterLoadingCompleted([=, this] { model().carmaOverrideAttemptsLeft = value; });
}

// Beginners get a fixed 5, without the penalty for reserves. Later the override hides the base
// karma while attempts are left, and the penalty applies to either.
float FMUserProfile::currentKarma() const {
    if (!isKarmaOn()) return beginnersKarma;
    float karma = carmaOverrideAttemptsLeft() > 0 ? overrideKarma() : baseKarma();
    return BonusResourcesKarmaPenalty::applyPenalty(karma);
}

}
