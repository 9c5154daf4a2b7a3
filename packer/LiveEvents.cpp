/*
 * Checks live events across files: their blueprints, the parameters and the calendar. The
 * blueprints come first, because they yield the names that the calendar's rows are compared with,
 * and because reminders must differ across all of them. The parameters follow, with their orders,
 * products and stops. The calendar comes last and needs both; without one the checks end there.
 * Whatever is found goes to `problems` with its place, and checking goes on.
 */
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
    for (auto& part : event.listOf("parts"))
        for (auto& fields : part.map) {
            // Marks are compared within one list of rewards only; the next list begins anew.
            std::set<int> marks;
            for (auto& reward : fields.value.listOf("subRewards")) {
                auto* mark = reward.find("levelProgress");
                // A mark that is missing or no number counts as 0, so two such rewards in one list
                // clash.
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
        // The first word, "61", is no order and is passed over. In "60!rg" the letters after the
        // mark count, r and g. Without a mark, find gives npos, and adding 1 wraps to 0, so that
        // "r" is taken whole.
        for (size_t i = 1; i < words.size(); ++i)
            for (char letter : words[i].substr(words[i].find('!') + 1))
                if (std::ranges::none_of(targets->map, [&](auto& target) { return target.key[0] == letter; }))
                    problems.error(set.place, "nothing that is collected begins with the " +
                                                  std::string(1, letter) + " of the order " + words[i]);
    }
}

// A reminder is planned for the next run of one event. `owners`: of those that are known already.
void checkReminders(const Source& event, std::map<std::string, Place>& owners, Problems& problems) {
    for (auto& part : event.listOf("parts"))
        for (auto& fields : part.map)
            for (auto& reminder : fields.value.listOf("PushNotifications"))
                if (auto* name = reminder.find("name"))
                    if (auto [owner, isNew] = owners.emplace(name->word, name->place); !isNew)
                        problems.error(name->place, "the reminder " + name->word + " belongs to " +
                                                        owner->second.toText() + " already");
}

// "3 10:00:00", the fourth day of the calendar at ten; a feast has "20.12".
bool isMoment(const std::string& text, bool isFeast) {
    // %n stores how many characters were read and doesn't count in sscanf's result. Comparing it
    // with the size refuses a tail: "20.12x" gives both numbers, but 5 characters of 6. The date
    // check then refuses 31.4 and also 29.2.
    int day = 0, month = 0, hours = 0, minutes = 0, seconds = 0, length = 0;
    if (isFeast)
        return std::sscanf(text.c_str(), "%d.%d%n", &day, &month, &length) == 2 &&
               size_t(length) == text.size() &&
               (std::chrono::year(2027) / month / day).ok(); // no leap year: it comes in each one
    // The day has no upper limit here, but the clock ends at 23:59:59, so "3 24:00:00" is refused.
    return std::sscanf(text.c_str(), "%d %d:%d:%d%n", &day, &hours, &minutes, &seconds, &length) == 4 &&
           size_t(length) == text.size() && day >= 0 && hours >= 0 && hours < 24 && minutes >= 0 &&
           minutes < 60 && seconds >= 0 && seconds < 60;
}

void checkTimes(const Source& row, Problems& problems) {
    // The key "fixed" makes the row a feast, and then both of its moments have to be dates. Either
    // of them may be missing.
    bool isFeast = row.find("fixed");
    auto *start = row.find("start"), *end = row.find("end");
    for (auto* moment : {start, end})
        if (moment && !isMoment(moment->word, isFeast))
            problems.error(moment->place, moment->word + (isFeast ? " is no date like 20.12"
                                                                  : " is no time like 3 10:00:00"));
    if (start && end && start->word == end->word) problems.error(end->place, "the event ends as it begins");
}

// Each key that takes the name of a product, with those that are misspelt for ever.
const std::set<std::string_view> productKeys{"product",         "prouctIsPurchaser", "p",
                                             "isoObjectReward", "isoAliveReward",    "avatarReward"};

// Goes down through lists and maps to any depth. A word under one of the product keys is checked;
// a list or map under such a key is searched like any other.
void checkProducts(const Source& value, const KnownNames& names, Problems& problems) {
    for (auto& one : value.list) checkProducts(one, names, problems);
    for (auto& [key, place, one] : value.map)
        if (productKeys.contains(key) && one.kind == Source::Kind::Word)
            names.check("products", one.word, one.place, problems);
        else
            checkProducts(one, names, problems);
}

// The gifts at the stops are found by their numbers. In the harbour there is none for the ticket.
void checkStops(const Source& voyage, const KnownNames& names, Problems& problems) {
    auto* stops = voyage.find("stages");
    // Runs from 0 up to and including the number of stops. Two stops need the plain gifts 0, 1 and
    // 2, but the golden ones 1 and 2 only. Without "stages" the loop doesn't begin, so
    // stops->place is never read from null.
    for (size_t stop = 0; stops && stop <= stops->list.size(); ++stop) {
        auto number = engine::Text::toText(stop);
        names.check("products", "battle_pass_reward_stage_" + number, stops->place, problems);
        if (stop) names.check("products", "battle_pass_gold_reward_stage_" + number, stops->place, problems);
    }
}

}

void checkLiveEvents(const Files& files, const KnownNames& names, Problems& problems) {
    // Kept apart from `problems`, so that what reading the blueprints tells isn't reported a
    // second time.
    Problems told; // when the file was packed
    std::vector<std::string> events;
    std::map<std::string, Place> reminders;
    for (auto& [file, stamp] : files.all()) {
        if (!file.starts_with(eventsFolder) || !file.ends_with(".blueprint.yaml")) continue;
        Source event = readYaml(files.readText(file), files.pathOf(file), told);
        for (auto* key : {"node", "name"}) // the second one of a copy
            if (auto* name = event.find(key)) events.push_back(name->word);
        checkMarks(event, problems);
        checkReminders(event, reminders, problems);
    }
    Source parameters = Parameters::read(files, problems);
    for (auto& event : parameters.map) checkOrders(event.value, problems);
    checkProducts(parameters, names, problems);
    if (auto* voyage = parameters.find("battlePass")) checkStops(*voyage, names, problems);
    for (auto& sold : parameters.listOf("billing_products"))
        names.check("products", sold.word, sold.place, problems);
    auto* calendar = parameters.find("singlePlayerEventsCalendar");
    if (!calendar) return;
    // The keys of the parameters, used only to suggest a similar name.
    std::vector<std::string> amounts;
    for (auto& entry : parameters.map) amounts.push_back(entry.key);
    for (auto* list : {"events", "levelEvents"}) // those of "chain" are made by their rows
        for (auto& row : calendar->listOf(list)) {
            // A feast names its event under "fixed", other rows under "name". That word has to be
            // the name of a blueprint and a key of the parameters as well; when the first fails,
            // the second isn't tried, so a row gets one of these complaints at most.
            std::string word = row.wordOf(row.find("fixed") ? "fixed" : "name");
            if (!std::ranges::count(events, word))
                problems.error(row.place,
                               "there is no event " + word + game::StringTools::didYouMean(word, events));
            else if (!parameters.find(word)) // it would begin with the first level
                problems.error(row.place, "the event " + word + " has no amounts in the parameters" +
                                              game::StringTools::didYouMean(word, amounts));
            // Only rows of "events" have their times checked. The string_view makes this compare
            // the letters; two plain pointers would compare addresses.
            if (std::string_view(list) == "events") checkTimes(row, problems);
        }
}

}
