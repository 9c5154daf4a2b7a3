// The names of the standard resources.
#pragma once

namespace game {

// With constants in place of literals, a misspelled resource name fails to compile instead of
// finding nothing at run time.
struct Resources {
    static constexpr const char *lifeResourceName = "life", *goldResourceName = "gold",
                                *coinResourceName = "coins", *starResourceName = "star",
                                *expResourceName = "exp", *collectableLifeResourceName = "collectableLife";
};

}
