// What the player reads after doing better in a level than a friend.
#pragma once

#include "social/letters/OneOfTexts.h"

namespace game {

class OvertakeScoreNotification {
public:
    explicit OvertakeScoreNotification(int level)
        : text_(Text::format(oneOfTexts("social_overtake_score"), level)) {}
    const std::string& text() const { return text_; }

private:
    std::string text_;
};

}
