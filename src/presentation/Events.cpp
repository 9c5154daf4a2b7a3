/*
 * Describes the fields of AwardTaken, the product's name and the popup's opening time.
 */
#include "presentation/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(AwardTaken) {
    d.field("AwardProductName", &AwardTaken::awardProductName);
    d.field("popupOpenID", &AwardTaken::popupOpenID);
}

}
