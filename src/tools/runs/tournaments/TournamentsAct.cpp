/*
 * Plays tournaments through without a display, against a server that it starts itself, and
 * succeeds if the bot has found nothing wrong. The clock, the server and its address in the build
 * settings are set before the first scene is loaded, so the game starts out with them.
 */
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Project.h"
#include "engine/base/Describe.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/libs/Web.h"
#include "engine/scene/Scenes.h"
#include "lobby/light/FXDisabler.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/OwnServer.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/RunArguments.h"
#include "tools/runs/tournaments/TournamentBot.h"

namespace game {

namespace {

class TournamentsAct : public RunAct {
public:
    TournamentsAct()
        : RunAct("tournaments", "for the bot: one tournament of each kind, against a server of its own",
                 "--tournaments") {}

    bool run(const RunArguments& arguments) override {
        constexpr double frame = 1 / 30.0; // a slow phone
        // The first of February 2027 is a Monday. Noon is meant in UTC, and the offset of the
        // device is cleared below, so a run doesn't depend on the time zone of the machine.
        constexpr auto monday =
            std::chrono::sys_days(std::chrono::year(2027) / 2 / 1) + std::chrono::hours(12);
        Log::setFilter(Log::Level::Warning);
        Options options;
        options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
        options.data = arguments.data;
        options.display = Display::None;
        // A seed of 0 becomes 1.
        options.seed = std::max<uint64_t>(1, arguments.seed);
        Engine engine(options);
        Device::facts().utcOffset = {}; // wherever the machine stands
        FXDisabler::isMeasuring = false;
        BotPlayer::playEachLevel();
        DateTimeProvider::setUtcNow(monday);
        Act::of({"won", "24"})->begin();
        OwnServer server(arguments.ownServer, Device::dataFolder(), options.content);
        auto build = CustomBuildSettings::instance();
        build->debugServers = build->releaseServers = ServersDescription::allAt(server.address());
        TournamentBot bot(options.seed, Device::dataFolder() / "server");
        Scenes::load(Assets::load<Project>("project")->scenes.at(0));
        // One turn is one frame: the bot looks and acts, the server is brought to the game's
        // clock, and then the engine and the web get the same thirtieth of a second.
        while (!bot.isOver()) {
            bot.look();
            bot.play();
            server.followClock();
            engine.step(frame);
            Web::wait(frame);
            server.watch();
        }
        if (!bot.whatIsWrong().empty()) std::printf("%s\n", bot.whatIsWrong().c_str());
        return bot.whatIsWrong().empty();
    }
    static void describe(Describe<TournamentsAct>&);
};

DESCRIBE(TournamentsAct) { d.base<Act>().creates<Act>(); }

}

}
