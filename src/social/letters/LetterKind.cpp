/*
 * Holds the table of letter kinds and finds a row by its type. The rows link to each other through
 * `answer`: ask_life is answered with send_life, whose own answer is empty, so the exchange ends
 * there.
 */
#include "social/letters/LetterKind.h"

namespace game {

const std::vector<LetterKind>& LetterKind::all() {
    using enum Arrival;
    using enum Purpose;
    // Columns left out at the end fall back to Purpose::Other and no flag, as in thank_moves.
    static const std::vector<LetterKind> kinds{
        {"ask_life", Waits, "Life", "asks_life", "send_life", "social_ask_life", Other, true},
        {"send_life", Waits, "TakeLife", "sends_life", "", "social_send_life", Help, true},
        {"ask_rum", Waits, "Star", "asks_star", "send_rum", "social_ask_rum", Other, true},
        {"send_rum", Waits, "TakeStar", "sends_star", "", "social_send_rum", Other, true},
        {"send_moves", Waits, "TakeMoves", "sends_moves", "thank_moves", "social_send_moves", Help},
        {"thank_moves", PutAway, "Read", "thanks_for_moves", "", "social_thx_for_moves"},
        {"get_moves", PutAway, "Read", "got_moves", "", "social_thx_for_help", Invitation},
        {"send_coins", Told, "Gold", "says_thanks", "", "", Invitation},
        {"thank_coins", WaitsSeen, "Read", "thanks_for_gold", "", "social_thx"},
        {"get_coins", PutAway, "Read", "got_gold", "", "social_get_coins"},
        {"ask_invite", PutAway, "", "", "send_invite", "social_ask", Invitation},
        {"send_invite", Told, "Read", "has_come", "", ""},
    };
    return kinds;
}

const LetterKind* LetterKind::find(const std::string& type) {
    // The table is static and const, so the pointer stays valid and can be kept.
    auto kind = std::ranges::find(all(), type, &LetterKind::type);
    return kind == all().end() ? nullptr : &*kind;
}

}
