// A date and time of day in whole milliseconds, as a clock shows it: whether it means UTC or local time is up to
// who passes it on. The default one is the start of 1970.
//
// Patterns hold yyyy, MM, dd, HH (24 hours), mm, ss and fff (milliseconds), each with just so many digits; all else
// stands for itself, letters between apostrophes: "yyyy-MM-dd'T'HH:mm:ss.fff'Z'".
#pragma once

#include "core/game.h"

namespace game {

using DateTime = std::chrono::sys_time<std::chrono::milliseconds>;

std::string toText(DateTime date, std::string_view pattern = "yyyy-MM-dd HH:mm:ss");

// Nothing when the text doesn't have exactly this form, or names a day that doesn't exist.
std::optional<DateTime> parseDateTime(std::string_view text, std::string_view pattern);
// In any of the usual forms: a date alone or with a time, after a blank or a T, with or without milliseconds and Z.
std::optional<DateTime> parseDateTime(std::string_view text);

}
