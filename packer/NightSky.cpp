#include "packer/NightSky.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "models/ingame/LevelNumbers.h"
#include "packer/Parameters.h"
#include "packer/Yaml.h"

namespace packer {

namespace {

using engine::Text;

constexpr const char *drawings = "resources/NightSky.blueprint.yaml", *boards = "levels/night/";

class NightSky {
public:
    NightSky(const Files& files, const KnownNames& names, Problems& problems)
        : files_(files), names_(names), problems_(problems) {}

    void check(const Source& sky) {
        int lastWon = Text::parse<int>(sky.wordOf("active_level")).value_or(0);
        auto drawn = stars();
        for (auto* key : {"constellations", "new_constellations"})
            for (auto& constellation : sky.listOf(key)) {
                auto levels = levelsOf(constellation);
                checkLevels(constellation, levels, lastWon);
                checkStars(constellation, drawn[constellation.wordOf("id")], int(levels.size()));
            }
        checkBoards();
    }

private:
    // By constellation the levels that each of its stars takes, as they are drawn.
    std::map<std::string, std::vector<int>> stars() const {
        std::map<std::string, std::vector<int>> all;
        if (!files_.has(drawings)) return all;
        Problems told; // when the file was packed
        auto read = [&](auto& self, const Source& source) -> void {
            auto *id = source.find("id"), *stars = source.find("stars");
            if (id && stars)
                for (auto& star : stars->list)
                    all[id->word].push_back(Text::parse<int>(star.word).value_or(0));
            for (auto& item : source.list) self(self, item);
            for (auto& entry : source.map) self(self, entry.value);
        };
        read(read, readYaml(files_.readText(drawings), files_.pathOf(drawings), told));
        return all;
    }

    std::vector<int> levelsOf(const Source& constellation) const {
        try {
            return game::LevelNumbers::read(constellation.wordOf("levels"));
        } catch (const engine::Error& error) {
            problems_.error(constellation.place, error.what());
            return {};
        }
    }

    void checkLevels(const Source& constellation, const std::vector<int>& levels, int lastWon) {
        for (int level : levels) {
            if (level > lastWon)
                problems_.error(constellation.place,
                                Text::format("level {0} isn't won yet when the sky opens", level));
            std::string board = boards + std::to_string(level) + ".level";
            reached_.insert(board);
            if (hasBoards() && !files_.has(board))
                problems_.error(constellation.place, "there is no " + board);
        }
    }

    void checkStars(const Source& constellation, const std::vector<int>& stars, int levels) const {
        std::string id = constellation.wordOf("id");
        int taken = std::accumulate(stars.begin(), stars.end(), 0);
        if (taken != levels)
            problems_.error(constellation.place,
                            Text::format("{0} has {1} levels, and stars for {2}", id, levels, taken));
        names_.check("products", constellation.wordOf("final_reward"), constellation.place, problems_);
        for (auto& reward : constellation.listOf("middle_rewards")) {
            names_.check("products", reward.wordOf("product_name"), reward.place, problems_);
            int star = Text::parse<int>(reward.wordOf("star_number")).value_or(0);
            if (star < 1 || star > int(stars.size()))
                problems_.error(reward.place, Text::format("{0} has no star {1}", id, star));
        }
    }

    bool hasBoards() const { return !files_.list(boards).empty(); }

    // Players come to them by the constellations alone.
    void checkBoards() const {
        for (auto& file : files_.list(boards))
            if (file.ends_with(".level") && !reached_.contains(boards + file))
                problems_.warning(Place(files_.pathOf(boards + file)),
                                  "no constellation of dark_mode leads to it");
    }

    const Files& files_;
    const KnownNames& names_;
    Problems& problems_;
    std::set<std::string> reached_; // boards
};

}

void checkNightSky(const Files& files, const KnownNames& names, Problems& problems) {
    Problems told; // with the live events
    Source parameters = Parameters::read(files, told);
    if (auto* sky = parameters.find("dark_mode")) NightSky(files, names, problems).check(*sky);
}

}
