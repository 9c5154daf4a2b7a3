/*
 * Checks that numbers inside a text get a no-break space between their thousands.
 */
#include "ui/view/NumberText.h"

#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace game {

TEST(NumberTextTest, partsThousandsWhereverTheyStand) {
    // The underscore marks where the space belongs and is swapped before comparing. Each run of
    // digits is grouped from its own right end: 4000 is parted, 900 is not.
    for (auto& [text, shown] : std::vector<std::pair<std::string, std::string>>{{"", ""},
                                                                                {"999", "999"},
                                                                                {"+1350", "+1_350"},
                                                                                {"900/4000!", "900/4_000!"},
                                                                                {"-1234567", "-1_234_567"}})
        EXPECT_EQ(NumberText::within(text), Text::replace(shown, "_", "\u00a0"));
}

}
