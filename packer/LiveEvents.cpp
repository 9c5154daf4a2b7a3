#include "packer/LiveEvents.h"

#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "packer/Parameters.h"
#include "packer/Yaml.h"

namespace packer {

namespace {

constexpr std::string_view eventsFolder = "resources/live/";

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

// "61 r g 60!rg": each letter begins the name of what the event collects.
void checkOrders(const Source& event, Problems& problems) {
    auto *targets = event.find("targets"), *orders = event.find("orders");
    if (!targets || !orders) return;
    for (auto& set : orders->list) {
        auto words = engine::Text::split(set.word, " ");
        for (size_t i = 1; i < words.size(); ++i)
            for (char letter : words[i].substr(words[i].find('!') + 1))
                if (std::ranges::none_of(targets->map, [&](auto& target) { return target.key[0] == letter; }))
                    problems.error(set.place, "nothing that is collected begins with the " +
                                                  std::string(1, letter) + " of the order " + words[i]);
    }
}

// Each key that takes the name of a product, with those that are misspelt for ever.
const std::set<std::string_view> productKeys{"product",         "prouctIsPurchaser", "p",
                                             "isoObjectReward", "isoAliveReward",    "avatarReward"};

void checkProduct(const std::string& name, const Place& place, const KnownNames& names, Problems& problems) {
    if (auto complaint = names.complaint("products", name); !complaint.empty())
        problems.error(place, complaint);
}

void checkProducts(const Source& value, const KnownNames& names, Problems& problems) {
    for (auto& one : value.list) checkProducts(one, names, problems);
    for (auto& [key, place, one] : value.map)
        if (productKeys.contains(key) && one.kind == Source::Kind::Word)
            checkProduct(one.word, one.place, names, problems);
        else
            checkProducts(one, names, problems);
}

// The gifts at the stops are found by their numbers. In the harbour there is none for the ticket.
void checkStops(const Source& voyage, const KnownNames& names, Problems& problems) {
    auto* stops = voyage.find("stages");
    for (size_t stop = 0; stops && stop <= stops->list.size(); ++stop) {
        auto number = engine::Text::toText(stop);
        checkProduct("battle_pass_reward_stage_" + number, stops->place, names, problems);
        if (stop) checkProduct("battle_pass_gold_reward_stage_" + number, stops->place, names, problems);
    }
}

}

void checkLiveEvents(const Files& files, const KnownNames& names, Problems& problems) {
    Problems told; // when the file was packed
    std::vector<std::string> events;
    for (auto& [file, stamp] : files.all()) {
        if (!file.starts_with(eventsFolder) || !file.ends_with(".blueprint.yaml")) continue;
        Source event = readYaml(files.readText(file), files.pathOf(file), told);
        for (auto* key : {"node", "name"}) // the second one of a copy
            if (auto* name = event.find(key)) events.push_back(name->word);
        checkMarks(event, problems);
    }
    Source parameters = Parameters::read(files, problems);
    for (auto& event : parameters.map) checkOrders(event.value, problems);
    checkProducts(parameters, names, problems);
    if (auto* voyage = parameters.find("battlePass")) checkStops(*voyage, names, problems);
    if (auto* sold = parameters.find("billing_products"))
        for (auto& name : sold->list) checkProduct(name.word, name.place, names, problems);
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
