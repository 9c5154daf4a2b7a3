#include "social/Events.h"

namespace game {

DESCRIBE(NetworkLoginTried) {
    d.field("Type", &NetworkLoginTried::type);
    d.field("Category", &NetworkLoginTried::category);
    d.field("SubCategory", &NetworkLoginTried::subCategory);
    d.field("Result", &NetworkLoginTried::result);
}

}
