#include "packer/LiveEvents.h"

#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "packer/Yaml.h"

namespace packer {

namespace {

constexpr std::string_view calendarFile = "shipped/parameters.json", eventsFolder = "resources/live/";

// Of each part of the event's node that has rewards.
void checkMarks(const Source& event, Problems& problems) {
    auto* parts = event.find("parts");
    for (auto& part : parts ? parts->list : std::vector<Source>())
        for (auto& fields : part.map) {
            auto* rewards = fields.value.find("subRewards");
            std::set<int> marks;
            for (auto& reward : rewards ? rewards->list : std::vector<Source>()) {
                auto* mark = reward.find("levelProgress");
                int value = mark ? engine::Text::parse<int>(mark->word).value_or(0) : 0;
                if (!marks.insert(value).second)
                    problems.error(reward.place, "there is another reward at " + engine::Text::toText(value));
                else if (value != *marks.rbegin())
                    problems.error(reward.place, "rewards stand in the order of their marks");
            }
        }
}

}

void checkLiveEvents(const Files& files, Problems& problems) {
    Problems told; // when the file was packed
    std::vector<std::string> events;
    for (auto& [file, stamp] : files.all()) {
        if (!file.starts_with(eventsFolder) || !file.ends_with(".blueprint.yaml")) continue;
        Source event = readYaml(files.readText(file), files.pathOf(file), told);
        for (auto* key : {"node", "name"}) // the second one of a copy
            if (auto* name = event.find(key)) events.push_back(name->word);
        checkMarks(event, problems);
    }
    if (!files.has(std::string(calendarFile))) return;
    std::string file(calendarFile);
    Source parameters = readYaml(files.readText(file), files.pathOf(file), problems);
    auto* calendar = parameters.find("singlePlayerEventsCalendar");
    if (!calendar) return;
    for (auto* list : {"events", "levelEvents"}) { // those of "chain" are made by their rows
        auto* rows = calendar->find(list);
        for (auto& row : rows ? rows->list : std::vector<Source>()) {
            auto* name = row.find("fixed") ? row.find("fixed") : row.find("name");
            std::string word = name ? name->word : "";
            if (!std::ranges::count(events, word))
                problems.error(row.place,
                               "there is no event " + word + game::StringTools::didYouMean(word, events));
        }
    }
}

}
