/*
 * Turns one record of the server into a result, or throws if a value isn't acceptable.
 * UserProgressController::read() catches that, skips the record and fills in the user by uid,
 * which is left empty here.
 */
#include "social/friends/UserResult.h"

#include "core/json/JSONNumbers.h"

namespace game {

static int wholeNumber(const JSONNode& record, const char* name) {
    constexpr int most = 100'000;
    auto number = JSONNumbers::parse<int64_t>(record[name]);
    // Checked while it still has 64 bits: 3000000000 is refused here instead of being cut to some
    // other int by the cast below.
    if (!number || *number < 0 || *number > most)
        throw JSONError(std::string(name) + " can't be \"" + record[name].value().substr(0, 40) + "\"");
    return int(*number);
}

UserResult UserResult::fromJSON(const JSONNode& record) {
    if (!record.isObject()) throw JSONError("no object");
    std::string stuck = record["isStuck"].value();
    // Case doesn't matter, so "True" counts as true.
    std::ranges::transform(stuck, stuck.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    if (stuck != "true" && stuck != "false") throw JSONError("isStuck is neither true nor false");
    return {.level = wholeNumber(record, "rank"), .uid = record["uid"].value(), .isStuck = stuck == "true"};
}

UserLevelResult UserLevelResult::fromJSON(const JSONNode& record) {
    JSONNode user = record["user"];
    if (!user.isObject()) throw JSONError("no user");
    return {.score = wholeNumber(record, "score"),
            .stars = wholeNumber(record, "stars"),
            .uid = user["uid"].value()};
}

}
