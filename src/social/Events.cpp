/*
 * Builds the record of a log-in attempt, with the scene as category and the network's tag in
 * capitals.
 */
#include "social/Events.h"

#include "ui/widgets/GameAnalyticsConstants.h"

namespace game {

NetworkLoginTried NetworkLoginTried::at(std::string networkTag, std::string result) {
    // The character is taken as unsigned because toupper is undefined for negative values other
    // than EOF.
    std::ranges::transform(networkTag, networkTag.begin(),
                           [](unsigned char c) { return char(std::toupper(c)); });
    return {.category = GameAnalyticsConstants::getCurrentCart(),
            .subCategory = std::move(networkTag),
            .result = std::move(result)};
}

DESCRIBE(NetworkLoginTried) {
    d.field("Type", &NetworkLoginTried::type);
    d.field("Category", &NetworkLoginTried::category);
    d.field("SubCategory", &NetworkLoginTried::subCategory);
    d.field("Result", &NetworkLoginTried::result);
}

}
