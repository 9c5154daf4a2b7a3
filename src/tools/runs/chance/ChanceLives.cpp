#include "tools/runs/chance/ChanceLives.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace game {

namespace {

// What has just come about when the touches begin. The lives go through it in turn.
constexpr std::array settings{
    "",
    "wait 3; event battlePass 60",
    "wait 3; event battlePass 60; wait 2; close; wait 1; ticket; miles 3; press battlePass",
    "wait 3; event battlePass 60; wait 2; close; wait 1; miles 30; press battlePass",
    "wait 3; event puzzle 2; wait 3; close; wait 1; levels puzzle 1; press puzzle",
    "wait 3; event puzzle 5; wait 3; close; wait 1; levels puzzle 1",
    "wait 3; event juiceBar 2; wait 2; close; wait 1; stock 300; press juiceBar; wait 1; press Press",
    "wait 3; event juiceBar; wait 2; close; wait 1; press juiceBar",
    "wait 3; event collect 2; wait 2; close; wait 1; stock 300; press collect; wait 1; press Make",
    "wait 3; event cocktail 2",
    "wait 3; event cascade 2; wait 2; close; press cascade; wait 1; list 25",
    "wait 3; event treasureMap; wait 3; close; wait 1; press treasureMap",
    "wait 3; event treasureMap 2; wait 3; close; wait 1; levels treasureMap 1; press treasureMap",
    "wait 3; event buoys; wait 3; close; wait 1; press buoys",
    "wait 3; event christmas 5; wait 5; close; wait 2; feast won",
    "wait 3; event halloween 2; wait 5; close; wait 2; feast lost",
    "wait 3; event streak 2",
    "wait 3; event luckyHours",
    "network on; wait 3; event skyRace 9; wait 2; press GoOn; wait 2; close; race 21",
    "wait 3; event piggyBank; wait 2; close; pig 640",
    "wait 4; box; wait 0.1; open fm_GetLifesPopup",
    "wait 3; experience 45; wait 1; open Ranks",
    "wait 3; sky light 2 1",
    "wait 3; open ShopPopup",
    "wait 3; offer three_sacks",
    "wait 3; special torn_photo",
    "wait 3; open fm_GetLifesPopup",
    "wait 3; open settingsPopup",
    "wait 3; open changeName",
    "wait 3; choose hut",
    "films on; wait 3; open questLogPopup",
    "wait 3; level next",
    "wait 3; level next; wait 4; end lost",
    "wait 3; level next; wait 4; end won",
};
// With a game server: tournaments, which a won level joins, and friends with their letters.
constexpr const char* connecting = "wait 4; connect Ada coral-42";
constexpr std::array company{
    "wait 6; visit; wait 4; press CloseButton; wait 4",
    "wait 6; visit; wait 4; press CloseButton; wait 4; press CloseButton; wait 2; tournament surf_cup 5; "
    "visit",
    "wait 6; tournament scoop_cup 300; visit",
    "wait 3; level next; wait 4; end won; press Next; press CloseButton",
    connecting,
    "wait 4; connect Ada coral-42; wait 3; open friends",
};
// What the game opens by itself meanwhile, over whatever is there.
constexpr std::array surprises{"open fm_GetLifesPopup", "box", "open ShopPopup", "open RatingPopup",
                               "open NewAwardPopup reward_day_hammer Reward_of_a_test"};

template<size_t count> std::string oneOf(const std::array<const char*, count>& texts, Random& chance) {
    return texts[size_t(chance.range(0, int(count)))];
}

// Who takes another phone finds there what the game server has.
void changePhone(const std::filesystem::path& life) {
    auto server = life.string() + "-server";
    std::filesystem::rename(life / "phone/server", server);
    std::filesystem::remove_all(life);
    std::filesystem::create_directories(life / "phone");
    std::filesystem::rename(server, life / "phone/server");
}

std::string joined(const std::vector<std::string>& options) {
    std::string text;
    for (auto& word : options)
        text += " " + (word.find_first_of(" ;") == word.npos ? word : "\"" + word + "\"");
    return text;
}

}

std::string ChanceLives::liveOne(uint64_t number, const std::filesystem::path& folder) const {
    Random chance(number);
    std::filesystem::create_directories(folder / "phone");
    auto options = optionsOf(number, folder / "phone", chance);
    bool isNew = !chance.range(0, 8); // the first hour
    bool isConnected = false;
    auto time = std::chrono::sys_days(std::chrono::year(2027) / 1 / 1) +
                std::chrono::minutes(chance.range(0, 365 * 24 * 60));
    for (int left = chance.range(0, 3), start = 0; left >= 0; --left, ++start) {
        auto all = options;
        all.insert(all.end(), {"--clock", toText(time, "yyyy-MM-dd HH:mm")});
        bool isOtherPhone = isConnected && !left && chance.range(0, 2);
        if (isOtherPhone) changePhone(folder);
        if (!isNew && (!start || isOtherPhone))
            all.insert(all.end(), {"--won", std::to_string(chance.range(12, 90))});
        if (!isNew && chance.range(0, 3)) all.push_back("--no-lessons"); // others have had them
        ChanceVisit::Plan plan{.seed = number * 10 + uint64_t(start), .folder = folder};
        if (!isNew) {
            plan.acts = isOtherPhone ? connecting : planActs(number + uint64_t(start), chance);
            plan.surprises = planSurprises(chance);
        }
        isConnected |= plan.acts.starts_with(connecting);
        plan.touching = chance.range(10, 45);
        plan.away = planAway(plan);
        if (left) plan.killed = chance.range(1, plan.touching);
        time += std::chrono::minutes(chance.range(0, 2) ? chance.range(1, 60) : chance.range(60, 5000));
        auto find = visit(all, plan);
        if (find.empty()) continue;
        auto before = all;
        std::ranges::replace(before, (folder / "phone").string(), (folder / "before").string());
        std::string acts = plan.acts + plan.surprises;
        return Text::format("{0}\n    ./play{1}{2} --touches {3}", find, joined(before),
                            acts.empty() ? "" : " --play \"" + acts + "\"",
                            (folder / ChanceVisit::touches).string());
    }
    return "";
}

std::vector<std::string> ChanceLives::optionsOf(uint64_t number, const std::filesystem::path& phone,
                                                Random& chance) const {
    std::vector<std::string> options{"--headless",           "--step", "0.03", "--seed",
                                     std::to_string(number), "--data", phone};
    if (!chance.range(0, 3)) options.insert(options.end(), {"--size", "1170x540", "--safe", "45,0,45,20"});
    if (arguments_.server.empty()) return options;
    // One server of three takes its time.
    options.insert(options.end(), {"--server", arguments_.server, "--own-server", arguments_.ownServer,
                                   "--latency", number % 3 ? "0.05-0.4" : "0-20"});
    return options;
}

std::string ChanceLives::planActs(uint64_t turn, Random& chance) const {
    bool isInCompany = !arguments_.server.empty() && chance.range(0, 2);
    return isInCompany ? oneOf(company, chance) : settings[turn % settings.size()];
}

std::string ChanceLives::planSurprises(Random& chance) {
    constexpr double longest = 4; // seconds
    std::string acts;
    while (chance.range(0, 2))
        acts += Text::format("; wait {0:0.0}; {1}", chance.range(0., longest), oneOf(surprises, chance));
    return acts;
}

// In the middle of whatever is there. One of two phones stays in the hand.
std::map<int, double> ChanceLives::planAway(const ChanceVisit::Plan& plan) {
    static constexpr std::array seconds{3, 20, 400, 2400, 9000, 36000};
    Random chance(plan.seed);
    std::map<int, double> away;
    if (chance.range(0, 2))
        for (int i = chance.range(1, 4); i > 0; --i)
            away[chance.range(1, plan.touching)] = seconds[size_t(chance.range(0, int(seconds.size())))];
    return away;
}

// What was found; empty: nothing.
std::string ChanceLives::visit(const std::vector<std::string>& options, const ChanceVisit::Plan& plan) const {
    auto before = plan.folder / "before";
    std::filesystem::remove(plan.folder / ChanceVisit::touches);
    std::filesystem::remove_all(before);
    std::filesystem::copy(plan.folder / "phone", before, std::filesystem::copy_options::recursive);
    if (auto find = start<ChanceVisit>(options, plan)) return *find;
    bool isKilled = std::filesystem::exists(plan.folder / ChanceVisit::touches);
    return isKilled ? "" : "the game ended by itself";
}

}
