#include "tools/runs/chance/ChanceLives.h"

#include "engine/base/Text.h"
#include "tools/runs/Processes.h"

#include <random>

namespace game {

namespace {

// What comes about before the touches.
constexpr std::array settings{
    "",
    "wait 3; event battlePass 60",
    "wait 3; event battlePass 60; wait 2; press CloseButton; wait 1; ticket; miles 3; press battlePass",
    "wait 3; event battlePass 60; wait 2; press CloseButton; wait 1; miles 30",
    "wait 3; event puzzle 2; wait 3; close; wait 1; levels puzzle 1; press puzzle",
    "wait 3; event puzzle 5; wait 3; close; wait 1; levels puzzle 1",
    "wait 3; event juiceBar 2; wait 1; stock 300",
    "wait 3; event juiceBar; press CloseButton; wait 1; press juiceBar",
    "wait 3; event collect 2; wait 1; stock 300",
    "wait 3; event cocktail 2",
    "wait 3; event cascade 2; press cascade; wait 1; list 25",
    "wait 3; event treasureMap",
    "wait 3; event treasureMap 2; wait 3; close; wait 1; levels treasureMap 1; press treasureMap",
    "wait 3; event buoys; wait 3; close; wait 1; press buoys",
    "wait 3; event christmas 5; wait 5; close; wait 2; feast won",
    "wait 3; event halloween 2; wait 5; close; wait 2; feast lost",
    "wait 3; event streak 2",
    "wait 3; event luckyHours",
    "network on; wait 3; event skyRace 9; wait 2; press GoOn; wait 2; press CloseButton; race 21",
    "wait 3; event piggyBank; wait 2; close; pig 640",
    "wait 4; box",
    "wait 3; experience 45; wait 1; open Ranks",
    "wait 3; sky light 2 1",
    "wait 3; open ShopPopup",
    "wait 3; offer three_sacks",
    "wait 3; special torn_photo",
    "wait 4; connect Ada coral-42; wait 3; open friends",
    "wait 3; open fm_GetLifesPopup",
    "wait 3; level next",
};

std::string temporaryFolder() {
    std::string folder = std::filesystem::temp_directory_path() / "chance-XXXXXX";
    if (!mkdtemp(folder.data())) throw Error("no temporary folder: " + folder);
    return folder;
}

std::string quoted(const std::string& word) {
    return word.find_first_of(" ;") == word.npos ? word : "\"" + word + "\"";
}

}

ChanceLives::ChanceLives(const RunArguments& arguments, int count)
    : arguments_(arguments), count_(std::max(1, count)),
      seed_(arguments.seed ? arguments.seed : 1 + std::random_device()() % 1'000'000'000),
      folder_(arguments.data.empty() ? temporaryFolder() : arguments.data) {}

bool ChanceLives::live() {
    auto ends = Processes::run<bool>(count_, [&](int i) { return live(seed_ + uint64_t(i)); });
    return std::ranges::all_of(ends, [](auto& end) { return end.value_or(false); });
}

bool ChanceLives::live(uint64_t seed) const {
    Random chance(seed);
    auto folder = folder_ / std::to_string(seed), data = folder / "phone", before = folder / "before",
         touches = folder / "diary.json.touches";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(data);
    auto time = std::chrono::sys_days(std::chrono::year(2027) / 1 / 1) +
                std::chrono::minutes(chance.range(0, 365 * 24 * 60));
    int won = chance.range(0, 8) ? chance.range(12, 91) : 0;
    int visits = chance.range(1, 4);
    bool hasLessons = !won || !chance.range(0, 3); // others have had them
    for (int visit = 0; visit < visits; ++visit) {
        std::vector<std::string> words{
            "--headless",         "--fresh", "--step", "0.03",    "--seed",
            std::to_string(seed), "--data",  data,     "--clock", toText(time, "yyyy-MM-dd HH:mm")};
        if (!hasLessons) words.push_back("--no-lessons");
        if (won && !visit) words.insert(words.end(), {"--won", std::to_string(won)});
        if (chance.range(0, 3) == 0)
            words.insert(words.end(), {"--size", "1170x540", "--safe", "45,0,45,20"});
        ChanceVisit::Plan plan{.seed = seed * 10 + uint64_t(visit)};
        if (won) plan.acts = settings[size_t(chance.range(0, int(settings.size())))];
        plan.touching = chance.range(10, 45);
        if (visit + 1 < visits) plan.killed = chance.range(1, plan.touching);
        time += std::chrono::minutes(chance.range(0, 2) ? chance.range(1, 60) : chance.range(60, 5000));

        std::filesystem::remove(touches);
        std::filesystem::remove_all(before);
        std::filesystem::copy(data, before, std::filesystem::copy_options::recursive);
        struct Answer {
            char find[1000];
        };
        auto end = Processes::run<Answer>(1, [&](int) {
            RunArguments arguments;
            arguments.parse(words);
            ChanceVisit run(arguments, plan, folder / "diary.json");
            run.play();
            Answer answer{};
            run.find().copy(answer.find, sizeof answer.find - 1);
            return answer;
        })[0];
        bool isKilled = !end && plan.killed && std::filesystem::exists(touches);
        std::string find = end ? end->find : isKilled ? "" : "the game ended by itself";
        if (find.empty()) continue;
        std::string command;
        for (auto& word : words) command += " " + quoted(word == data.string() ? before.string() : word);
        std::printf("%s", Text::format("seed {0}: {1}\n    {2}{3} --play \"{4}\" --touches {5}\n", seed, find,
                                       "build/game", command, plan.acts, touches.string())
                              .c_str());
        std::fflush(stdout);
        return false;
    }
    std::filesystem::remove_all(folder);
    return true;
}

}
