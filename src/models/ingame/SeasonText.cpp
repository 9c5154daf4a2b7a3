/*
 * Reads the text of a season line by line into its settings and episodes, and finds the episode a
 * level belongs to. Episodes must follow each other without gaps, as each is checked against the
 * last level of those before it. Mistakes are collected and reading goes on, so one pass reports
 * them together.
 */
#include "models/ingame/SeasonText.h"

#include "engine/base/Text.h"

namespace game {

using engine::Text;

namespace {

// Anything but yes counts as no, with an error unless it is no.
bool isYes(const std::string& value, int line, std::vector<SeasonText::Problem>& errors) {
    if (value != "yes" && value != "no") errors.push_back({line, "wanted yes or no"});
    return value == "yes";
}

}

const SeasonText::Episode* SeasonText::episodeOf(int level) const {
    auto found = std::ranges::find_if(
        episodes, [&](auto& episode) { return episode.first <= level && level <= episode.last; });
    return found == episodes.end() ? nullptr : &*found;
}

int SeasonText::lastLevel() const {
    int last = 0;
    for (auto& episode : episodes) last = std::max(last, episode.last);
    return last;
}

SeasonText SeasonText::read(std::string_view text, std::vector<Problem>& errors) {
    SeasonText season;
    int number = 0;
    for (std::string line : Text::split(text, "\n")) {
        ++number;
        // A comment within a line needs a blank before its sign, so a name like "Cove#2" stays
        // whole.
        if (size_t comment = line.find(" #"); comment != line.npos) line.resize(comment);
        if (line.starts_with('#') || Text::trim(line).empty()) continue;
        size_t colon = line.find(':'), blank = line.find(' ');
        std::string name = Text::trim(line.substr(0, colon));
        std::string value = colon == line.npos ? "" : Text::trim(line.substr(colon + 1));
        auto id = Text::parse<int>(line.substr(0, blank));
        if (name == "id") {
            season.id = Text::parse<int>(value).value_or(0);
        } else if (name == "main") {
            season.isMain = isYes(value, number, errors);
        } else if (name == "active") {
            // The first blank must come before the colon, since the name stands between them: "2:
            // 16-30" is refused.
            season.isActive = isYes(value, number, errors);
        } else if (colon == line.npos || !id || *id < 1 || blank > colon) {
            errors.push_back({number, "wanted an episode like \"2 Shipwreck Cove: 16-30\""});
        } else {
            // Without a range the episode covers no level: after level 15 it runs from 16 to 15,
            // and episodeOf can't find it.
            Episode episode{number, *id, Text::trim(name.substr(blank)), season.lastLevel() + 1,
                            season.lastLevel()};
            auto ends = Text::split(value, "-");
            if (!value.empty()) {
                // A single number is both first and last. An unreadable one becomes 0, which can't
                // be the next level and so gives the error below.
                episode.first = Text::parse<int>(ends.front()).value_or(0);
                episode.last = Text::parse<int>(ends.back()).value_or(0);
                if (ends.size() > 2 || episode.first != season.lastLevel() + 1 || episode.isEmpty())
                    errors.push_back(
                        {number, "its levels begin with " + std::to_string(season.lastLevel() + 1)});
            }
            for (auto& other : season.episodes)
                if (other.id == episode.id || other.name == episode.name)
                    errors.push_back({number, "this episode stands here twice"});
            season.episodes.push_back(episode);
        }
    }
    if (season.id < 1) errors.push_back({0, "a season has an id"});
    return season;
}

}
