#include "tools/runs/weeks/Weeks.h"

#include "core/acts/ActScript.h"
#include "core/registry/Subclasses.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Project.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "lobby/light/FXDisabler.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/Processes.h"
#include "tools/runs/weeks/EventBooks.h"

#include <random>
#include <sys/stat.h>
#include <unistd.h>

namespace game {

// What stands in the diary.
static constexpr const char *startKey = "start", *killsKey = "kills", *buysKey = "buys";
// Of the last visit: its name, and when it was broken off, if it was, after so many levels.
static constexpr const char *visitKey = "visit", *brokenOffKey = "brokenOff", *playedKey = "played";

// Options that the player's folder doesn't keep.
static bool isOfEachRun(const Act& act) { return act.name == "reports" || act.name == "store"; }

static std::filesystem::path temporaryFolder() {
    std::string folder = std::filesystem::temp_directory_path() / "weeks-XXXXXX";
    if (!mkdtemp(folder.data())) throw Error("no temporary folder: " + folder);
    return folder;
}

Weeks::Weeks(const RunArguments& arguments, int days)
    : arguments_(arguments), days_(days), isTemporary_(arguments.data.empty()),
      folder_(isTemporary_ ? temporaryFolder() : std::filesystem::path(arguments.data)),
      seed_(arguments.seed ? arguments.seed : 1 + std::random_device()() % 1'000'000) {
    if (!arguments.seed) std::printf("--seed %llu\n", static_cast<unsigned long long>(seed_));
}

Weeks::~Weeks() {
    std::error_code ignored;
    if (isTemporary_) std::filesystem::remove_all(folder_, ignored);
}

JSONNode Weeks::diary() const {
    JSONNode diary = JSONNode::parse(Files::read(diaryFile()).value_or("{}"));
    return diary.isObject() ? diary : JSONClass();
}

// In another minute each day. Who begins in the afternoon is back in an hour. UTC.
DateTime Weeks::timeOf(int number, DateTime start) const {
    int ofDay = number % int(visitsOfDay.size()), day = number / int(visitsOfDay.size());
    Random chance(seed_ * 1000 + uint64_t(number));
    auto minutes = std::chrono::minutes(int(visitsOfDay[size_t(ofDay)] * 60) + chance.range(-30, 30));
    return std::max<DateTime>(start + std::chrono::hours(number),
                              std::chrono::floor<std::chrono::days>(start) + std::chrono::days(day) +
                                  minutes);
}

bool Weeks::live() {
    Log::setFilter(Log::Level::Warning);
    constexpr int visitsOfWeek = 7 * int(visitsOfDay.size()), jumpsWith = 3 * int(visitsOfDay.size());
    for (int number = 0; number < days_ * int(visitsOfDay.size()); ++number) {
        if (number % int(visitsOfDay.size()) && isByChance(diary()[buysKey].value()))
            continue; // the first one of the day was all
        if (number % visitsOfWeek == jumpsWith && isRough(diary()) && !live({number, true})) return false;
        if (!live({number, false})) return false;
    }
    if (!isByChance(diary()[buysKey].value())) tellGold();
    tellHabits();
    return true;
}

bool Weeks::isRough(const JSONNode& diary) { return diary[killsKey].asInt(); }

bool Weeks::live(const Visit& one) const {
    constexpr int mostKills = 10; // so that it ends
    for (int kills = 0; kills < mostKills; ++kills) {
        if (auto isGood = Processes::run<bool>(1, [&](int) { return visit(one); })[0]) return *isGood;
        if (diary().containsKey(brokenOffKey)) continue;
        std::printf("The game ended by itself.\n");
        return false;
    }
    return true;
}

bool Weeks::isByChance(const std::string& buys) {
    return buys == "nothing" || buys == "little" || buys == "much";
}

void Weeks::tellHabits() const {
    JSONNode pages = diary()["habits"];
    for (auto& habit : Subclasses<Habit>::make()) {
        habit->life.diary = pages[Type::of(*habit).name()];
        if (auto sum = habit->sum(); !sum.empty()) std::printf("%s\n", sum.c_str());
    }
}

void Weeks::tellGold() const {
    JSONNode gold = diary()["books"];
    int levels = gold[EventBooks::levels].asInt(), events = gold[EventBooks::events].asInt();
    std::printf("Gold: %d of levels, %d of events (%d %%), %d of others\n", levels, events,
                events * 100 / std::max(1, levels), gold[EventBooks::others].asInt());
}

void Weeks::begin(const JSONNode& diary) const {
    constexpr auto start = std::chrono::sys_days(std::chrono::year(2026) / 6 / 1) + std::chrono::hours(9);
    DateTimeProvider::setUtcNow(start);
    for (auto& act : arguments_.actsOf(Act::When::Launching)) {
        act->checkChoices();
        if (!isOfEachRun(*act)) act->begin();
    }
    diary[startKey] = DateTimeProvider::utcNow();
    diary[killsKey] = killsOneOf;
    diary[buysKey] = buys;
    diary.add("books", JSONClass());
    diary.add("habits", JSONClass());
}

void Weeks::kill(const JSONNode& diary, int played) const {
    diary[playedKey] = played;
    diary[brokenOffKey] = DateTimeProvider::utcNow();
    Files::replace(diaryFile(), diary.toString());
    std::fflush(nullptr);
    std::_Exit(0);
}

// Whether the file is another one than at the last call.
bool Weeks::isOnDisk(const std::filesystem::path& file, uint64_t& known) {
    struct stat facts {};
    if (stat(file.c_str(), &facts)) return false;
    return std::exchange(known, uint64_t(facts.st_ino)) != facts.st_ino;
}

// Where the game is killed, the player also travels: each week has another time zone.
void Weeks::setClock(const Visit& visit, const JSONNode& diary) const {
    static constexpr std::array<std::chrono::minutes, 4> zones{
        std::chrono::hours(0), std::chrono::hours(9), std::chrono::hours(-8), std::chrono::minutes(330)};
    size_t week = isRough(diary) ? size_t(visit.number) / visitsOfDay.size() / 7 : 0;
    Device::facts().utcOffset = zones[week % zones.size()]; // wherever the machine stands
    if (!diary.containsKey(startKey)) return;
    auto time = timeOf(visit.number, diary[startKey].asDateTime());
    DateTimeProvider::setUtcNow(visit.isAhead ? time + std::chrono::days(365) : time);
}

uint64_t Weeks::seedOf(const Visit& visit) const {
    return seed_ * 1000 + uint64_t(visit.number) + 1 + (visit.isAhead ? 500 : 0);
}

Options Weeks::optionsOf(const Visit& visit) const {
    Options options;
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    options.data = folder_;
    options.display = Display::None;
    options.network = false;
    options.seed = seedOf(visit);
    return options;
}

VisitBot::Plan Weeks::planOf(const Visit& visit, const JSONNode& diary) const {
    std::string buys = diary[buysKey].value();
    bool isByChance = Weeks::isByChance(buys);
    return {.seed = seedOf(visit),
            .visit = visit.number,
            .day = visit.day(),
            .levels = isByChance ? std::accumulate(levelsOfVisit.begin(), levelsOfVisit.end(), 0)
                                 : levelsOfVisit[size_t(visit.number) % levelsOfVisit.size()],
            .buys = buys,
            .isByChance = isByChance};
}

bool Weeks::visit(const Visit& visit) const {
    Engine engine(optionsOf(visit));
    constexpr int dayOffline = 2;
    Device::facts().online = visit.day() != dayOffline; // though nobody answers
    FXDisabler::isMeasuring = false;
    BotPlayer::playEachLevel();

    for (auto& act : arguments_.actsOf(Act::When::Launching))
        if (isOfEachRun(*act)) act->begin();
    JSONNode diary = this->diary();
    bool isFirst = !diary.containsKey(startKey), wasKilled = diary.containsKey(brokenOffKey),
         goesOn = wasKilled && diary[visitKey].value() == visit.name();
    int played = goesOn ? diary[playedKey].asInt() : 0;
    setClock(visit, diary);
    if (isFirst) begin(diary);
    if (goesOn) DateTimeProvider::setUtcNow(diary[brokenOffKey].asDateTime());
    diary[visitKey] = visit.name();
    diary.remove(brokenOffKey);
    ActScript hand(isFirst ? arguments_.actsOf(Act::When::Playing) : std::vector<std::shared_ptr<Act>>());
    VisitBot::Plan plan = planOf(visit, diary);
    plan.levels = std::max(0, plan.levels - played);
    plan.wasKilled = wasKilled;
    VisitBot bot(plan, diary["habits"]);
    auto books = plan.isByChance ? nullptr : std::make_shared<EventBooks>(diary["books"]);
    Scenes::load(Assets::load<Project>("project")->scenes.at(0));
    int oneOf = diary[killsKey].asInt(); // so many saves is followed by a kill
    Random fate(uint64_t(DateTimeProvider::now().time_since_epoch() / std::chrono::seconds(1)));
    uint64_t progress = 0;
    isOnDisk(folder_ / "ud.json", progress);
    while (!bot.isOver() || (books && !books->isSettled())) {
        hand.play();
        bot.look();
        if (books) books->look();
        bot.play();
        engine.step(1 / 30.0); // a slow phone
        bool isSaved = isOnDisk(folder_ / "ud.json", progress);
        if (isSaved && oneOf && !fate.range(0, oneOf)) kill(diary, played + bot.played());
    }
    if (visit.isAhead) { // and back, while the game is open
        setClock({visit.number, false}, diary);
        constexpr int frames = 90;
        for (int i = 0; i < frames || (books && !books->isSettled()); ++i) engine.step(1 / 30.0);
        bot.checkTimes();
    }
    Files::replace(diaryFile(), diary.toString());
    std::string complaint = bot.whatIsWrong().empty() && books ? books->complaint() : bot.whatIsWrong();
    if (!complaint.empty())
        std::printf("%s: %s\n", toText(DateTimeProvider::now(), "yyyy-MM-dd HH:mm").c_str(),
                    complaint.c_str());
    return complaint.empty();
}

}
