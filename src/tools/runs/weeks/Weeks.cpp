/*
 * Lives the visits of some days one after the other and keeps what has to last in a diary file.
 * live() goes through the visit numbers; start() opens a game in a process of its own and sets up
 * clock, server and bot, and play() steps the frames until the bot is done. The diary is read anew
 * for each game and written at the end of a visit or in kill(), and from that file a broken-off
 * visit goes on. Time, bot and server delays are drawn from the seed and the visit's number.
 */
#include "tools/runs/weeks/Weeks.h"

#include "core/acts/ActScript.h"
#include "core/registry/Subclasses.h"
#include "core/settings/CustomBuildSettings.h"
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
#include "tools/runs/WebDelay.h"
#include "tools/runs/weeks/EventBooks.h"
#include "tools/runs/weeks/RoutineBot.h"

#include <random>
#include <sys/stat.h>
#include <unistd.h>

namespace game {

// What stands in the diary.
static constexpr const char *startKey = "start", *killsKey = "kills", *buysKey = "buys",
                            *routineKey = "routine", *arrivalsKey = "arrivals";
// Of the last visit: its name, and when it was broken off, if it was, after so many levels.
static constexpr const char *visitKey = "visit", *numberKey = "number", *brokenOffKey = "brokenOff",
                            *playedKey = "played";

static constexpr int dayOffline = 2;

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
    // A seed drawn here is printed, so that it can be given again; it is at least 1, since 0
    // stands for none given.
    if (!arguments.seed) std::printf("--seed %llu\n", static_cast<unsigned long long>(seed_));
}

Weeks::~Weeks() {
    std::error_code ignored;
    if (isTemporary_) std::filesystem::remove_all(folder_, ignored);
}

JSONNode Weeks::diary() const {
    // A missing file, or one that holds no object, gives an empty diary, which start() takes for
    // the first visit.
    JSONNode diary = JSONNode::parse(Files::read(diaryFile()).value_or("{}"));
    return diary.isObject() ? diary : JSONClass();
}

// In another minute each day. Who begins in the afternoon is back in an hour. UTC.
DateTime Weeks::timeOf(int number, DateTime start) const {
    int ofDay = number % int(visitsOfDay.size()), day = number / int(visitsOfDay.size());
    // Seeded by the visit, so each call for the same number gives the same time. An entry of 12.5
    // hours becomes 750 minutes, less or more up to 30; the max keeps visit n at least n hours
    // after the start.
    Random chance(seed_ * 1000 + uint64_t(number));
    auto minutes = std::chrono::minutes(int(visitsOfDay[size_t(ofDay)] * 60) + chance.range(-30, 30));
    return std::max<DateTime>(start + std::chrono::hours(number),
                              std::chrono::floor<std::chrono::days>(start) + std::chrono::days(day) +
                                  minutes);
}

bool Weeks::live() {
    Log::setFilter(Log::Level::Warning);
    // With three visits a day, ofWeek would be 21 and jumpsWith 9: in a rough run the visits 9, 30
    // and 51 are first lived a year ahead and then at their own time.
    constexpr int ofWeek = 7 * int(visitsOfDay.size()), jumpsWith = 3 * int(visitsOfDay.size());
    for (int number = 0; number < visits();) {
        if (isLeftOut({number, false})) {
            ++number;
            continue;
        }
        if (number % ofWeek == jumpsWith && isRough(diary()) && !live({number, true})) return false;
        auto next = live({number, false});
        if (!next) return false;
        number = *next;
    }
    return report();
}

bool Weeks::isLeftOut(const Visit& visit) const {
    JSONNode diary = this->diary();
    int ofDay = visit.number % int(visitsOfDay.size()), last = int(visitsOfDay.size()) - 1;
    auto evenings = routineOf(visit, diary).evenings;
    // By chance, the day's first visit plays the levels of all of them, so the later ones are
    // dropped.
    if (evenings.empty()) return ofDay && isByChance(diary[buysKey].value()); // the first one was all
    // Rare visits take a day's last place: with evenings 0 and 2, day 9 counts, as 9 % 7 is 2.
    return ofDay != last || !std::ranges::count(evenings, visit.day() % 7);
}

bool Weeks::report() const {
    JSONNode diary = this->diary();
    if (diary.containsKey(arrivalsKey)) {
        std::printf("%s\n", Arrivals::sum(diary[arrivalsKey]).c_str());
        return Arrivals::isQuietEnough(diary[arrivalsKey]) && !Arrivals::misses(diary[arrivalsKey]);
    }
    if (!isByChance(diary[buysKey].value())) tellGold();
    tellHabits();
    return true;
}

bool Weeks::isRough(const JSONNode& diary) { return diary[killsKey].asInt(); }

std::optional<int> Weeks::live(Visit one) const {
    constexpr int mostKills = 10; // so that it ends
    for (int kills = 0; kills < mostKills; ++kills) {
        // Three outcomes: a number from 1 on is the next visit, 0 stands for a start() that gave
        // none, and no result at all means that the process ended early.
        if (auto next = Processes::run<int>(1, [&](int) { return start(one).value_or(0); })[0])
            return *next ? next : std::nullopt;
        JSONNode diary = this->diary();
        // kill() leaves this key behind and makeBot() removes it, so without it the game has ended
        // in some other way.
        if (!diary.containsKey(brokenOffKey)) {
            std::printf("The game ended by itself.\n");
            return {};
        }
        // The killed game may already have been in a later visit than the one it was opened for.
        one.number = diary[numberKey].asInt();
    }
    return one.number + 1;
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
    // The clock is set before the acts run and the start is read from it afterwards, so an act
    // that moves it moves the later visits, too.
    DateTimeProvider::setUtcNow(start);
    for (auto& act : arguments_.actsOf(Act::When::Launching)) {
        act->checkChoices();
        if (!isOfEachRun(*act)) act->begin();
    }
    diary[startKey] = DateTimeProvider::utcNow();
    diary[killsKey] = killsOneOf;
    diary[buysKey] = buys;
    diary[routineKey] = routine;
    // This key turns the visits into those of a RoutineBot: makeBot() and report() go by it.
    if (!routine.empty()) diary.add(arrivalsKey, JSONClass());
    diary.add("books", JSONClass());
    diary.add("habits", JSONClass());
}

void Weeks::kill(const JSONNode& diary, int played) const {
    // Added up, because the same visit can be broken off more than once: 1 level and then 2 leave
    // 3 to subtract in makeBot().
    diary[playedKey] = diary[playedKey].asInt() + played;
    diary[brokenOffKey] = DateTimeProvider::utcNow();
    Files::replace(diaryFile(), diary.toString());
    std::fflush(nullptr);
    // _Exit runs no destructors, so the game gets no chance to save on its way out; diary and
    // output have to be written before.
    std::_Exit(0);
}

// Whether the file is another one than at the last call.
bool Weeks::isOnDisk(const std::filesystem::path& file, uint64_t& known) {
    struct stat facts {};
    if (stat(file.c_str(), &facts)) return false;
    // The inode number tells: a file that is put in the place of the old one has another, while
    // writing into the same file goes unnoticed. A missing file leaves known as it was.
    return std::exchange(known, uint64_t(facts.st_ino)) != facts.st_ino;
}

// Where the game is killed, the player also travels: each week has another time zone.
void Weeks::setClock(const Visit& visit, const JSONNode& diary) const {
    static constexpr std::array<std::chrono::minutes, 4> zones{
        std::chrono::hours(0), std::chrono::hours(9), std::chrono::hours(-8), std::chrono::minutes(330)};
    // Weeks 0 to 3 take UTC, +9, -8 and +5:30, and week 4 begins again with UTC; runs without
    // kills stay in UTC.
    size_t week = isRough(diary) ? size_t(visit.number) / visitsOfDay.size() / 7 : 0;
    Device::facts().utcOffset = zones[week % zones.size()]; // wherever the machine stands
    if (!diary.containsKey(startKey)) return;
    auto time = timeOf(visit.number, diary[startKey].asDateTime());
    DateTimeProvider::setUtcNow(visit.isAhead ? time + std::chrono::days(365) : time);
}

uint64_t Weeks::seedOf(const Visit& visit) const {
    // Seed 7 and visit 4 give 7005, and ahead 7505. The two kinds and neighbouring seeds stay
    // apart as long as visit numbers are below 500.
    return seed_ * 1000 + uint64_t(visit.number) + 1 + (visit.isAhead ? 500 : 0);
}

Options Weeks::optionsOf(const Visit& visit) const {
    Options options;
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    options.data = folder_;
    options.display = Display::None;
    options.network = hasServer();
    options.seed = seedOf(visit);
    return options;
}

VisitBot::Plan Weeks::planOf(const Visit& visit, const JSONNode& diary) const {
    std::string buys = diary[buysKey].value();
    bool isByChance = Weeks::isByChance(buys);
    bool isRare = !routineOf(visit, diary).evenings.empty();
    return {.seed = seedOf(visit),
            .visit = visit.number,
            .day = visit.day(),
            .levels = isByChance ? std::accumulate(levelsOfVisit.begin(), levelsOfVisit.end(), 0)
                      : isRare   ? 1
                                 : levelsOfVisit[size_t(visit.number) % levelsOfVisit.size()],
            .buys = buys,
            .isByChance = isByChance};
}

Routine Weeks::routineOf(const Visit& visit, const JSONNode& diary) const {
    // The same seed as RoutineBot gets in its plan, so for "mixed" this is the routine with which
    // the bot begins, not one drawn after a level.
    Random chance(seedOf(visit));
    std::string name = diary[routineKey].value();
    return name.empty() ? Routine() : Routine::of(name, chance);
}

// For the rest of a visit that was broken off, too.
std::shared_ptr<VisitBot> Weeks::makeBot(const Visit& visit, const JSONNode& diary) const {
    VisitBot::Plan plan = planOf(visit, diary);
    // Read before the key is removed below. Levels already played count when the same visit goes
    // on, so of 5 planned with 2 played 3 are left; another visit starts from 0.
    plan.wasKilled = diary.containsKey(brokenOffKey);
    if (!plan.wasKilled || diary[visitKey].value() != visit.name()) diary[playedKey] = 0;
    plan.levels = std::max(0, plan.levels - diary[playedKey].asInt());
    diary[visitKey] = visit.name();
    diary[numberKey] = visit.number;
    diary.remove(brokenOffKey);
    if (!diary.containsKey(arrivalsKey)) return std::make_shared<VisitBot>(plan, diary["habits"]);
    plan.knowsEvents = false;
    return std::make_shared<RoutineBot>(plan, diary[routineKey].value(), diary["habits"], diary[arrivalsKey]);
}

// Its answers take their time, but none of the machine's.
std::unique_ptr<OwnServer> Weeks::openServer(const Options& options, const Visit& visit) const {
    if (!hasServer()) return nullptr;
    auto server = std::make_unique<OwnServer>(arguments_.ownServer, std::filesystem::absolute(folder_),
                                              options.content);
    auto build = CustomBuildSettings::instance();
    build->debugServers = build->releaseServers = ServersDescription::allAt(server->address());
    WebDelay::set([server = server.get(), chance = Random(seedOf(visit))]() mutable {
        server->followClock(); // when the phone is taken up again, the game asks at once
        return chance.range(0.05, 0.4);
    });
    return server;
}

// A game that runs, for one visit or several.
struct Weeks::Game {
    // Members are destroyed in reverse order, so the engine, declared later, goes while the server
    // still runs.
    std::unique_ptr<OwnServer> server; // hears the game's last words, too
    Engine engine;
    JSONNode diary;
    ActScript hand;
    std::shared_ptr<EventBooks> books;

    explicit Game(const Options& options) : engine(options) {}
    void step() {
        if (server) server->followClock();
        engine.step(1 / 30.0); // a slow phone
    }
    bool isSettled() const { return !books || books->isSettled(); }
};

std::optional<int> Weeks::start(Visit visit) const {
    Options options = optionsOf(visit);
    Game game(options);
    FXDisabler::isMeasuring = false;
    BotPlayer::playEachLevel();
    for (auto& act : arguments_.actsOf(Act::When::Launching))
        if (isOfEachRun(*act)) act->begin();
    JSONNode diary = game.diary = this->diary();
    bool isFirst = !diary.containsKey(startKey);
    setClock(visit, diary);
    if (isFirst) {
        begin(diary);
        game.hand = ActScript(arguments_.actsOf(Act::When::Playing));
    }
    // The visit goes on at the moment when it was broken off, not at its planned time again.
    if (diary.containsKey(brokenOffKey) && diary[visitKey].value() == visit.name())
        DateTimeProvider::setUtcNow(diary[brokenOffKey].asDateTime());
    game.server = openServer(options, visit);
    bool cares = diary[routineKey].value().empty();
    if (game.server)
        game.server->setFault(!cares ? "overnight /" : visit.day() == dayOffline ? "error /" : "");
    if (cares && !isByChance(diary[buysKey].value()))
        game.books = std::make_shared<EventBooks>(diary["books"]);
    Scenes::load(Assets::load<Project>("project")->scenes.at(0));
    while (play(game, visit)) {
        int next = visit.number + 1;
        if (next == visits() || cares || !routineOf(visit, diary).staysInMemory) return next;
        visit.number = next;
        // The open game sleeps until the next visit's time; the step after it lets the pause take
        // effect before another bot is made.
        auto pause = timeOf(next, diary[startKey].asDateTime()) - DateTimeProvider::utcNow();
        Engine::putAway(std::chrono::duration<double>(pause).count());
        game.step();
    }
    return {};
}

// False, with the reason, when something is wrong with the game.
bool Weeks::play(Game& game, const Visit& visit) const {
    Device::facts().online = visit.day() != dayOffline || game.server; // though nobody answers
    auto bot = makeBot(visit, game.diary);
    int oneOf = game.diary[killsKey].asInt(); // so many saves is followed by a kill
    // Seeded by the clock, so a visit that goes on after a kill draws other numbers than at its
    // beginning and needn't break off at the same save.
    Random fate(uint64_t(DateTimeProvider::now().time_since_epoch() / std::chrono::seconds(1)));
    uint64_t progress = 0;
    isOnDisk(folder_ / "ud.json", progress);
    while (!bot->isOver() || !game.isSettled()) {
        game.hand.play();
        bot->look();
        if (game.books) game.books->look();
        bot->play();
        // About once in 3000 frames, which is every 100 seconds at 30 frames a second.
        if (game.books && game.server && !fate.range(0, 3000)) // in the middle of something
            bot->putAway(fate.range(3., 3000.));
        game.step();
        bool isSaved = isOnDisk(folder_ / "ud.json", progress);
        if (isSaved && oneOf && !fate.range(0, oneOf)) kill(game.diary, bot->played());
    }
    if (visit.isAhead) { // and back, while the game is open
        setClock({visit.number, false}, game.diary);
        // 90 frames are three seconds of the game, in which it can take in that the clock went
        // back a year.
        constexpr int frames = 90;
        for (int i = 0; i < frames || !game.isSettled(); ++i) game.step();
        bot->checkTimes();
    }
    Files::replace(diaryFile(), game.diary.toString());
    std::string complaint =
        bot->whatIsWrong().empty() && game.books ? game.books->complaint() : bot->whatIsWrong();
    if (!complaint.empty())
        std::printf("%s: %s\n", toText(DateTimeProvider::now(), "yyyy-MM-dd HH:mm").c_str(),
                    complaint.c_str());
    return complaint.empty();
}

}
