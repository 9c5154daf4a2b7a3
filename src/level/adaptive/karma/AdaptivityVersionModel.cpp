/*
 * Turns a version number into a factor and three flags: 6 gives 0.1 and sets all three, 5 gives 1
 * and sets none, 9 falls back to version 1.
 */
#include "level/adaptive/karma/AdaptivityVersionModel.h"

namespace game {

// version is declared first, so it is ready when the other initialisers read it.
AdaptivityVersionModel::AdaptivityVersionModel(int number)
    : version(number >= penaltyOffKarmaOff && number <= perLevelKarma ? number : penaltyOffKarmaOff),
      distributionPenaltyK(version == perLevelKarma ? 0.1f : 1),
      useDistributionPenaltyFix(version == penaltyOnKarmaOff || version == penaltyOnKarmaOn ||
                                version == perLevelKarma),
      useKarmaFix(version == penaltyOffKarmaOn || version == penaltyOnKarmaOn || version == perLevelKarma),
      perLevelTweak(version == perLevelKarma) {}

}
