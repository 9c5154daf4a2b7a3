#include "packer/FreeRewards.h"

#include "engine/base/Text.h"
#include "packer/Parameters.h"
#include "packer/Yaml.h"

namespace packer {

namespace {

using engine::Text;

constexpr std::string_view skyFile = "resources/NightSky.blueprint.yaml";

const std::vector<Source>& listIn(const Source& source, std::string_view key) {
    static const std::vector<Source> none;
    auto* found = source.find(key);
    return found ? found->list : none;
}
std::string wordIn(const Source& source, std::string_view key) {
    auto* found = source.find(key);
    return found ? found->word : "";
}
int numberIn(const Source& source, std::string_view key) {
    return Text::parse<int>(wordIn(source, key)).value_or(0);
}

class FreeRewards {
public:
    FreeRewards(const Files& files, const KnownNames& names, Problems& problems)
        : files_(files), names_(names), problems_(problems) {}

    void check(const Source& parameters) const {
        if (auto* bonuses = parameters.find("bonuses")) checkBonuses(*bonuses);
        if (auto* gifts = parameters.find("gifts"))
            for (auto& product : listIn(*gifts, "rewards")) checkName("products", product.word, product);
        if (auto* ranks = parameters.find("exp")) checkRanks(*ranks);
        if (auto* sky = parameters.find("dark_mode")) checkSky(*sky);
    }

private:
    void checkName(const std::string& list, const std::string& name, const Source& source) const {
        auto complaint = names_.complaint(list, name);
        if (!complaint.empty()) problems_.error(source.place, complaint);
    }

    // "gold=30, life=infinite_until:900"
    void checkReward(const Source& reward) const {
        if (reward.word.empty()) problems_.error(reward.place, "a reward is missing");
        for (auto& part : Text::split(reward.word, ",")) {
            auto words = Text::split(part, "=");
            std::string amount = words.size() == 2 ? std::string(Text::trim(words[1])) : "";
            constexpr std::string_view endless = "infinite_until:";
            if (amount.starts_with(endless)) amount = amount.substr(endless.size());
            if (Text::parse<int>(amount).value_or(0) <= 0)
                problems_.error(reward.place, "this is no reward: " + part);
            else
                checkName("resources", std::string(Text::trim(words[0])), reward);
        }
    }

    void checkBonuses(const Source& bonuses) const {
        for (auto& model : listIn(bonuses, "bonusModels")) {
            std::string type = wordIn(model, "type");
            auto* parameters = model.find("parameters");
            if (!parameters || (type != "DailyBonus" && type != "RandomDailyBonus")) {
                problems_.error(model.place, "there is no such bonus: " + type);
                continue;
            }
            auto& groups = listIn(*parameters, "rewardGroups");
            for (auto& group : groups) {
                auto& rewards = listIn(group, "rewards");
                if (type == "DailyBonus") {
                    checkDays(rewards, group, listIn(groups.front(), "rewards").size());
                    continue;
                }
                if (rewards.empty()) problems_.error(group.place, "a group has no rewards");
                for (auto& reward : rewards) {
                    auto& goods = listIn(reward, "reward");
                    goods.empty() ? problems_.error(reward.place, "a reward is missing")
                                  : checkReward(goods[0]);
                    if (!reward.find("weight")) problems_.error(reward.place, "a reward has no weight");
                }
            }
        }
    }
    void checkDays(const std::vector<Source>& days, const Source& group, size_t count) const {
        if (days.empty() || days.size() != count)
            problems_.error(group.place, Text::format("this row has {0} days, the first one {1}",
                                                      int(days.size()), int(count)));
        for (auto& day : days) {
            if (day.list.empty()) problems_.error(day.place, "a day has no reward");
            for (auto& reward : day.list) checkReward(reward);
        }
    }

    void checkRanks(const Source& ranks) const {
        auto& thresholds = listIn(ranks, "expToLvl");
        for (size_t i = 0; i < thresholds.size(); ++i) {
            if (Text::parse<int>(thresholds[i].word).value_or(0) <= 0)
                problems_.error(thresholds[i].place, "a rank needs experience, not " + thresholds[i].word);
            checkName("products", Text::format("reward_exp_{0}", int(i)), thresholds[i]);
        }
    }

    // By constellation the levels that each of its stars takes, as they are drawn.
    std::map<std::string, std::vector<int>> stars() const {
        std::map<std::string, std::vector<int>> all;
        std::string file(skyFile);
        if (!files_.has(file)) return all;
        Problems told; // when the file was packed
        auto read = [&](auto& self, const Source& source) -> void {
            auto *id = source.find("id"), *stars = source.find("stars");
            if (id && stars)
                for (auto& star : stars->list)
                    all[id->word].push_back(Text::parse<int>(star.word).value_or(0));
            for (auto& item : source.list) self(self, item);
            for (auto& entry : source.map) self(self, entry.value);
        };
        read(read, readYaml(files_.readText(file), files_.pathOf(file), told));
        return all;
    }
    // "3, 7-9"
    static std::vector<int> levels(const std::string& text) {
        std::vector<int> levels;
        for (auto& part : Text::split(text, ",")) {
            auto ends = Text::split(part, "-");
            auto first = Text::parse<int>(Text::trim(ends.front())),
                 last = Text::parse<int>(Text::trim(ends.back()));
            constexpr int most = 1000;
            if (!first || !last || ends.size() > 2 || *last - *first > most) return {};
            for (int level = *first; level <= *last; ++level) levels.push_back(level);
        }
        return levels;
    }

    void checkSky(const Source& sky) const {
        int lastWon = numberIn(sky, "active_level");
        auto drawn = stars();
        for (auto* key : {"constellations", "new_constellations"})
            for (auto& constellation : listIn(sky, key)) {
                std::string id = wordIn(constellation, "id");
                auto numbers = levels(wordIn(constellation, "levels"));
                int taken = std::accumulate(drawn[id].begin(), drawn[id].end(), 0);
                if (taken != int(numbers.size()))
                    problems_.error(constellation.place, Text::format("{0} has {1} levels, and stars for {2}",
                                                                      id, int(numbers.size()), taken));
                for (int level : numbers)
                    if (level > lastWon)
                        problems_.error(constellation.place,
                                        Text::format("level {0} isn't won yet when the sky opens", level));
                checkName("products", wordIn(constellation, "final_reward"), constellation);
                for (auto& reward : listIn(constellation, "middle_rewards")) {
                    checkName("products", wordIn(reward, "product_name"), reward);
                    int star = numberIn(reward, "star_number");
                    if (star < 1 || star > int(drawn[id].size()))
                        problems_.error(reward.place, Text::format("{0} has no star {1}", id, star));
                }
            }
    }

    const Files& files_;
    const KnownNames& names_;
    Problems& problems_;
};

}

void checkFreeRewards(const Files& files, const KnownNames& names, Problems& problems) {
    Problems told; // with the live events
    FreeRewards(files, names, problems).check(Parameters::read(files, told));
}

}
